/*
 * Follows a player's session through login, logout, failure, account change and the turn of the
 * day, mostly against a running test server. Tests either press what the player would press or
 * dispatch the event that a failure or a push would raise, then run frames and look at the
 * services and the message window. The services are reached through static members, so each test
 * makes its own game and disposes of it. Where only a service or a window matters, a game that has
 * not gone to the lobby is enough.
 */
using Beaconry.Server.Platform;
using Beaconry.Tests;
using LoginType = Beaconry.Session.Services.LoginType;

namespace Beaconry.Session.Tests;

public class SessionTests
{
    /// <summary>
    /// Some codes restart the session silently, others first ask the player; 1126 and 1127 show
    /// that neighbours can differ. Both ways must end with the same player and a new token.
    /// </summary>
    [Theory]
    [InlineData(1004, false)]
    [InlineData(1026, false)]
    [InlineData(1127, false)]
    [InlineData(14000, false)]
    [InlineData(0, true)]
    [InlineData(1005, true)]
    [InlineData(1126, true)]
    public void A_failed_request_leads_back_to_the_lobby(int code, bool asks)
    {
        using TestGame game = TestGame.InLobby();
        (ulong player, string token) = (Services.playerService.ID, Services.tokenService.Token);

        GlobalDispatcher.Dispatch(EventName.NET_QUEST_FAILED, code, "why");
        Assert.Equal(asks, GenericTipWindow.IsShown);
        if (asks)
        {
            // The lobby stays open behind the message: nothing restarts before the player has
            // answered.
            Assert.True(GameCenter.UIManager.IsWindowOpened("lobby/window"));
            Assert.Contains("""c_popup_relogin {"msg":"why"}""", game.Lines);
            game.AnswerMessage();
        }
        game.Errors.Clear();
        // Gives the old lobby time to go, so that the wait which follows is for the new one.
        game.Run(0.1f);
        game.RunToLobby();
        Assert.Equal(player, Services.playerService.ID);
        Assert.NotEqual(token, Services.tokenService.Token);
    }

    /// <summary>
    /// Code 503 shows a message and gives the callback true; 2100 leaves it to the caller with
    /// false and no message. Without a callback the player is told, and an unknown code such as 77
    /// is shown by its number.
    /// </summary>
    [Theory]
    [InlineData(503, true, true, "CONNECTION LOST")]
    [InlineData(2100, true, false, null)]
    [InlineData(2104, false, null, "The login was cancelled.")]
    [InlineData(77, false, null, "errorCode=77")]
    public void An_error_is_told_by_whoever_knows_more(long code, bool hasCallback, bool? answer, string? shown)
    {
        using TestGame game = TestGame.InLobby();
        bool? told = null;
        GlobalDispatcher.Dispatch<long, Action<bool>?>(EventName.NET_ERROR_CODE, code, hasCallback ? value => told = value : null);

        Assert.Equal(answer, told);
        Assert.Equal(shown != null, GenericTipWindow.IsShown);
        if (shown != null)
            Assert.Contains(shown, new[] { GenericTipWindow.Instance.title.Text, GenericTipWindow.Instance.centerTip.Text });
    }

    [Fact]
    public void Each_refusal_of_an_account_has_its_words()
    {
        using TestGame game = new();
        // Reads the constants by reflection, so a new one is covered without a change here. The
        // text "errorCode" marks the fallback for codes without words. The cast requires the
        // constants to be of type long.
        foreach (System.Reflection.FieldInfo code in typeof(AccountError).GetFields().Where(field => field.IsLiteral))
            Assert.DoesNotContain("errorCode", GameCenter.DialogStringSettings.GetErrorStr((long)code.GetRawConstantValue()!));
    }

    /// <summary>A device on which the game ran before, without a session to go on with.</summary>
    static TestGame AfterLogout(LoginType last)
    {
        // The preferences have to be on disk before the game starts. The folder is made first
        // because writing a file doesn't create it.
        HeadlessHost host = new();
        Directory.CreateDirectory(host.DataFolder);
        File.WriteAllText(Path.Combine(host.DataFolder, "preferences.json"), $$"""{"InstallFinished":1,"LastLoginType":{{(int)last}}}""");
        return TestGame.Started(host: host);
    }

