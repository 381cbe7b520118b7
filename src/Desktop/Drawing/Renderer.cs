/*
 * Draws a list of batches, setting clip, blend, sampler, shader and texture for each. Draw
 * remembers the list and the viewport's size and leaves the work to Repeat, which can show the
 * same list again on a target of another size. The shaders map vertices from the remembered size,
 * while clip rectangles are scaled here. Draw must come before Repeat, which divides by that size.
 */
using System.Numerics;
using Engine;
using Microsoft.Xna.Framework.Graphics;
using Factor = Microsoft.Xna.Framework.Graphics.Blend;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Beaconry.Desktop;

/// <summary>Sends the engine's draw list to the graphics card, a call for each batch.</summary>
sealed class Renderer(GraphicsDevice device) : IDisposable
{
    static readonly RasterizerState clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    /// <summary>
    /// Source times target, plus target times one minus alpha: a clear premultiplied pixel leaves
    /// the target as it was. The target's alpha is kept.
    /// </summary>
    static readonly BlendState multiply = new()
    {
        ColorSourceBlend = Factor.DestinationColor, ColorDestinationBlend = Factor.InverseSourceAlpha,
        AlphaSourceBlend = Factor.Zero, AlphaDestinationBlend = Factor.One,
    };
    /// <summary>
    /// Source plus target times one minus source: 0.5 over 0.5 gives 0.75.
    /// </summary>
    static readonly BlendState screen = new()
    {
        ColorSourceBlend = Factor.One, ColorDestinationBlend = Factor.InverseSourceColor,
        AlphaSourceBlend = Factor.One, AlphaDestinationBlend = Factor.InverseSourceAlpha,
    };

    readonly Shaders shaders = new(device);
    /// <summary>
    /// Bound for batches without a texture: multiplying by white leaves the vertex colour as it is.
    /// </summary>
    readonly Texture2D white = White(device);
    Vector2 size;

    static Texture2D White(GraphicsDevice device)
    {
        var texture = new Texture2D(device, 1, 1);
        texture.SetData([uint.MaxValue]);
        return texture;
    }

    /// <summary>The last frame; a batch is a draw call.</summary>
    public DrawList Last { get; private set; } = new();

    public void Draw(DrawList list)
    {
        Last = list;
        size = new(device.Viewport.Width, device.Viewport.Height);
        Repeat();
    }

    /// <summary>Draws the last frame once more, stretched over the present target.</summary>
    public void Repeat()
    {
        device.Clear(Microsoft.Xna.Framework.Color.Black);
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = clipped;
        shaders.SetSize(size);
        Vector2 stretch = new Vector2(device.Viewport.Width, device.Viewport.Height) / size;
        foreach (ref readonly Batch batch in Last.Batches)
        {
            Rectangle clip = OnTarget(batch.Clip, stretch);
            if (batch.IndexCount == 0 || clip.IsEmpty)
                continue;
            device.ScissorRectangle = clip;
            device.BlendState = batch.Paint?.Blend switch
            {
                Engine.Blend.Multiply => multiply,
                Engine.Blend.Screen => screen,
                _ => BlendState.AlphaBlend,
            };
            device.SamplerStates[0] = batch.Texture is { Repeat: true } ? SamplerState.LinearWrap : SamplerState.LinearClamp;
            shaders.Apply(batch.Paint);
            // Bound after the shader, so that slot 0 holds the batch's texture whatever the effect
            // has set.
            device.Textures[0] = batch.Texture?.Handle as Texture2D ?? white;
            device.DrawUserIndexedPrimitives(PrimitiveType.TriangleList, Last.VertexArray, batch.FirstVertex, batch.VertexCount,
                Last.IndexArray, batch.FirstIndex, batch.IndexCount / 3, VertexPositionColorTexture.VertexDeclaration);
        }
    }

    Rectangle OnTarget(Rect clip, Vector2 stretch)
    {
        // Clamped before stretching, so that the scissor stays within the target. The edges are
        // rounded, not the width, so that clips with a common edge still meet: 10.4 to 20.6
        // becomes 10 to 21.
        Vector2 min = Vector2.Clamp(clip.Min, Vector2.Zero, size) * stretch, max = Vector2.Clamp(clip.Max, Vector2.Zero, size) * stretch;
        int left = (int)MathF.Round(min.X), top = (int)MathF.Round(min.Y);
        return new(left, top, (int)MathF.Round(max.X) - left, (int)MathF.Round(max.Y) - top);
    }

    public void Dispose()
    {
        shaders.Dispose();
        white.Dispose();
    }
}
