using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The walkers on the map, which fight for nobody: a cart, for example. In names they are called NPCs, for "non-player characters".</summary>
public sealed class Tov_NPCManager : kISingleton<Tov_NPCManager>
{
    /// <summary>The objects of the walkers.</summary>
    [State]
    public List<Node> npcObject = [];

    public void AddObject(Node walker) => npcObject.Add(walker);

    /// <summary>Removes a walker from the map.</summary>
    public void RemoveObject(Node walker)
    {
        walker.Destroy();
        npcObject.Remove(walker);
    }

    public void RemoveAll()
    {
        foreach (Node walker in npcObject)
        {
            walker.Destroy();
        }

        npcObject.Clear();
    }

    /// <summary>Finds a walker by its number.</summary>
    public Tov_NPC? GetNPC(int id) =>
        npcObject.Where(static node => node.Exists()).Select(static node => node.Get<Tov_NPC>()).FirstOrDefault(npc => npc?.ID == id);
}
