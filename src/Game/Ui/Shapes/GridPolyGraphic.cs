/*
 * Draws the grid afresh from the public fields in each Fill, centred on the offset whatever the
 * number of cells.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Equal rectangles in columns and rows.</summary>
public sealed class GridPolyGraphic : Graphic
{
    public int xNum, yNum;
    public int width, height;
    public int xSpace, ySpace;
    public float xOffset, yOffset;

    public void Refresh() { }

    protected override void Fill(Mesh mesh)
    {
        Vector2 half = new Vector2(width, height) / 2;
        for (int column = 0; column < xNum; column++)
        {
            for (int row = 0; row < yNum; row++)
            {
                // Three columns of width 100 with xSpace 10 have their centres at -110, 0 and 110
                // from xOffset.
                Vector2 center = new(
                    xOffset + (column + 0.5f - xNum / 2f) * (width + xSpace),
                    yOffset + (row + 0.5f - yNum / 2f) * (height + ySpace));
                mesh.Quad(Rect.Between(center - half, center + half), new(0.5f, 0.5f, 0, 0));
            }
        }
    }
}
