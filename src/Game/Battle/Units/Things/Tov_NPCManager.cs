using Stagecraft;

namespace Hollin.TovRPG;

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

/// <summary>The army has come to where a walker begins to move.</summary>
public sealed class Tov_NPCEvent : Tov_Event
{
    public override void Init()
    {
        base.Init();
        targetName = "Focus";
    }

    /// <param name="param">The walker's number.</param>
    public override void DoEvent(int param) => Tov_NPCManager.Instance.GetNPC(param)?.Play();

    public override void EventReset()
    {
    }
}