    /// <summary>
    /// The message tells what the player meets: null for nothing, empty for a login they leave by
    /// the guest button, otherwise the title of a message to answer. Only the guest button changes
    /// the way of logging in.
    /// </summary>
    [Theory]
    [InlineData(SocialResult.Success, null)]
    [InlineData(SocialResult.Cancel, "")]
    [InlineData(SocialResult.Failure, "NOTICE")]
    public void The_last_way_to_log_in_is_taken_again_and_can_be_left(SocialResult result, string? message)
    {
        using TestGame game = AfterLogout(LoginType.Facebook);
        game.Server!.Platform.Facebook = game.Server.Platform.Facebook with { Result = result };
        if (message == "")
        {
            game.RunUntil(() => game.Game.FindNamed("Guest") != null);
            game.Run(1);
            game.Click("Guest");
        }
        else if (message != null)
        {
            Assert.Equal(message, game.RunToMessage());
            game.AnswerMessage();
        }
        game.RunToLobby();
        Assert.Equal(message == "" ? LoginType.Device : LoginType.Facebook, Services.sdkService.GetLoginType());
    }

    [Fact]
    public void An_address_becomes_an_account_and_opens_it_again()
    {
        using TestGame game = AfterLogout(LoginType.None);
        game.RunUntil(() => game.Game.FindNamed("Email") != null);
        game.Run(1);
        // With both fields empty the button must not begin a login.
        game.Click("SignIn");
        Assert.DoesNotContain(game.Lines, line => line.Contains("c_login_gs_start"));
        Type("Email/Name", "ann");
        Type("Email/Password", "correct horse");
        game.Click("SignIn");
        game.RunToLobby();
        ulong ann = Services.playerService.ID;

        GameCenter.UIAccountCtrl!.Logout();
        game.Run(0.5f);
        game.Click("Two/Ok");
        game.RunUntil(() => game.Game.FindNamed("Email") != null);
        game.Run(1);
        // Only the password is typed, as the name is still there after the logout. The wrong one
        // must be refused without spoiling the next try.
        Type("Email/Password", "wrong horse");
        game.Click("SignIn");
        Assert.Equal("NOTICE", game.RunToMessage());
        game.AnswerMessage();
        game.Run(1);
        Type("Email/Password", "correct horse");
        game.Click("SignIn");
        game.RunToLobby();
        Assert.Equal((ann, LoginType.EMail), (Services.playerService.ID, Services.sdkService.GetLoginType()));

        string events = File.ReadAllText(Path.Combine(game.Host.DataFolder, "events.log"));
        // Passwords, session key and tokens may appear neither in the log lines nor in the stored
        // events, and the check for "@" keeps mail addresses out of the latter.
        foreach (string secret in new[] { "correct horse", "wrong horse", Services.sdkService.GetSessionKey()!, Services.tokenService.Token, Services.tokenService.RefreshToken })
        {
            Assert.DoesNotContain(game.Lines, line => line.Contains(secret));
            Assert.DoesNotContain(secret, events);
        }
        Assert.DoesNotContain("@", events);

        void Type(string field, string text)
        {
            // The field is emptied first, because typed text would be added to what is there. The
            // click gives it the focus, and the frame lets the game take in the keys.
            game.Node(field).Get<TextField>()!.Text = "";
            game.Click(field);
            game.Host.Type(text);
            game.Game.RunFrames(1);
        }
    }

