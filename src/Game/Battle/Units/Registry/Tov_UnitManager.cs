using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Manages all units of a battle: groups that wait and those in play. It also lets the units act in each frame.</summary>
public sealed partial class Tov_UnitManager : kISingleton<Tov_UnitManager>
{
    /// <summary>The distance of the focus, and so of the army's front, from the player's first unit.</summary>
    internal const float FocusAhead = 1.2f;

    /// <summary>The object that the camera follows.</summary>
    public Node? focus;

    /// <summary>Whether the focus is the middle of the player's units instead of the first one. Reserved: nothing sets it.</summary>
    public bool focusCenter;

    /// <summary>The template of the effect with which units land, and the name of its pool.</summary>
    public string bossEffectName = "";

    /// <summary>The map's object with the player's groups.</summary>
    [State]
    public Node? playerUnits;

    [State]
    public Node? enemyUnits;

    // The units in play. One that was destroyed elsewhere stays in its list, but no longer exists.

    [State]
    public List<Node> playerSoldiers = [];

    [State]
    public List<Node> enemySoldiers = [];

    [State]
    public List<Node> playerHeros = [];

    [State]
    public List<Node> enemyHeros = [];

    /// <summary>All groups by their names, in play or not. Dead units stay in their group.</summary>
    [State]
    public Dictionary<string, List<Node>> unitGroup = [];

    [State]
    public Tov_SkillCastManager skillCastManager = new();

    [State]
    public Tov_BuffManager playerBuffManager = new();

    [State]
    public Tov_BuffManager enemyBuffManager = new();

    /// <summary>Lets the player recruit soldiers, which no battle does.</summary>
    [State]
    public Tov_UnitSoldierManager soldierManager = new();

    /// <summary>Whether the focus moves, and the camera with it.</summary>
    [State]
    public bool focusEnable = true;

    /// <summary>Called when a boss has landed. Reserved: nothing of the game listens.</summary>
    [State]
    public Action? actionBossDrop;

    /// <summary>The routine that is changing the units' colours.</summary>
    [State]
    public Routine? colorRoutine;

    /// <summary>The last known place of the player's first unit, for moments when the player has none.</summary>
    [State]
    public Vector2 agoUnitCenterPos;

    private readonly HashSet<string> groupsInPlay = [];
    private BattleView? view;

    /// <summary>The part of the battle that the player sees.</summary>
    public BattleView View => view ??= new BattleView(Stage.Screen);

    protected override void OnUpdate()
    {
        agoUnitCenterPos = GetLeadUitPos();
        if (focusEnable)
        {
            MoveFocus();
        }

        RunUnits(playerSoldiers);
        RunUnits(enemySoldiers);
        RunUnits(playerHeros);
        RunUnits(enemyHeros);
        skillCastManager.CheckSkillQueue();
    }

    private void MoveFocus()
    {
        if (focus.Exists())
        {
            // A height of 0 leaves the focus at its own.
            float x = focusCenter ? GetCenterOfUnits().X : GetLeadUitPos().X + FocusAhead;
            kUtils.SetPosition(focus, x, y: 0);
        }
    }

    /// <summary>Lets the units of a list act. The list may change meanwhile.</summary>
    private static void RunUnits(List<Node> units)
    {
        for (int i = 0; i < units.Count; i++)
        {
            Node unit = units[i];
            if (!unit.Exists())
            {
                continue;
            }

            try
            {
                unit.Get<Tov_Soldier>()?.Run();
            }
            catch (Exception fault)
            {
                Log.Exception($"{unit.Path} lost its turn: {fault.Message}", fault);
            }
        }
    }

    // The rest is reserved: nothing uses it.

    [State]
    public float rushBonus;

    public bool FocusMoveEnable
    {
        get => focusEnable;
        set => focusEnable = value;
    }
}
