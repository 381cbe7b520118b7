/*
 * Puts one widget at a time into a drawn game, works it through clicks, host input or plain
 * assignments, and compares its state with the events it reported. Most tests collect these events
 * in a list called heard or edited, so that order and number are checked together. Inspector
 * serves the last test as a debug window that writes its content from its own fields.
 */
namespace Engine.Tests;

public class WidgetTests
{
    [Fact]
    public void A_button_is_pressed_until_the_pointer_comes_up_anywhere()
    {
        using var game = new DrawnGame();
        Button button = game.Put<Picture>(0, 0, 100, 100).Node.Add<Button>();
        button.Target = button.Node.Get<Picture>();
        var heard = new List<string>();
        button.Clicked = () => heard.Add("click");
        button.PressChanged = down => heard.Add(down ? "down" : "up");

        game.Game.Click(button.Node);
        Assert.Equal(["down", "up", "click"], heard);
        // The brightness at rest, read after the click is over, to compare with the darker picture
        // while pressed.
        int bright = game.Frame().Read(0).Color.R;

        game.Host.Press(new(500, 250));
        game.Frame();
        Assert.True(button.IsPressed);
        Assert.True(game.Frame().Read(0).Color.R < bright);
        // Far outside the button, which covers 450 to 550 across: it comes up but is not clicked.
        game.Host.Release(new(0, 0));
        game.Frame();
        Assert.False(button.IsPressed);
        Assert.Equal(["down", "up", "click", "down", "up"], heard);

        button.Usable = false;
        game.Game.Click(button.Node);
        Assert.Equal(5, heard.Count);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on_and_code_is_heard_too()
    {
        using var game = new DrawnGame();
        var heard = new List<string>();
        Toggle[] toggles = [.. Enumerable.Range(0, 3).Select(i =>
        {
            Toggle toggle = game.Put<Graphic>(i * 100 - 100, 0, 90, 90).Node.Add<Toggle>();
            // The first two toggles share a group and the third stands outside it.
            toggle.Group = i < 2 ? "page" : "";
            toggle.Changed = on => heard.Add($"{i} {on}");
            return toggle;
        })];
        toggles[0].IsOn = true;
        game.Game.Click(toggles[1].Node);
        // A second click on the toggle that is on changes nothing, so its group is not left
        // without one; the ungrouped toggle below can be switched off again.
        game.Game.Click(toggles[1].Node);
        game.Game.Click(toggles[2].Node);
        game.Game.Click(toggles[2].Node);
        Assert.Equal(["0 True", "0 False", "1 True", "2 True", "2 False"], heard);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_keeps_to_its_ends()
    {
        using var game = new DrawnGame();
        Slider slider = game.Put<Graphic>(0, 0, 200, 20).Node.Add<Slider>();
        // Given before the range, to show that setting Min and Max afterwards keeps the value.
        slider.Value = 30;
        (slider.Min, slider.Max) = (20, 60);
        Assert.Equal(30, slider.Value);
        slider.Bar = game.Put<Picture>(0, 0, 200, 20, slider.Node);

        // The slider spans 400 to 600, so 450 is a quarter of the way: 20 + 0.25 * 40 = 30.
        game.Host.Press(new(450, 250));
        game.Frame();
        Assert.Equal(30, slider.Value, 0.01f);
        game.Host.Move(new(2000, 250));
        game.Frame();
        Assert.Equal(60, slider.Value);
        Assert.Equal(1, slider.Bar.Filled);
    }

    [Fact]
    public void A_text_field_takes_the_keys_until_the_player_is_done()
    {
        using var game = new DrawnGame();
        Label label = game.Put<Label>(0, 0, 400, 50);
        TextField field = label.Node.Add<TextField>();
        var edited = new List<string>();
        (field.Placeholder, field.Edited) = ("Name", edited.Add);
        Assert.Equal("Name", label.Text);

        field.Text = "Foxy";
        game.Game.Click(field.Node);
        // Each key goes down and up before the frame runs, so the field has to handle them in
        // order and not by what is held at the end.
        void Press(params Key[] keys)
        {
            foreach (Key key in keys)
            {
                game.Host.Hold(key, true);
                game.Host.Hold(key, false);
            }
            game.Frame();
        }
        // "Foxy" loses its y, then its F, and Right puts the caret behind the o. The typed text
        // lands there, giving "o<b>x": the control character is dropped and the tag is shown as
        // plain text.
        Press(Key.Backspace, Key.Home, Key.Delete, Key.Right);
        game.Host.Type("<b>\u0007");
        game.Frame();
        Assert.Equal(("o<b>x", "o<b>x"), (field.Text, label.Text));
        Assert.False(game.Game.Keys.WentDown(Key.Home));
        Assert.Empty(edited);

        Press(Key.Enter);
        // Enter has ended the editing, so this key must not change the text or report another
        // edit.
        Press(Key.Backspace);
        Assert.Equal(["o<b>x"], edited);

        field.Masked = true;
        game.Game.Click(field.Node);
        Press(Key.Backspace);
        // Backspace leaves the four characters "o<b>", shown as four dots while Edited still
        // reports the real text.
        Assert.Equal("••••", label.Text);
        // A press outside the field ends the editing just as Enter does.
        game.Host.Press(new(1, 1));
        game.Frame();
        Assert.Equal(["o<b>x", "o<b>"], edited);
    }

    [Fact]
    public void A_drop_down_chooses_from_its_list()
    {
        using var game = new DrawnGame();
        DropDown choice = game.Put<Graphic>(0, 0, 200, 40).Node.Add<DropDown>();
        choice.Options = ["none", "wild", "bonus"];
        choice.Line = game.Put<Label>(0, 0, 200, 40, choice.Node).Node;
        // The line serves as a pattern for the rows of the list and is not to be seen itself.
        choice.Line.Active = false;
        var heard = new List<int>();
        choice.Changed = heard.Add;

        game.Game.Click(choice.Node);
        // Looked up only after the click, since the list is there while the choice is open.
        Node list = game.Canvas.Node.Find("List")!;
        game.Game.Click(list.Children.Single(line => line.Get<Label>()!.Text == "bonus"));
        Assert.Equal(("bonus", false), (choice.Text, choice.IsOpen));
        game.Game.Click(choice.Node);
        // A press outside closes the list without choosing, so the only index heard stays 2.
        game.Host.Press(new(5, 5));
        game.Frame();
        Assert.False(choice.IsOpen);
        Assert.Equal([2], heard);
    }

    sealed class Inspector : DebugWindow
    {
        public int Clicks, Chosen;

        protected override void Write(DebugPage page)
        {
            // Written before the button is asked, so a click shows in this text only at the next
            // Write.
            page.Text($"{Clicks} clicks");
            if (page.Button("Load"))
                Clicks++;
            Chosen = page.Choose(["Files", "Requests"], Chosen);
            if (Chosen == 1)
                page.Scroll(300, 100).Text("none");
        }
    }

    [Fact]
    public void A_debug_window_is_written_anew_each_frame_and_answers()
    {
        using var game = new DrawnGame();
        Inspector inspector = game.Canvas.Node.Add<Inspector>();
        game.Frame();
        // Single throws unless exactly one label has the text, so the bare calls further down are
        // assertions too.
        Node Said(string text) => game.Canvas.Node.GetAllBelow<Label>().Single(label => label.Text == text).Node;
        game.Game.Click(Said("Load"));
        game.Game.Click(Said("Requests"));
        game.Frame(2);
        Assert.Equal((1, 1), (inspector.Clicks, inspector.Chosen));
        Said("1 clicks");
        Said("none");
        inspector.Shown = false;
        game.Frame(2);
        Assert.Empty(game.Canvas.Node.GetAllBelow<Label>());
    }
}