    /// <summary>
    /// Only a taken account raises a question. "Ok" goes over to its player, who is then bound to
    /// it; "Cancel" keeps the present player unbound, just as a cancelled login does.
    /// </summary>
    [Theory]
    [InlineData(SocialResult.Success, null, true)]
    [InlineData(SocialResult.Taken, "Ok", false)]
    [InlineData(SocialResult.Taken, "Cancel", true)]
    [InlineData(SocialResult.Cancel, null, true)]
    public void Connecting_keeps_the_player_unless_they_go_over_to_the_other_account(SocialResult result, string? answer, bool stays)
    {
        using TestGame game = TestGame.InLobby();
        ulong player = Services.playerService.ID;
        game.Server!.Platform.Facebook = game.Server.Platform.Facebook with { Result = result };

        GameCenter.UIAccountCtrl!.BindFacebook();
        // The mask has to cover the screen from the first moment and be gone at the end, whatever
        // the outcome.
        Assert.True(ScreenMaskWindow.isOpened);
        game.Run(1);
        if (answer != null)
            game.Click($"Two/{answer}");
        game.Run(2);
        game.RunToLobby();
        Assert.False(ScreenMaskWindow.isOpened);
        Assert.False(GenericTipWindow.IsShown);
        Assert.Equal(stays, player == Services.playerService.ID);
        Assert.Equal(result == SocialResult.Success || !stays, Services.sdkService.IsBind(LoginType.Facebook));
    }

    [Fact]
    public void Each_new_day_of_the_server_is_asked_for_its_settings_also_after_a_failure()
    {
        using TestGame game = TestGame.InLobby();
        long today = Services.ServerEndOfDayTime;
        // Three refusals are enough to bring up the message; the request after them is answered
        // again.
        game.Server!.Faults.Add(new() { Match = "msg.SystemSettingRequest", Status = 500, Count = 3 });
        // Runs to one second past the end of the server's day, in steps of a second, because up to
        // a day has to go by.
        game.Run(today - Services.ServerTime + 1, frame: 1);

        game.RunToMessage();
        game.AnswerMessage();
        game.Errors.Clear();
        game.RunToLobby();
        // The new end of day lies exactly 86,400 seconds, one day, after the old one, which proves
        // that the settings have arrived.
        game.RunUntil(() => Services.ServerEndOfDayTime == today + 86_400);
    }

    /// <summary>
    /// The session is left while its new token is still on the way. Waiting until the request is no
    /// longer awaited makes sure that the late answer had its chance to log the player in again.
    /// </summary>
    [Fact]
    public void A_session_that_was_left_does_not_come_back_with_its_new_token()
    {
        using TestGame game = TestGame.InLobby();
        Services.tokenService.OnRefreshToken();
        GlobalDispatcher.Dispatch(EventName.RESTART_GAME, true);
        game.RunUntil(() => !NetworkManager.Instance.Awaited.Contains("msg.RefreshRequest"));
        Assert.False(Services.tokenService.Logged);
    }

    [Fact]
    public void A_partial_record_adds_to_the_player_and_a_full_one_replaces()
    {
        using TestGame game = new();
        PlayerService player = Services.playerService;
        int gains = 0;
        GlobalDispatcher.AddListener(EventName.GET_EXP, () => gains++);

        // A record with an ID is a full one and replaces everything, without counting as a gain in
        // experience.
        player.UpdatePlayer(new() { ID = 7, Level = 3, Exp = 500, Coin = 9, LevelMap = { [3] = new() { MinExp = 400, SteppingExp = 200 } } });
        // Without an ID the record is merged: level 4 and 12 coins are taken, the lower experience
        // of 100 is ignored, level 3 keeps its 400 and level 4 is added to the map.
        player.UpdatePlayer(new() { Level = 4, Exp = 100, Coin = 12, LevelMap = { [3] = new(), [4] = new() { MinExp = 600 } } });
        Assert.Equal((7u, 4u, 500u, 12u, 400u, 2, 0), (player.ID, player.Level, player.Exp, player.Coin, player.LevelMap[3].MinExp, player.LevelMap.Count, gains));

        // Experience rises from 500 to 501 and is announced once. The coins become 0, since they
        // are taken from a partial record even when it names none.
        player.UpdatePlayer(new() { Exp = 501 });
        Assert.Equal((501u, 0u, 1), (player.Exp, player.Coin, gains));
        player.UpdatePlayer(new() { ID = 7 });
        Assert.Equal((0u, 0, 1), (player.Exp, player.LevelMap.Count, gains));
    }

