using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a red mark of <see cref="Tov_RedMarkManager"/> stands for.</summary>
public enum RedMarkID
{
    shop = 0,
    eventTab = 1,
    mailbox = 2,
    mission = 3,
    friend = 4,
    pvp = 5,
    weekdungeon = 6,
    hero = 7,
    treasure = 8,
    soldier = 9,
    guild = 10,
    scenario = 11,
}

/// <summary>
/// A list of red marks by what they stand for. Reserved: no screen uses it, since a screen keeps its marks in fields and switches them with
/// <see cref="RedMark"/>, by a rule of its feature such as <see cref="HeroRedMarks"/>.
/// </summary>
public sealed class Tov_RedMarkManager : Component
{
    public List<RedMarkInfo> redmarkList = [];

    [State]
    public Dictionary<RedMarkID, RedMarkInfo> redmarkDic = [];

    /// <summary>Sorts the marks by what they stand for.</summary>
    public void SetRedMarkInfo() => redmarkDic = redmarkList.ToDictionary(static mark => mark.id);

    [Record]
    public sealed class RedMarkInfo
    {
        public RedMarkID id;

        // Nothing uses these.
        public int type;
        public bool enabled;
        public Node redMarkObject;
    }
}
