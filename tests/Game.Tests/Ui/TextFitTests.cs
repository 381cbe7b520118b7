/*
 * Checks two ways to fit a text into its label's box: TextAutoFontSize changes the font size,
 * TextAutoSize the scale of the node. Both start from a long amount in a box of 100 by 50, and
 * both can fit on a direct call or while frames run.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class TextFitTests : IDisposable
{
    readonly TestGame game = new();
    readonly Label label;

    public TextFitTests()
    {
        label = new Node("Amount", game.Open("samples/window").Node) { Size = new(100, 50) }.Add<Label>();
        (label.FontSize, label.Text) = (40, "1,000,000");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_label_takes_the_largest_size_that_fits()
    {
        TextAutoFontSize fit = label.Node.Add<TextAutoFontSize>();
        fit.CalculationGlyph();
        Assert.InRange(label.PreferredSize.X, 90, 100);

        fit.updatePerFrame = true;
        label.Text = "7";
        game.Run(0.1f);
        // A single digit is narrow, so the height of 50 is the limit and the size grows past the
        // 40 it began with.
        Assert.Equal(50, label.FontSize);
        fit.minFontSize = 12;
        label.Text = "1,000,000,000,000,000";
        game.Run(0.1f);
        // The smallest size wins over fitting: the text stops shrinking at 12.
        Assert.Equal(12, label.FontSize);
    }

    [Fact]
    public void Or_is_scaled_down_and_never_up()
    {
        TextAutoSize fit = label.Node.Add<TextAutoSize>();
        game.Run(0.1f);
        Assert.Equal(100, label.PreferredSize.X * label.Node.Scale.X, 0.1f);
        label.Text = "7";
        fit.CalculationGlyph();
        Assert.Equal(1, label.Node.Scale.X);
    }
}
