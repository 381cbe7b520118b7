/*
 * Builds a small state machine for a round of play and checks how it moves when a fake panel is
 * pressed. The graph goes from Enter to Idle, then through Check to Round and back; Check returns
 * to Idle when the coins do not suffice. The actions and conditions meet only in the shared Panel:
 * Idle unlocks it, Pressed and Round listen to its Button, CanPay and Round read and spend its
 * Coins. The constructor brings the machine to Idle, so a test can begin with a press. The last
 * test lets another graph steer this machine through Leads.
 */
namespace Engine.Tests.Graphs;

/// <summary>
/// The shape that all rounds of play share: a start that owns no button, an idle state that hears it,
/// a question in a state of its own, and the round itself.
/// </summary>
public class RoundTests : IDisposable
{
    const int Price = 10;

    readonly TestEngine game = new();
    readonly Panel panel = new();
    readonly GraphRunner runner;

    public RoundTests()
    {
        var graph = new Graph { Start = "Enter" };
        graph.State("Enter").Do(() => new Hold { seconds = 0.1f }).Go("Idle");
        // Pressed must already be watching when the idle action runs, because that action can
        // press the button itself.
        graph.State("Idle").Do(() => new Idle(panel)).Go("Check", When.Always, () => new Pressed(panel));
        // The ways out are tried in order, so Idle is taken only when CanPay refuses.
        graph.State("Check").Go("Round", () => new CanPay(panel)).Go("Idle");
        graph.State("Round").Do(() => new Round(panel)).Go("Idle");
        runner = new Node("Machine").Add<GraphRunner>();
        runner.Graph = graph;
        game.Game.RunFrames(1);
        // The panel is set up after the machine and forgets who listened before.
        panel.Button = null;
        // Outlasts the 0.1 s of Enter, so Pressed subscribes after the reset above and is not lost
        // with it.
        game.Game.Run(0.2f);
    }

    public void Dispose() => game.Dispose();

    sealed class Panel
    {
        public Action? Button;
        public int Coins = 100, AutoRounds, Dialogs, Rounds, Hurried;
        public bool IsUnlocked;

        public void Press()
        {
            IsUnlocked = false;
            Button?.Invoke();
        }
    }

    sealed class Idle(Panel panel) : GraphAction
    {
        protected override void OnExecute()
        {
            // The panel answers inside this call: it unlocks itself, or presses its own button.
            panel.IsUnlocked = true;
            if (panel.AutoRounds > 0)
            {
                panel.AutoRounds--;
                panel.Press();
            }
            EndAction();
        }
    }

    sealed class Pressed(Panel panel) : GraphCondition
    {
        bool isPressed;

        protected override void OnWatch()
        {
            // Forgets a press from an earlier visit, which would otherwise lead out of Idle at
            // once.
            isPressed = false;
            panel.Button += Press;
        }

        protected override void OnUnwatch() => panel.Button -= Press;
        protected override bool Check() => isPressed;
        void Press() => isPressed = true;
    }

    sealed class CanPay(Panel panel) : GraphCondition
    {
        protected override bool Check()
        {
            if (panel.Coins >= Price)
                return true;
            // Asking has side effects, so a second evaluation in one visit would count a second
            // dialog. Clearing AutoRounds keeps Idle from pressing again into the same refusal.
            panel.Dialogs++;
            panel.AutoRounds = 0;
            return false;
        }
    }

    sealed class Round(Panel panel) : GraphAction
    {
        protected override void OnExecute()
        {
            panel.Coins -= Price;
            panel.Rounds++;
            panel.Button += Hurry;
        }

        protected override void OnUpdate()
        {
            if (Elapsed > 1)
                EndAction();
        }

        /// <summary>
        /// Left subscribed, a later press in Idle would still count as hurried.
        /// </summary>
        protected override void OnStop() => panel.Button -= Hurry;

        void Hurry()
        {
            panel.Hurried++;
            EndAction();
        }
    }

    [Fact]
    public void One_press_plays_one_round_and_a_second_one_hurries_it()
    {
        panel.Press();
        game.Game.Run(0.5f);
        Assert.Equal(("Round", 1, 0), (runner.State, panel.Rounds, panel.Hurried));
        Assert.Equal("Machine is in \"Round\" (Round, 0.5 s)", runner.ToString());
        panel.Press();
        game.Game.Run(0.1f);
        Assert.Equal(("Idle", 1, 1), (runner.State, panel.Rounds, panel.Hurried));
        Assert.True(panel.IsUnlocked);
    }

    [Fact]
    public void Rounds_that_the_panel_starts_itself_follow_each_other()
    {
        // One pressed round and two automatic ones make three; each takes little more than a
        // second, so five seconds suffice.
        panel.AutoRounds = 2;
        panel.Press();
        game.Game.Run(5);
        Assert.Equal(("Idle", 3, 0), (runner.State, panel.Rounds, panel.Hurried));
        Assert.True(panel.IsUnlocked);
    }

    [Fact]
    public void A_refusal_asks_once_and_leaves_the_panel_usable()
    {
        // Pays for two rounds; the third press comes from Idle, is refused and clears the
        // automatic rounds that remain.
        panel.Coins = 2 * Price;
        panel.AutoRounds = 10;
        panel.Press();
        game.Game.Run(10);
        Assert.Equal(("Idle", 2, 1), (runner.State, panel.Rounds, panel.Dialogs));
        Assert.True(panel.IsUnlocked);
        panel.Coins = Price;
        panel.Press();
        game.Game.Run(2);
        Assert.Equal((3, 1), (panel.Rounds, panel.Dialogs));
    }

    sealed class Leads(params (GraphRunner Runner, string State)[] to) : GraphAction
    {
        protected override void OnExecute()
        {
            foreach ((GraphRunner runner, string state) in to)
                runner.Enter(state);
            PauseAction();
        }
    }

    [Fact]
    public void One_graph_leads_others_and_the_last_word_holds()
    {
        var steps = new Graph();
        steps.State("Init").Do(() => new Leads());
        steps.State("Sync").Do(() => new Leads());
        steps.State("Show").Do(() => new Leads());
        GraphRunner first = new Node("First").Add<GraphRunner>(), second = new Node("Second").Add<GraphRunner>();
        first.Graph = second.Graph = steps;
        var board = new Graph();
        // The first runner is sent to Sync and then to Show within one call, and Show must win.
        board.State("Init").Do(() => new Leads((first, "Sync"), (second, "Sync"), (runner, "Idle"), (first, "Show")));
        new Node("Board").Add<GraphRunner>().Graph = board;
        // Left alone, this press would lead the machine on to Round; the board's Enter must leave
        // it in Idle.
        panel.Press();
        game.Game.RunFrames(3);
        Assert.Equal(("Show", "Sync", "Idle"), (first.State, second.State, runner.State));
    }
}
