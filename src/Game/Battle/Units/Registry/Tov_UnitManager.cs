using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Every unit of a battle: the groups that stand ready, those in play, and their turn in each frame.</summary>
public sealed partial class Tov_UnitManager : kISingleton<Tov_UnitManager>
{
    /// <summary>Distance by which the focus runs ahead of the foremost unit.</summary>
    private const float FocusAhead = 1.2f;

    /// <summary>What the camera follows.</summary>
    public Node? focus;

    /// <summary>The focus is the middle of the player's units, not the foremost one.</summary>
    public bool focusCenter;

    /// <summary>Pool of the effects with which units land on the field.</summary>
    public string bossEffectName = "";

    /// <summary>The map's object with the player's groups.</summary>
    [State]
    public Node? playerUnits;

    [State]
    public Node? enemyUnits;

    // In play

    [State]
    public List<Node> playerSoldiers = [];

    [State]
    public List<Node> enemySoldiers = [];

    [State]
    public List<Node> playerHeros = [];

    [State]
    public List<Node> enemyHeros = [];

    /// <summary>Groups by name, in play or not. Their dead stay listed.</summary>
    [State]
    public Dictionary<string, List<Node>> unitGroup = [];

    [State]
    public Tov_SkillCastManager skillCastManager = new();

    [State]
    public Tov_BuffManager playerBuffManager = new();

    [State]
    public Tov_BuffManager enemyBuffManager = new();

    [State]
    public Tov_UnitSoldierManager soldierManager = new();

    /// <summary>The focus moves, and the camera with it.</summary>
    [State]
    public bool focusEnable = true;

    [State]
    public Action? actionBossDrop;

    [State]
    public float rushBonus;

    /// <summary>The running fade of the units' colours.</summary>
    [State]
    public Routine? colorRoutine;

    /// <summary>Where the player's foremost unit was last seen.</summary>
    [State]
    public Vector2 agoUnitCenterPos;

    public bool FocusMoveEnable
    {
        get => focusEnable;
        set => focusEnable = value;
    }

    // Groups

    public void AddUnitInGroup(string group, Node o)
    {
    }

    /// <summary>Puts a unit in play.</summary>
    public void AddUnit(Node o, bool hero)
    {
    }

    /// <summary>Puts a group in play and hands its machines to the conductor.</summary>
    public void SetActiveUnit(string group)
    {
    }

    public void PlayFsm(string group)
    {
    }

    public void SetAutoSkill(bool bAuto)
    {
    }

    public void AddBuff(Tov_BuffInfo buffInfo, Tov_SideLayer targetSide)
    {
    }

    public void CheckBuff(Tov_SideLayer targetSide)
    {
    }

    // Removal

    /// <summary>Takes a unit off the field.</summary>
    public void KillUnit(Node o, bool hero)
    {
    }

    /// <summary>Empties the field for another battle.</summary>
    public void ClearUnit()
    {
    }

    /// <summary>Forgets all skills that wait, and what they did to the units' colours.</summary>
    public void SkillClear()
    {
    }
}
