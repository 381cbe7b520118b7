namespace Beaconry.Ui;

/// <summary>A scroll view that also tells of each drag, once the content has followed it.</summary>
public sealed class CustomScrollRect : ScrollView
{
    public event Action<PointerData>? OnDragEvent;

    protected override void OnCreated() => Dragged += data => OnDragEvent?.Invoke(data);
}
