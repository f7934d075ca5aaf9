using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Draws coloured lines into the world. They stay until <see cref="Clear"/>.</summary>
public sealed class DebugLines : Component
{
    /// <summary>A white bar whose pivot is the middle of its left end.</summary>
    public Sprite bar;

    private int used;

    public void Clear()
    {
        for (; used > 0; used--)
        {
            Node.Children[used - 1].SetActive(false);
        }
    }

    /// <summary>Later lines lie over earlier ones. The width is in world units.</summary>
    public void Line(Vector2 from, Vector2 to, Colour colour, float width = 0.04f)
    {
        bool hasSpareLine = used < Node.Children.Count;
        SpriteView line = hasSpareLine ? Node.Children[used].Get<SpriteView>()! : Node.AddChild("line").Add<SpriteView>();
        Vector2 way = to - from;
        line.Sprite = bar;
        line.Colour = colour;
        line.Size = new Vector2(way.Length(), width);
        line.Order = used++;
        line.Node.Position = from;
        line.Node.Rotation = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        line.Node.SetActive(true);
    }
}
