namespace Beaconry.Slots.Runtime;

/// <summary>The machines of the lobby, in its order.</summary>
public sealed class ThemesTable
{
    const int HighestUnlockLevel = 2000;

    public enum ThemesSortOptions { Recent = 0, Favorite = 1, Hot = 2, New = 3, Level = 4 }

    public ThemesSortOptions SortOption { get; set; } = ThemesSortOptions.Level;
    public List<ThemeTable> list { get; } = [];

    public void Clear() => list.Clear();

    public ThemeTable? GetTable(int id) => list.Find(theme => theme.ID == id);

    /// <summary>Those that the option asks for first, and among equals by the level that unlocks them. Drops what nobody can unlock.</summary>
    public void SortThemesList()
    {
        list.RemoveAll(theme => theme.UnlockLevel > HighestUnlockLevel);
        foreach (ThemeTable theme in list)
            theme.LocalOrder = Preference(theme) + Math.Max(1, theme.UnlockLevel) * 1000L + theme.ShowOrder;
        list.Sort();
    }

    long Preference(ThemeTable theme)
    {
        bool isMarked = SortOption switch
        {
            ThemesSortOptions.Favorite => theme.Favourite,
            ThemesSortOptions.Hot => theme.Hot,
            ThemesSortOptions.New => theme.New,
            _ => false,
        };
        if (SortOption == ThemesSortOptions.Recent && theme.Recent)
            return -theme.LastPlayTime * 100_000 - 100_000_000_000_000;
        return isMarked ? -1_000_000_000 : 0;
    }

    public override string ToString() =>
        list.Count == 0 ? "ThemesList Count 0" : $"ThemesList [{string.Concat(list.Select(theme => $"{theme.ID}, "))}]";
}
