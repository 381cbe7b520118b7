/*
 * Chooses an icon's colour by a flag: true gives the disabled or the gray one, false gives
 * IconEnable in both methods.
 */
namespace Beaconry.Core;

public static class ColorConfig
{
    public static readonly Color IconEnable = new(1, 1, 1, 1);
    public static readonly Color IconDisable = ColorUtil.CreateColor("8D8AA2");
    public static readonly Color IconGray = new(0, 0, 1, 1);

    public static Color GetIconDisable(bool flag) => flag ? IconDisable : IconEnable;
    public static Color GetIconGray(bool flag) => flag ? IconGray : IconEnable;
}
