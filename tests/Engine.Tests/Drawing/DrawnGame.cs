using System.Numerics;

namespace Engine.Tests;

/// <summary>A game with a canvas of one unit per pixel whose pictures can be read. Places are pixels from the upper left corner.</summary>
public sealed class DrawnGame : IDisposable
{
    readonly TestEngine test = new();

    public DrawnGame(int width = 1000, int height = 500)
    {
        Host.Screen = new(width, height);
        Host.ShowsPicture = true;
        Canvas = new Node("Canvas").Add<Canvas>();
        Canvas.Reference = new(width, height);
    }

    public Canvas Canvas { get; }
    public HeadlessHost Host => test.Host;
    public Game Game => test.Game;

    /// <summary>A node on the canvas, placed from its middle.</summary>
    public T Put<T>(float x, float y, float width, float height, Node? parent = null) where T : Component, new() =>
        new Node(typeof(T).Name, parent ?? Canvas.Node) { AnchoredPosition = new(x, y), Size = new(width, height) }.Add<T>();

    public DrawList Frame(int count = 1)
    {
        Game.RunFrames(count);
        return Host.Drawn!;
    }

    public string TakeErrors() => string.Join("\n", test.TakeErrors());
    public void Dispose() => test.Dispose();
}

public static class DrawListReading
{
    /// <summary>What a batch's triangles cover, and their first colour as red, green, blue and opacity.</summary>
    public static (Rect Box, (int R, int G, int B, int A) Color) Read(this DrawList list, int batch, int triangle = 0, int triangles = int.MaxValue)
    {
        Batch from = list.Batches[batch];
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = triangle * 3; i < from.IndexCount && i < ((long)triangle + triangles) * 3; i++)
        {
            Vector3 at = At(list, from, i).At;
            min = Vector3.Min(min, at);
            max = Vector3.Max(max, at);
        }
        uint color = At(list, from, triangle * 3).Color;
        return (new(min.X, min.Y, max.X - min.X, max.Y - min.Y), ((int)(color & 255), (int)(color >> 8 & 255), (int)(color >> 16 & 255), (int)(color >> 24)));
    }

    static Vertex At(DrawList list, Batch batch, int index) => list.Vertices[batch.FirstVertex + list.Indices[batch.FirstIndex + index]];
}
