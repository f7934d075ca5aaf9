using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A unit of the battle. Soldiers are just this; heroes and specials derive from it.</summary>
public partial class Tov_Soldier : Component
{
    // Filled by the template

    /// <summary>The side's tag that a special looks for; empty for the other side.</summary>
    public string targetTag = "";

    public bool isSpecial;
    public Tov_SpriteOverlap? overlap;

    /// <summary>Moves the model; the one below the unit if empty.</summary>
    public Animator anim;

    /// <summary>Template of the spark that the unit's blows strike; empty for the usual one.</summary>
    public string hitEffectName = "";

    // State of play

    /// <summary>What the unit fights, heals or smashes: the object of another unit, or of a ware.</summary>
    [State]
    public Node? targetObject;

    /// <summary>The present numbers; its health is what is left.</summary>
    [State]
    public Tov_UnitStatus status = new();

    /// <summary>The full numbers, which buffs are measured by; its health is the most.</summary>
    [State]
    public Tov_UnitStatus originalStatus = new();

    [State]
    public bool isRange;

    [State]
    public bool isActive;

    /// <summary>Key of the player's hero, 0 for all others.</summary>
    [State]
    public int invenKey;

    /// <summary>Counts from 0, shown from 1.</summary>
    [State]
    public int level;

    [State]
    public int exp;

    [State]
    public int grade;

    [State]
    public int enhancement;

    [State]
    public bool isLeader;

    [State]
    public bool isBoss;

    [State]
    public Tov_InGameUI? hpUI;

    [State]
    public Tov_Fsm sfsm = null!;

    /// <summary>Tag of the bodies that this unit fights.</summary>
    [State]
    public string targetLayer = "";

    [State]
    public Node? hitEffect;

    /// <summary>A copy of the last hit that reached the unit.</summary>
    [State]
    public Tov_DamageInfo? getDamageInfo;

    /// <summary>The unit's own hit, written anew for every attack.</summary>
    [State]
    public Tov_DamageInfo attackDamageInfo = new();

    [State]
    public bool isDead;

    [State]
    public bool inAttack;

    [State]
    public bool isEscapeRun;

    /// <summary>Dead, but will come back.</summary>
    [State]
    public bool isRevive;

    [State]
    public float revivalHealth;

    [State]
    public Tov_Unit unit = null!;

    [State]
    public Tov_ConditionManager conditionManager = null!;

    /// <summary>The buffs on the unit, by their kind and then by their number.</summary>
    [State]
    public Dictionary<Tov_Condition, Dictionary<int, Tov_BuffInfo>> buffInfo = [];

    /// <summary>Seconds since the last attack; begins high, so that the first comes at once.</summary>
    [State]
    public float timer = 100;

    [State]
    public float agilPlusTime;

    [State]
    public int[] renderOrders = [];

    [State]
    public string poolName = "";

    /// <summary>Where a slide ends; zero when none runs.</summary>
    [State]
    public Vector2 knockbackPos;

    [State]
    public bool isCriticalBack;

    /// <summary>In the air.</summary>
    [State]
    public bool isJump;

    /// <summary>Marks the unit at the screen's edge while it is out of view.</summary>
    [State]
    public Node? naviObject;

    [State]
    public float plusNaviY;

    [State]
    public float bossScale;

    [State]
    public bool isEnemyBubbleIn;

    /// <summary>When the last gated skill hit counted; 0 before the first.</summary>
    [State]
    public float getSkillDamageTimer;

    [State]
    public Tov_SideLayer sideLayer = Tov_SideLayer.Neutral;
}
