using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the runners of the title's game while they aren't running.</summary>
public sealed class Tov_CharacterPool : Component
{
    public List<Node> poolObjects = [];

    /// <summary>Null when all are in use.</summary>
    public Node? GetObject(Node parent)
    {
        if (poolObjects is not [var first, ..])
        {
            return null;
        }

        poolObjects.RemoveAt(0);
        Put(first, parent, active: true);
        return first;
    }

    public void AddObject(Node o)
    {
        Put(o, Node, active: false);
        poolObjects.Add(o);
    }

    private static void Put(Node o, Node parent, bool active)
    {
        o.SetParent(parent, keepWorld: false);
        o.LocalPosition = Vector2.Zero;
        o.SetActive(active);
    }
}
