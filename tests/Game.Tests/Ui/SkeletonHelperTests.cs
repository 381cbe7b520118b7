/*
 * Checks the components that tie a skeleton's animations, bones and slots to the rest of the UI:
 * callbacks, commands, buttons, colours and a screen fade. The constructor puts a view on the UI
 * layer and waits for the sample figure to load, so each test begins with a skeleton in place.
 * Callbacks write into one shared list, and comparing it as a whole checks both what was reported
 * and in which order. Tests that reuse the list after a first part clear it or expect the earlier
 * entries as well.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class SkeletonHelperTests : IDisposable
{
    readonly TestGame game = new();
    readonly SkeletonView view;
    readonly List<string> heard = [];

    public SkeletonHelperTests()
    {
        Node node = new("Figure", GameCenter.UIManager.GetLayer(UILayer.UI)) { Size = new(400, 400) };
        view = node.Add<SkeletonView>();
        SkeletonLoaded();
    }

    void SkeletonLoaded()
    {
        Skeleton? skeleton = null;
        GameCenter.AssetManager.LoadAsset<Skeleton>("samples/figure", loaded => skeleton = loaded, game.Errors.Add);
        // Loading answers through a callback, so frames run until there is a skeleton or an error;
        // without the second condition a failed load would not end the wait here.
        game.RunUntil(() => skeleton != null || game.Errors.Count > 0);
        view.Skeleton = skeleton;
    }

    public void Dispose() => game.Dispose();

    SkeletonGraphicController Controller()
    {
        // The node is inactive while the view and the callbacks are set, so the controller does
        // not wake without them.
        Node node = new("Controller", view.Node) { Active = false };
        var controller = node.Add<SkeletonGraphicController>();
        controller.skeletonGraphic = view;
        controller.StartAction = name => heard.Add($"start {name}");
        controller.EventAction = (name, e) => heard.Add($"{e} of {name}");
        controller.EndAction = name => heard.Add($"end {name}");
        node.Active = true;
        return controller;
    }

    [Fact]
    public void Commands_run_on_the_events_of_an_animation_in_their_order()
    {
        SkeletonGraphicController controller = Controller();
        // The commands are listed under the animation's name, and each event takes the next one:
        // event a runs the first and b the second. A command runs before its event is reported.
        controller.commandDic = new()
        {
            ["enter"] = [new CmdActionSimple { Complete = () => heard.Add("first") }, new CmdActionSimple { Complete = () => heard.Add("second") }],
        };
        // Play accepts a key of this map as well as an animation's own name. The callbacks report
        // the name of the animation, so "appear" is heard as "enter".
        controller.AnimReferenceMap = new() { ["appear"] = new(view.Skeleton!, "enter") };
        string[] expected = ["start enter", "first", "a of enter", "second", "b of enter", "end enter"];
        controller.Play("appear");
        Assert.Equal(["start enter"], heard);
        game.Run(1.1f);
        Assert.Equal(expected, heard);
        heard.Clear();
        // Playing it again starts from the first command, so the list of commands is not used up.
        controller.Play("enter");
        game.Run(1.1f);
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void Loops_end_again_and_again_and_tell_of_events_only_on_demand()
    {
        SkeletonGraphicController controller = Controller();
        controller.Play("loop", true);
        game.Run(1.1f);
        // The loop passes its end twice in 1.1 seconds, and its event goes unreported until the
        // flag is set.
        Assert.Equal(["start loop", "end loop", "end loop"], heard);
        controller.isForceNotifyEvent = true;
        heard.Clear();
        game.Run(0.5f);
        Assert.Equal(["tick of loop", "end loop"], heard);
    }

    [Fact]
    public void A_looping_animation_completes_its_command_once()
    {
        PlaySkeletonGraphic command = new Node("Command").Add<PlaySkeletonGraphic>();
        (command.graphic, command.animName, command.loop, command.autoHide) = (view, "loop", true, true);
        command.eventCmdMap["tick"] = new CmdActionSimple { Complete = () => heard.Add("tick") };
        command.complete = _ => heard.Add("done");
        command.Execute();
        game.Run(2);
        // The loop goes round several times in two seconds, yet the event's command and the
        // completion come once for each Execute. With autoHide the view's node is switched off at
        // completion, and a further Execute has to work from that state.
        Assert.Equal(["tick", "done"], heard);
        Assert.False(view.Node.Active);
        command.Execute();
        game.Run(0.6f);
        Assert.Equal(["tick", "done", "tick", "done"], heard);
    }

    [Fact]
    public void A_part_of_a_skeleton_is_a_button()
    {
        Node node = new("Part", view.Node) { Size = new(200, 200) };
        node.Add<Graphic>();
        var follower = node.Add<BoneFollower>();
        (follower.View, follower.BoneName) = (view, "lid");
        var button = node.Add<SpineButton>();
        button.boneFollower = follower;
        button.ClickAction = () => heard.Add("click");
        var feel = node.Add<SpineButtonClick>();
        feel.spineBtnData = new() { skeletonGraphic = view, slotName = "lid", boneName = "lid" };
        game.Run(0.1f);

        Bone bone = view.Bone("lid")!;
        float y = bone.Y;
        // Read after frames have run, so that the follower has had time to place the node. The
        // same point serves for press and release, although the bone moves in between.
        System.Numerics.Vector3 world = node.ToWorld(default);
        game.Host.Press(game.Game.WorldToScreen(new(world.X, world.Y)));
        game.Run(0.1f);
        // While pressed, the bone sits 0.03 lower and the slot has the pressed colour. Release has
        // to restore both, or the part would sink a little with each click.
        Assert.Equal(y - 0.03f, bone.Y, 4);
        Assert.Equal(feel.pressedColor, view.Slot("lid")!.Color);
        game.Host.Release(game.Game.WorldToScreen(new(world.X, world.Y)));
        game.Run(0.1f);
        Assert.Equal(y, bone.Y, 4);
        Assert.Equal(feel.normalColor, view.Slot("lid")!.Color);
        Assert.Equal(["click"], heard);
    }

    [Fact]
    public void Graphics_follow_the_colour_of_a_slot()
    {
        Node node = new("Follower", view.Node);
        var picture = node.Add<Picture>();
        var follow = node.Add<UpdateColorFromSpineSlot>();
        (follow.target, follow.skeletonGraphic, follow.slotName, follow.ignoreColor) = (picture, view, "lid", true);
        picture.Color = new(1, 0, 0);
        view.Slot("lid")!.Color = new(0, 1, 0, 0.25f);
        game.Run(0.1f);
        // With ignoreColor the picture keeps its own red and takes just the alpha of 0.25 from the
        // slot.
        Assert.Equal(new Color(1, 0, 0, 0.25f), picture.Color);
    }

    [Fact]
    public void An_animation_darkens_and_clears_the_screen()
    {
        Node node = new("Dark", view.Node) { Active = false };
        var picture = node.Add<Picture>();
        var fade = node.Add<SpineEventScreenFade>();
        (fade.skeletonGraphic, fade.image) = (view, picture);
        (fade.fadeInEvent, fade.fadeInDuration, fade.fadeOutEvent, fade.fadeOutDuration) = ("a", 0.2f, "b", 0.2f);
        // Activated after the event names and durations are set, so the component finds them when
        // it wakes.
        node.Active = true;
        picture.Alpha = 0;
        game.Run(0.1f);
        // At alpha 0 the picture is switched invisible as well, not merely drawn transparent.
        Assert.False(picture.Visible);
        view.Play("enter");
        game.Run(0.6f);
        // Event a has come and its fade of 0.2 seconds is over, which leaves the picture at 0.8.
        // By the next reading event b has faded it out again.
        Assert.Equal((true, 0.8f), (picture.Visible, picture.Alpha));
        game.Run(0.6f);
        Assert.False(picture.Visible);
    }
}
