using System.Numerics;

namespace Engine;

/// <summary>
/// Knows what is on the screen and in which order. Lays out what is dirty, rebuilds meshes and, where somebody looks,
/// fills the draw list; finds what lies under a point.
/// </summary>
internal sealed class Painter(Game game)
{
    /// <summary>Graphics that the same faders and clip boxes act on.</summary>
    struct Zone
    {
        public int Outer;
        public Fader? Fader;
        public ClipBox? Box;

        // Computed anew for each picture and each hit test.
        public float Alpha;
        public bool Hits;
        public Rect Clip;
    }

    readonly DrawList list = new();
    (Graphic Graphic, int Zone)[] order = new (Graphic, int)[64];
    Zone[] zones = new Zone[16];
    int count, zoneCount, knownVersion = -1;
    Vector2 screen;
    Font? defaultFont;
    Matrix3x2 view;

    public Canvas? Canvas { get; set; }

    /// <summary>For labels that name none.</summary>
    public Font DefaultFont => defaultFont ??= new("", game.Host.Glyphs(""));

    /// <summary>Follows a window that changed its size. Called first in a frame, so that input and hooks see the right places.</summary>
    public void FitScreen()
    {
        if (screen == game.Host.Screen)
            return;
        screen = game.Host.Screen;
        Canvas?.Fit();
    }

    public void Step()
    {
        FitScreen();
        if (!game.Host.ShowsPicture)
            return;
        Refresh();
        list.Begin(screen);
        for (int i = 0; i < count; i++)
        {
            (Graphic graphic, int zone) = order[i];
            if (graphic.Visible && (Canvas == null || Canvas.Shows(graphic.Node)))
                Draw(graphic, zones[zone]);
        }
        list.End();
        game.Host.Draw(list);
    }

    void Draw(Graphic graphic, in Zone zone)
    {
        Color color = graphic.Color * graphic.WidgetTint;
        color.A *= zone.Alpha;
        if (color.A <= 0 || zone.Clip.IsEmpty)
            return;
        Graphic source = graphic.Source;
        Matrix3x2 place = PlaceOf(graphic.Node);
        float scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        if (scale < 1e-5f)
            return;
        Mesh mesh = source.MeshAt(scale);
        graphic.Settle(ref place);
        list.Add(game.Host, mesh, place, color, source.Texture, graphic.Paint ?? source.Paint, zone.Clip);
    }

    /// <summary>From a node's units to pixels from the upper left corner.</summary>
    Matrix3x2 PlaceOf(Node node)
    {
        Matrix3x2 place = node.World * view;
        if (Canvas is not { Depth: > 0 } || node.WorldPosition.Z is not (not 0 and float z))
            return place;
        float near = Canvas.Depth / Math.Max(1, Canvas.Depth - z / Game.UnitScale);
        return place * Matrix3x2.CreateScale(near, screen / 2);
    }

    /// <summary>The front-most graphic that takes hits at a place in pixels from the lower left corner.</summary>
    public Graphic? Hit(Vector2 pixel)
    {
        FitScreen();
        Refresh();
        Vector2 point = new(pixel.X, screen.Y - pixel.Y);
        for (int i = count - 1; i >= 0; i--)
        {
            (Graphic graphic, int zone) = order[i];
            if (graphic is { Visible: true, Hits: true } && zones[zone].Hits && zones[zone].Clip.Contains(point)
                && Matrix3x2.Invert(PlaceOf(graphic.Node), out Matrix3x2 back) && graphic.Node.Rect.Contains(Vector2.Transform(point, back)))
                return graphic;
        }
        return null;
    }

    void Refresh()
    {
        if (knownVersion != game.Scene.OrderVersion)
        {
            knownVersion = game.Scene.OrderVersion;
            Array.Clear(order, 0, count);
            Array.Clear(zones, 0, zoneCount);
            count = 0;
            zoneCount = 1;
            Collect(game.Root, 0);
        }
        float scale = 1 / (Game.UnitScale * game.UnitsPerPixel);
        view = new(scale, 0, 0, -scale, screen.X / 2, screen.Y / 2);
        zones[0] = new() { Alpha = 1, Hits = true, Clip = new(0, 0, screen.X, screen.Y) };
        for (int i = 1; i < zoneCount; i++)
            Refresh(ref zones[i]);
    }

    void Refresh(ref Zone zone)
    {
        ref Zone outer = ref zones[zone.Outer];
        zone.Alpha = outer.Alpha * Math.Clamp(zone.Fader?.Alpha ?? 1, 0, 1);
        zone.Hits = outer.Hits && (zone.Fader?.Hits ?? true);
        zone.Clip = zone.Box == null ? outer.Clip : outer.Clip.Intersect(OnScreen(zone.Box));
    }

    Rect OnScreen(ClipBox box)
    {
        Matrix3x2 place = PlaceOf(box.Node);
        Rect rect = box.Rect;
        Vector2 a = Vector2.Transform(rect.Min, place), b = Vector2.Transform(rect.Max, place);
        return Rect.Between(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    void Collect(Node node, int zone)
    {
        if (!node.ActiveInTree)
            return;
        IReadOnlyList<Component> components = node.Components;
        int first = count;
        for (int i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case Graphic { IsActive: true } graphic:
                    if (count == order.Length)
                        Array.Resize(ref order, count * 2);
                    order[count++] = (graphic, zone);
                    break;
                case Fader { IsActive: true } fader:
                    zone = AddZone(new() { Outer = zone, Fader = fader });
                    break;
                case ClipBox { IsActive: true } box:
                    zone = AddZone(new() { Outer = zone, Box = box });
                    break;
            }
        }
        // Faders and boxes also act on graphics that were written before them.
        for (int i = first; i < count; i++)
            order[i].Zone = zone;
        IReadOnlyList<Node> children = node.Children;
        for (int i = 0; i < children.Count; i++)
            Collect(children[i], zone);
    }

    int AddZone(Zone zone)
    {
        if (zoneCount == zones.Length)
            Array.Resize(ref zones, zoneCount * 2);
        zones[zoneCount] = zone;
        return zoneCount++;
    }
}
