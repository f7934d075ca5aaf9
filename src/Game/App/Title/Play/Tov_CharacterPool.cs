using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the runners of the title's game while they aren't running.</summary>
public sealed class Tov_CharacterPool : Component
{
    public List<Node> poolObjects = [];

    /// <summary>Takes a figure from the pool, or returns null if all are in use.</summary>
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

    public void AddObject(Node character)
    {
        Put(character, Node, active: false);
        poolObjects.Add(character);
    }

    private static void Put(Node character, Node parent, bool active)
    {
        character.SetParent(parent, keepWorld: false);
        character.LocalPosition = Vector2.Zero;
        character.SetActive(active);
    }
}
