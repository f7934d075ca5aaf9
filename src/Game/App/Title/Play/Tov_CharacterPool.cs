using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the runners of the title's game while they aren't running.</summary>
public sealed class Tov_CharacterPool : Component
{
    public List<Node> poolObjects = [];

    /// <summary>Takes a runner from the pool, or returns null if all are running.</summary>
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

    public void AddObject(Node runner)
    {
        Put(runner, Node, active: false);
        poolObjects.Add(runner);
    }

    private static void Put(Node runner, Node parent, bool active)
    {
        runner.SetParent(parent, keepWorld: false);
        runner.LocalPosition = Vector2.Zero;
        runner.SetActive(active);
    }
}
