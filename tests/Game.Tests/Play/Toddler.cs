using System.Numerics;
using Beaconry.Core;
using Beaconry.Session;
using Beaconry.Ui;

namespace Beaconry.Tests;

/// <summary>Presses whatever there is, turns the window into any shape and looks away in between.</summary>
public sealed class Toddler(TestGame game, Random whim)
{
    /// <summary>All that it has done, for those who must find out what was one thing too many.</summary>
    public List<string> Deeds { get; } = [];

    public bool IsHome =>
        game.Shows("Machines/Tiles") && !game.Shows("TopPanel/Home") && !game.Shows("Panel/Goods") && !GenericTipWindow.IsShown;

    public void Play(int deeds)
    {
        for (int i = 0; i < deeds; i++)
        {
            Do(whim.Next(20));
            game.Game.RunFrames(whim.Next(whim.Next(4) == 0 ? 200 : 20));
        }
    }

    void Do(int deed)
    {
        switch (deed)
        {
            case 0:
                Hit(Key.Escape);
                break;
            case 1:
                Hit(Key.Space);
                break;
            case 2:
                Deeds.Add("looks away");
                game.Game.SetFocus(false);
                game.Game.RunFrames(whim.Next(100));
                game.Game.SetFocus(true);
                break;
            case 3:
                game.Host.Screen = new(whim.Next(500, 2000), whim.Next(400, 1000));
                Deeds.Add($"{game.Host.Screen}");
                break;
            case 4:
                Smear();
                break;
            default:
                // The developers' tools are out of its reach.
                List<GameButton> buttons = game.Game.Root.GetAllBelow<GameButton>().FindAll(button => button.enable && !button.Node.Path.Contains("/Tools/"));
                if (buttons.Count == 0)
                    return;
                Node chosen = buttons[whim.Next(buttons.Count)].Node;
                Deeds.Add($"{chosen.Parent!.Name}/{chosen.Name}");
                game.Game.Click(chosen);
                break;
        }
    }

    void Hit(Key key)
    {
        Deeds.Add($"{key}");
        game.Host.Hold(key, true);
        game.Game.RunFrames(2);
        game.Host.Hold(key, false);
        game.Game.RunFrames(1);
    }

    void Smear()
    {
        Vector2 Somewhere() => game.Host.Screen * new Vector2(whim.NextSingle(), whim.NextSingle());

        Deeds.Add("smears");
        game.Host.Press(Somewhere());
        for (int i = 0; i < 5; i++)
        {
            game.Game.RunFrames(whim.Next(20));
            game.Host.Move(Somewhere());
        }
        game.Host.Release(Somewhere());
    }

    /// <summary>Back to the lobby with nothing in front of it, by the keys and buttons that everyone has.</summary>
    public void GoHome()
    {
        Deeds.Add("is called home");
        game.RunUntil(() =>
        {
            if (!IsHome && game.Game.Clock.Frame % 30 == 0)
            {
                if (game.Shows("Panel/Collect"))
                    game.Click("Panel/Collect");
                Hit(Key.Escape);
            }
            return IsHome;
        }, withinSeconds: 300);
    }
}
