using System.Globalization;
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>
/// The client's side of playing a machine: sends what the player does, keeps the server's last replies and answers
/// every question about them. The server decides all spins.
/// </summary>
public sealed partial class SlotsService : BaseService
{
    const int FirstThemeID = 60_000, LastThemeID = 69_999;

    // Above any time that the server has seen, so that what was entered in this run counts as the latest.
    const long EnteredInThisRun = 9_000_000_000;

    readonly SpinResult _spinResult = new();
    readonly Dictionary<string, string> _traceDataReq = [];
    readonly Dictionary<string, string> _traceDataRsp = [];
    int _spinRecordIndex;
    int _betMultiplierIndex = -1;

    public ThemesTable ThemesTable { get; } = new();
    public SlotsTable SlotsTable { get; private set; } = new();
    public SlotsStatus SlotsStatus { get; private set; } = new();

    /// <summary>The machine that is being entered or played.</summary>
    public ThemeTable? CurThemeTable { get; internal set; }

    /// <summary>Coins won so far with the present bet, features included.</summary>
    public ulong SingleBetWin { get; set; }

    public ulong BetMultiplier { get; set; }
    public ulong AverageBetMul { get; set; }

    /// <summary>Hearts that the player set in the lobby and the server doesn't know yet.</summary>
    public Dictionary<int, bool> favouriteSelect { get; } = [];

    /// <summary>The chosen one of <see cref="SlotsTable.BetMultipliers"/>. Steps beyond either end go on at the other.</summary>
    public int BetMultiplierIndex
    {
        get => _betMultiplierIndex;
        set
        {
            if (value == _betMultiplierIndex)
                return;
            List<ulong> multipliers = SlotsTable.BetMultipliers;
            _betMultiplierIndex = value < 0 ? value + multipliers.Count : multipliers.Count > 0 ? value % multipliers.Count : value;
            BetMultiplier = multipliers.Count > 0 ? multipliers[_betMultiplierIndex] : 1;
        }
    }

    // ---- requests ----

    public void EnterThemeRequest(ThemeTable tbl)
    {
        CurThemeTable = tbl;
        NetworkManager.Instance.Send(Protocol.GateWay_ThemeEntry, new msg.ThemeEntryRequest { ThemeID = tbl.ID });
    }

    public void SpinRequest()
    {
        _traceDataReq["mul"] = Decimal(BetMultiplier);
        SdkService.TraceData("c_g_spin_req", _traceDataReq);
        NetworkManager.Instance.Send(Protocol.GateWay_Spin, new msg.SpinRequest
        {
            ThemeID = CurThemeTable!.ID,
            BetInfo = new() { BetMultiplier = BetMultiplier },
        });
    }

    /// <summary>Opens the next option of a pick bonus.</summary>
    /// <param name="x">Its tier.</param>
    /// <param name="y">Its place among the options.</param>
    /// <param name="posX">Where the player touched, as the machine counts.</param>
    /// <param name="posY">See <paramref name="posX"/>.</param>
    public void PickRequest(uint x, uint y, uint posX, uint posY) => NetworkManager.Instance.Send(Protocol.GateWay_Pick, new msg.PickRequest
    {
        ThemeID = CurThemeTable!.ID,
        PickInfo = new()
        {
            Coordinate = new() { X = x, Y = y },
            ClientCoordinate = new() { X = posX, Y = posY },
        },
    });

    public void MarkFavouriteRequest()
    {
        var request = new msg.MarkFavouriteRequest();
        request.ThemeList.Add(favouriteSelect);
        NetworkManager.Instance.Send(Protocol.GateWay_MarkFavourite, request);
        favouriteSelect.Clear();
    }

    // ---- replies ----