    /// <summary>
    /// Level rewards are told as a list, the wheel by the number of its rewards and a chest by the
    /// value of its first one. Other sources in the same push are passed over, and some pushes tell
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("Spin:1 DailyTask:2 LevelUp:3 LevelUp:4", "LEVELUP_REWARD 3+4")]
    [InlineData("Quest:2 Shop:1", "")]
    [InlineData("DailyWheel:5 DailyWheel:6 DailyWheel:7", "PUSHYOURLUCK_REWARD 3")]
    [InlineData("OpenChest:8 OpenChest:9", "OPENCHEST_REWARD 8")]
    [InlineData("Spin:1", "")]
    public void One_push_tells_of_one_source(string rewards, string told)
    {
        using TestGame game = new();
        List<string> heard = [];
        GlobalDispatcher.AddListener(EventName.LEVELUP_REWARD, (List<RewardData> list) => heard.Add($"LEVELUP_REWARD {string.Join("+", list.Select(reward => reward.Value))}"));
        GlobalDispatcher.AddListener(EventName.DAILYTASK_REWARD_SUCCEED, (List<RewardData> _) => heard.Add("DAILYTASK"));
        GlobalDispatcher.AddListener(EventName.QUEST_REWARD_SUCCEED, (List<RewardData> _) => heard.Add("QUEST"));
        GlobalDispatcher.AddListener(EventName.PUSHYOURLUCK_REWARD, (int count) => heard.Add($"PUSHYOURLUCK_REWARD {count}"));
        GlobalDispatcher.AddListener(EventName.OPENCHEST_REWARD, (ulong coins) => heard.Add($"OPENCHEST_REWARD {coins}"));
        msg.RewardResponse push = new();
        foreach (string[] reward in rewards.Split(' ').Select(reward => reward.Split(':')))
            push.Rewards.Add(new msg.Reward { Source = (msg.Reward.Types.SourceType)(int)Enum.Parse<SourceType>(reward[0]), Value = ulong.Parse(reward[1]) });

        // Fetched only so that the service exists and can listen before the pushes come.
        _ = Services.playerService;
        GlobalDispatcher.DispatchNetEvent(new(Protocol.Push_Reward, push));
        // The same push again must be told in the same way, with nothing carried over from the
        // first.
        GlobalDispatcher.DispatchNetEvent(new(Protocol.Push_Reward, push));
        Assert.Equal(told == "" ? [] : [told, told], heard);
    }

    [Fact]
    public void A_message_that_comes_while_another_leaves_is_seen()
    {
        using TestGame game = new();
        List<string> answered = [];
        GenericTipWindow.Show("ONE", "first", "OK", () => answered.Add("one"));
        game.Run(0.5f);
        game.Click("One/Ok");
        // The second click hits a window that is already leaving and must not answer again. The
        // next message is asked for in that same moment and must not be lost.
        game.Click("One/Ok");
        GenericTipWindow.Show("TWO", "second", "YES", "NO", () => answered.Add("two"), () => answered.Add("no"));
        game.Run(1);
        Assert.Equal("TWO", GenericTipWindow.Instance.title.Text);
        Assert.Equal(["one"], answered);

        game.Click("Two/Cancel");
        // The answer is passed on only when the window has gone, not at the click.
        Assert.Equal(["one"], answered);
        game.Run(0.5f);
        Assert.Equal(["one", "no"], answered);
        Assert.False(GenericTipWindow.IsShown);
    }

    /// <summary>
    /// A wish made during a turn is kept until the turn is over, and a later one takes its place.
    /// </summary>
    [Fact]
    public void Only_the_last_wish_counts_while_the_screen_turns()
    {
        using TestGame game = new();
        void Wish(bool portrait) => GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, portrait);
        Wish(true);
        Assert.True(game.Host.Portrait);
        // These two cancel each other out: the last wish is what the screen already shows, so it
        // stays upright.
        Wish(false);
        Wish(true);
        game.Run(0.55f);
        Assert.True(game.Host.Portrait);
        Assert.Equal((1125, 2436), (GameCenter.UIManager.canvasScaler.Reference.X, GameCenter.UIManager.canvasScaler.Reference.Y));

        Wish(false);
        Wish(true);
        Wish(false);
        game.Run(0.1f);
        Assert.False(game.Host.Portrait);
        // Comes 0.1 seconds into the turn and has to be carried out within the next 0.5.
        Wish(true);
        game.Run(0.5f);
        Assert.True(game.Host.Portrait);
    }
}
