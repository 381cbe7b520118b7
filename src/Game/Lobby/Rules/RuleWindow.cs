/*
 * Shows a list of textures as pages, with two pictures that take turns. OnWindowOpen puts page 1
 * into the first picture and wires the buttons; Turn loads the next page into the hidden picture,
 * slides and fades both, and swaps their roles when the movement ends. curImg is thus the page in
 * view between turns, and curIndex its number.
 */
using System.Globalization;
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>Rules as pictures that are turned like pages; behind the last one the first follows.</summary>
public sealed class RuleWindow : UIWindow
{
    /// <summary>"1 / 3"</summary>
    public Label text = null!;
    public GameButton closeBtn = null!, leftBtn = null!, rightBtn = null!;

    /// <summary>Of one turn.</summary>
    public float duration = 0.5f;

    /// <summary>One shows the page, the other the one that comes or goes.</summary>
    public Picture firImg = null!, secImg = null!;
    public Node leftPos = null!, rightPos = null!, centerPos = null!;
    public List<Texture> texList = [];

    readonly Color hideColor = Color.White.WithAlpha(0), showColor = Color.White;
    Picture curImg = null!, newImg = null!;

    // Pages count from 1.
    int totalImg, curIndex;

    protected override void OnWindowOpen()
    {
        closeBtn.pointClick = _ => CloseWindow();
        // The new page enters from the side of the pressed button and the old one leaves by the
        // other.
        leftBtn.pointClick = _ => Turn(curIndex - 1, leftPos, rightPos);
        rightBtn.pointClick = _ => Turn(curIndex + 1, rightPos, leftPos);
        (curIndex, totalImg, curImg, newImg) = (1, texList.Count, firImg, secImg);
        // Turns in an earlier opening may have left this picture at the side.
        curImg.Node.WorldPosition = centerPos.WorldPosition;
        if (totalImg > 0)
            Put(curImg, 1);
        (curImg.Color, newImg.Color) = (showColor, hideColor);
        ShowCount();
        // Hidden only until the first turn ends, which shows both buttons.
        leftBtn.SetActive(false);
    }

    protected override void OnWindowClose() => closeBtn.pointClick = leftBtn.pointClick = rightBtn.pointClick = null;

    void ShowCount() => text.Text = string.Create(CultureInfo.InvariantCulture, $"{curIndex} / {totalImg}");

    void Put(Picture into, int page)
    {
        Texture texture = texList[page - 1];
        into.Sprite = new Sprite(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f, 0.5f));
        into.Node.Size = new(texture.Width, texture.Height);
    }

    void Turn(int page, Node from, Node to)
    {
        // Without pages the remainder below would divide by zero.
        if (totalImg == 0)
            return;
        // No second turn may start while the pictures move, since their roles are swapped only at
        // the end.
        leftBtn.SetActive(false);
        rightBtn.SetActive(false);
        // Wraps at both ends: of 3 pages, page 4 gives 3 % 3 + 1 = 1 and page 0 gives 2 % 3 + 1 =
        // 3.
        int newIndex = (page - 1 + totalImg) % totalImg + 1;
        Put(newImg, newIndex);
        newImg.Node.WorldPosition = from.WorldPosition;
        Tween.To(newImg.Node, Props.WorldPosition, centerPos.WorldPosition, duration);
        Tween.To<Graphic, Color>(newImg, Props.Color, showColor, duration);
        curImg.Node.WorldPosition = centerPos.WorldPosition;
        Tween.To<Graphic, Color>(curImg, Props.Color, hideColor, duration);
        Tween.To(curImg.Node, Props.WorldPosition, to.WorldPosition, duration).OnDone(() =>
        {
            leftBtn.SetActive(true);
            rightBtn.SetActive(true);
            (curImg, newImg, curIndex) = (newImg, curImg, newIndex);
            ShowCount();
        });
    }
}
