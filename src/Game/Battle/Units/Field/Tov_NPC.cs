using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A neutral walker.</summary>
public class Tov_NPC : Component
{
    public Animator? animator;

    [State]
    public int ID;

    /// <summary>One unit to the right or to the left.</summary>
    [State]
    public Vector2 direction;

    /// <summary>World units a frame.</summary>
    [State]
    public float speed;

    [State]
    public bool start;

    [State]
    public bool dead;

    public virtual void SetNPC()
    {
        // The pictures look to the left.
        if (direction == Vector2.UnitX)
        {
            Node.Rotation = Node.Rotation with { Y = Node.Rotation.Y + 180 };
        }
    }

    public virtual void Play() => start = true;
}

/// <summary>The walkers on the map.</summary>
public sealed class Tov_NPCManager : kISingleton<Tov_NPCManager>
{
    [State]
    public List<Node> npcObject = [];

    public void AddObject(Node o) => npcObject.Add(o);

    public void RemoveObject(Node o)
    {
        o.Destroy();
        npcObject.Remove(o);
    }

    public void RemoveAll()
    {
        foreach (Node o in npcObject)
        {
            o.Destroy();
        }

        npcObject.Clear();
    }

    public Tov_NPC? GetNPC(int id) =>
        npcObject.Where(static o => o.Exists()).Select(static o => o.Get<Tov_NPC>()).FirstOrDefault(npc => npc?.ID == id);
}
