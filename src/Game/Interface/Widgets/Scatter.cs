using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Puts copies of a sprite evenly over a square. Each visit finds them at the same places.</summary>
public sealed class Scatter : Component
{
    public Node model;

    /// <summary>The side of the square, and the mean distance between two copies, in world units.</summary>
    public float size, gap;

    public int seed;

    protected override void OnCreated()
    {
        var random = new Random(seed);
        int across = (int)(size / gap);
        for (int i = 0; i < across * across; i++)
        {
            var place = new Vector2((i % across) + random.NextSingle(), (i / across) + random.NextSingle());
            Node copy = i == 0 ? model : Stage.Copy(model, Node);
            copy.LocalPosition = (place * gap) - new Vector2(size / 2);
        }
    }
}
