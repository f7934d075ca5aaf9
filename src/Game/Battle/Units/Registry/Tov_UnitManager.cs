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

    // In play. A unit that was destroyed elsewhere stays listed and reads as absent.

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

    private readonly HashSet<string> groupsInPlay = [];
    private BattleView? view;

    public bool FocusMoveEnable
    {
        get => focusEnable;
        set => focusEnable = value;
    }

    /// <summary>What the player sees of the battle.</summary>
    public BattleView View => view ??= new BattleView(Stage.Screen);

    protected override void OnUpdate()
    {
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
            float x = focusCenter ? GetCenterOfUnits().X : GetLeadUitPos().X + FocusAhead;
            kUtils.SetPosition(focus, x, 0);
        }
    }

    /// <summary>Units may come and go while they take their turns.</summary>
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
}
