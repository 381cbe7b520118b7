/*
 * Moves an index through a list of strings, one step a click, and shows the value there. Both
 * click handlers check the bounds and go through MoveTo, which redraws before it raises
 * valueChange. An owner that changes index or valueList must call SyncState itself, as neither
 * change redraws.
 */
namespace Beaconry.Ui;

/// <summary>Steps through a list of values with a plus and a minus button.</summary>
public sealed class NumericalModifier : Component
{
    [Needed] public GameButton addBtn = null!, subBtn = null!;
    public Picture? addIcon, subIcon;
    [Needed] public Label numText = null!;

    public Action? valueChange { get; set; }
    public int index { get; set; }
    public List<string> valueList { get; } = [];

    protected override void OnCreated()
    {
        addBtn.pointClick += OnAdd;
        subBtn.pointClick += OnSub;
    }

    /// <summary>
    /// Assigning null drops every click handler, also those added elsewhere.
    /// </summary>
    protected override void OnDestroyed() => addBtn.pointClick = subBtn.pointClick = null;

    void OnAdd(PointerData? press)
    {
        GameCenter.CommonAudio.PlayEffect("Bet_Up");
        // With three values, a click at index 2 plays the sound but moves nothing.
        if (index < valueList.Count - 1)
            MoveTo(index + 1);
    }

    void OnSub(PointerData? press)
    {
        GameCenter.CommonAudio.PlayEffect("Bet_Down");
        if (index >= 1)
            MoveTo(index - 1);
    }

    void MoveTo(int next)
    {
        index = next;
        SyncState();
        valueChange?.Invoke();
    }

    /// <summary>Shows the value at hand, after its owner has set it.</summary>
    public void SyncState()
    {
        numText.Text = index >= 0 && index < valueList.Count ? valueList[index] : "";
        // An empty list disables both buttons at index 0.
        Show(addBtn, addIcon, index < valueList.Count - 1);
        Show(subBtn, subIcon, index > 0);
    }

    static void Show(GameButton button, Picture? icon, bool usable)
    {
        button.enable = usable;
        icon?.Color = ColorConfig.GetIconDisable(!usable);
    }
}