    protected override void OnNetEvent(NetEventData data)
    {
        if (!data.Suc)
            return;
        if (data.Key == Protocol.GateWay_ThemeList)
            GetThemesResponse((msg.ThemeListResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_ThemeEntry)
            EnterThemeResponse((msg.ThemeEntryResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_Spin)
            OnSpinResponse((msg.SpinResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_Pick)
            OnPickResponse((msg.PickResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_BetMultiplier)
            UpdateBetMultiplier((msg.BetMultipliersResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_MarkFavourite)
            MarkFavouriteResponse((msg.MarkFavouriteResponse)data.ResData!);
    }

    void GetThemesResponse(msg.ThemeListResponse response)
    {
        ThemesTable.Clear();
        foreach (msg.Theme theme in response.List.Reverse())
        {
            if (theme.ID is < FirstThemeID or > LastThemeID)
                continue;
            ThemesTable.list.Add(new()
            {
                ID = theme.ID,
                LabelType = theme.Label,
                ShowOrder = theme.ShowOrder,
                UnlockLevel = theme.UnlockLevel,
                VipUnlockLevel = theme.VipUnlockLevel,
                Favourite = theme.Favourite,
                LastPlayTime = theme.LastPlayTime,
                StartTime = theme.StartTime,
                EndTime = theme.EndTime,
            });
        }
        ThemesTable.SortThemesList();
        GlobalDispatcher.Dispatch(EventName.GET_THEMES_SUCCEED);
    }

    void EnterThemeResponse(msg.ThemeEntryResponse response)
    {
        ProcessThemeConfig(response.Config ?? new());
        ProcessThemeStatus(response.Status ?? new());

        string id = CurThemeTable!.ID.ToString(CultureInfo.InvariantCulture);
        Refill(_traceDataReq, ("id", id), ("mul", ""));
        Refill(_traceDataRsp, ("t_id", ""), ("id", id), ("bet", ""), ("win", ""), ("prev", ""), ("next", ""));
        CurThemeTable.LastPlayTime = EnteredInThisRun + (long)Game.Current.Clock.SinceStart;
        GlobalDispatcher.Dispatch(EventName.ENTER_THEME_RESPONSE_SUCCEED);
    }

    void ProcessThemeStatus(msg.ThemeEntryResponse.Types.ThemeStatus status)
    {
        _spinResult.SpinRecord.Clear();
        SlotsStatus = new() { PrevStage = (Stage)status.PrevStage, NextStage = (Stage)status.NextStage };
        ProcessContextMap(SlotsStatus.ContextMap, status.ContextMap);

        // The list is another machine's, so the same place in it may be another bet.
        int known = SlotsTable.BetMultipliers.IndexOf(status.BetMultiplier);
        _betMultiplierIndex = -1;
        BetMultiplierIndex = known >= 0 ? known : FittingBet();
        if (known < 0)
            Game.Current.Log.Info($"BetMultiplierInit,coin/150={Services.playerService.Coin / 150},MinBet={GetMinBet()},betMultiplier={BetMultiplier},bet={GetBetAmount()}");

        if (status.PrevWindow != null)
            SlotsStatus.PrevWindow = ProcessReelPictureInfo(status.PrevWindow);
        ProcessContextList(status.Contexts, SlotsStatus.Contexts);
        SingleBetWin = status.SingleBetWin;
        Game.Current.Log.Info($"Init single bet win: {SingleBetWin}");
    }

    /// <summary>For a player who is new to the machine: one step above what a hundredth of the balance pays.</summary>
    int FittingBet()
    {
        ulong coins = Services.playerService.Coin / 100;
        List<ulong> multipliers = SlotsTable.BetMultipliers;
        int affordable = multipliers.FindLastIndex(multiplier => SlotsTable.MinBet * multiplier <= coins);
        return affordable < 0 ? 0 : Math.Min(affordable + 1, multipliers.Count - 1);
    }

    void OnSpinResponse(msg.SpinResponse response)
    {
        Services.ServerTime = response.ServerTime;
        ProcessPlayResponse(response);
        GlobalDispatcher.Dispatch(EventName.SPIN_RESPONSE_SUCCEED);

        _traceDataRsp["t_id"] = response.TransactionID;
        _traceDataRsp["bet"] = Decimal(GetBetAmount());
        _traceDataRsp["win"] = Decimal(response.Win);
        _traceDataRsp["prev"] = response.PrevStage.ToString();
        _traceDataRsp["next"] = response.NextStage.ToString();
        SdkService.TraceData("c_g_spin_resp", _traceDataRsp);
    }

    void ProcessPlayResponse(msg.SpinResponse response)
    {
        _spinRecordIndex = 0;
        _spinResult.SpinRecord.Clear();
        SingleBetWin += response.Win;
        Game.Current.Log.Info($"single bet win {SingleBetWin}");
        _spinResult.Win = response.Win;
        _spinResult.NextStage = (Stage)response.NextStage;
        AverageBetMul = response.AverageBetMul;
        foreach (msg.SpinRecord sent in response.SpinRecord)
        {
            // It is in the list before it is filled: what is computed on the way looks at the first record.
            var record = new SpinRecord();
            _spinResult.SpinRecord.Add(record);
            ProcessSpinRecord(sent, record);
            ProcessContextMap(SlotsStatus.ContextMap, sent.ContextMap);
        }
    }

    void OnPickResponse(msg.PickResponse response)
    {
        ProcessPickResponse(response);
        GlobalDispatcher.Dispatch(EventName.PICK_RESPONSE_SUCCEED);
    }

    void ProcessPickResponse(msg.PickResponse response)
    {
        if (GetPickBonusContext() is not { } context)
            return;
        _spinResult.NextStage = (Stage)response.NextStage;
        if (context.NextPick is not { } pick)
            return;
        context.LastPick = pick;
        SingleBetWin += context.OptionsList[pick.Key].list[pick.Value].Coins;
        Game.Current.Log.Info($"SingleBetWin={SingleBetWin},lastPick.key={pick.Key},value={pick.Value}");
        UpdateCurPickWin();
    }

    /// <summary>Adds up what is open in the present pick bonus.</summary>
    public void UpdateCurPickWin()
    {
        if (GetPickBonusContext() is not { LastPick: { } last } context)
            return;
        context.Win = 0;
        for (int tier = 0; tier <= last.Key; tier++)
        {
            foreach (int option in context.PickedList[tier])
            {
                context.Win += context.OptionsList[tier].list[option].Coins;
                if (tier == last.Key && option == last.Value)
                    break;
            }
        }
    }

    /// <summary>The player reached a level with more bets. The chosen bet stays, wherever it now stands in the list.</summary>
    void UpdateBetMultiplier(msg.BetMultipliersResponse response)
    {
        SlotsTable.BetMultipliers.Clear();
        SlotsTable.BetMultipliers.AddRange(response.BetMultipliers);
        int held = SlotsTable.BetMultipliers.IndexOf(BetMultiplier);
        if (held >= 0)
            _betMultiplierIndex = held;
    }

    void MarkFavouriteResponse(msg.MarkFavouriteResponse response)
    {
        foreach ((int id, bool favourite) in response.ThemeList)
            ThemesTable.GetTable(id)?.Favourite = favourite;
    }

    static string Decimal(ulong number) => number.ToString(CultureInfo.InvariantCulture);

    static void Refill(Dictionary<string, string> data, params ReadOnlySpan<(string, string)> entries)
    {
        data.Clear();
        foreach ((string key, string value) in entries)
            data[key] = value;
    }
}
