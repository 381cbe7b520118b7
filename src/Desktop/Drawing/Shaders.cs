using System.Numerics;
using System.Text;
using Engine;
using Microsoft.Xna.Framework.Graphics;
using Matrix = Microsoft.Xna.Framework.Matrix;

namespace Beaconry.Desktop;

/// <summary>The named effects that a <see cref="Paint"/> can ask for.</summary>
sealed class Shaders(GraphicsDevice device) : IDisposable
{
    const string Pixel = "vec4 c = texture2D(ps_s0, vTexCoord0.xy); vec4 t = vFrontColor; ";

    // Statements that set gl_FragColor; colours are premultiplied.
    static readonly Dictionary<string, string> bodies = new()
    {
        ["grey"] = Pixel + "c *= t; float g = dot(c.rgb, vec3(.299, .587, .114)); gl_FragColor = vec4(g, g, g, c.a);",
        ["flash"] = Pixel + "gl_FragColor = t * c.a;",
        [Perspective] = Pixel + "gl_FragColor = c * t;",
    };

    /// <summary>Tilts what is drawn away from the viewer: to the right by x, upwards by y, in percent, times z and w.</summary>
    const string Perspective = "perspective", Skew = "_Perspactive_Skew";

    readonly Dictionary<string, Effect> made = [];
    Vector2 size;
    Matrix toScreen;

    /// <summary>The size of the picture in pixels, whatever the size of what it is drawn to.</summary>
    public void SetSize(Vector2 size)
    {
        if (size == this.size)
            return;
        this.size = size;
        toScreen = Matrix.CreateOrthographicOffCenter(0, size.X, size.Y, 0, 0, -1);
        foreach (Effect effect in made.Values)
            effect.Parameters["MatrixTransform"].SetValue(toScreen);
    }

    public void Apply(Paint? paint)
    {
        string name = paint != null && bodies.ContainsKey(paint.Shader) ? paint.Shader : "";
        if (!made.TryGetValue(name, out Effect? effect))
        {
            made[name] = effect = Make(bodies.GetValueOrDefault(name, Pixel + "gl_FragColor = c * t;"));
            effect.Parameters["MatrixTransform"].SetValue(toScreen);
        }
        if (paint?.Shader == Perspective)
            effect.Parameters["MatrixTransform"].SetValue(toScreen * Tilted(paint.Values.GetValueOrDefault(Skew)));
        effect.CurrentTechnique.Passes[0].Apply();
    }

    static Matrix Tilted(Vector4 skew)
    {
        // What lies further away is divided by more. A third keeps the strongest tilt in use from turning over.
        Matrix tilted = Matrix.Identity;
        (tilted.M14, tilted.M24) = (-skew.X * skew.Z / 300, -skew.Y * skew.W / 300);
        return tilted;
    }

    /// <summary>
    /// The window library carries its own effect as a resource with the shader's text inside; another text in its place
    /// makes another effect. This holds for the very version that the project names.
    /// </summary>
    Effect Make(string body)
    {
        var library = typeof(Effect).Assembly;
        using Stream resource = library.GetManifestResourceStream(library.GetManifestResourceNames().First(name => name.Contains("SpriteEffect.ogl")))!;
        byte[] file = new byte[resource.Length];
        resource.ReadExactly(file);

        string text = Encoding.Latin1.GetString(file);
        int at = text.LastIndexOf("#ifdef GL_ES", text.IndexOf("gl_FragColor", StringComparison.Ordinal), StringComparison.Ordinal);
        int length = BitConverter.ToInt32(file, at - 4);
        string source = text.Substring(at, length);
        byte[] own = Encoding.Latin1.GetBytes(source[..source.LastIndexOf("void main()", StringComparison.Ordinal)] + "void main(){" + body + "}\n");
        byte[] changed = [.. file[..(at - 4)], .. BitConverter.GetBytes(own.Length), .. own, .. file[(at + length)..]];
        // Effects are told apart by this key: with an equal one the library would return its own.
        BitConverter.GetBytes(string.GetHashCode(body, StringComparison.Ordinal)).CopyTo(changed, 6);
        return new(device, changed);
    }

    public void Dispose()
    {
        foreach (Effect effect in made.Values)
            effect.Dispose();
    }
}
