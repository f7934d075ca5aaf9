using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A unit of the battle. Plain soldiers are of this class, and heroes and special soldiers of its subclasses.</summary>
public partial class Tov_Soldier : Component
{
    // Filled by the template

    /// <summary>
    /// The tag of the side on which a special soldier looks for its target. If it is empty, as for all units of the game, that is the other side.
    /// </summary>
    public string targetTag = "";

    /// <summary>Whether the unit helps others instead of fighting, as drummers, flag bearers and healers do.</summary>
    public bool isSpecial;

    /// <summary>Makes units transparent that hide the hero while it casts by hand. Soldiers have none.</summary>
    public Tov_SpriteOverlap? overlap;

    /// <summary>The animator of the model. If it is empty, the one below the unit is taken.</summary>
    public Animator anim;

    /// <summary>The template of the spark of the unit's blows. If it is empty, <see cref="SetSoldier"/> chooses the usual one.</summary>
    public string hitEffectName = "";

    // State of play

    /// <summary>The object of the unit that this one fights or heals. That it may be a ware is reserved; see <see cref="IsTargetWare"/>.</summary>
    [State]
    public Node? targetObject;

    /// <summary>The unit's present numbers. The health is what is left of it.</summary>
    [State]
    public Tov_UnitStatus status = new();

    /// <summary>
    /// The unit's full health, and the numbers by which buffs are measured. The attack and the defence of a map's units are those of their template
    /// here, without what their level adds.
    /// </summary>
    [State]
    public Tov_UnitStatus originalStatus = new();

    /// <summary>Whether the unit shoots.</summary>
    [State]
    public bool isRange;

    /// <summary>Whether the unit is in play. While its group still waits, shots fly through it.</summary>
    [State]
    public bool isActive;

    /// <summary>The key by which a hero stands in its owner's inventory. It is 0 for soldiers, and for heroes who belong to a map.</summary>
    [State]
    public int invenKey;

    /// <summary>
    /// The level. That of a hero counts from 0, and players see one more. That of a soldier counts from 1, like the rows of <see cref="SoldierUpData"/>.
    /// </summary>
    [State]
    public int level;

    /// <summary>The grade, counted from 0.</summary>
    [State]
    public int grade;

    /// <summary>The overpower steps of a hero.</summary>
    [State]
    public int enhancement;

    [State]
    public bool isLeader;

    [State]
    public bool isBoss;

    /// <summary>The gauges and signs over the unit.</summary>
    [State]
    public Tov_InGameUI? hpUI;

    /// <summary>The state machine that decides what the unit does.</summary>
    [State]
    public Tov_Fsm sfsm = null!;

    /// <summary>The tag of the bodies that this unit fights.</summary>
    [State]
    public string targetLayer = "";

    /// <summary>The template of the spark that its blows strike, or null if there is none.</summary>
    [State]
    public Node? hitEffect;

    /// <summary>A copy of the last hit that reached the unit. A hero's is set before the hit, and stays even if the hero dodges it.</summary>
    [State]
    public Tov_DamageInfo? getDamageInfo;

    /// <summary>The unit's own hit, which is set anew for every attack.</summary>
    [State]
    public Tov_DamageInfo attackDamageInfo = new();

    /// <summary>Whether the unit is dead. It then lies there for a moment, or comes back to life.</summary>
    [State]
    public bool isDead;

    /// <summary>
    /// Whether the unit is attacking or casting. A plain hit doesn't interrupt that. An attack that another hit has broken off leaves it on until the next one
    /// ends, and the game is balanced with that.
    /// </summary>
    [State]
    public bool inAttack;

    /// <summary>Whether the unit flees from the field.</summary>
    [State]
    public bool isEscapeRun;

    /// <summary>Whether the unit is dead but will come back to life.</summary>
    [State]
    public bool isRevive;

    /// <summary>The health with which the unit comes back to life.</summary>
    [State]
    public float revivalHealth;

    /// <summary>What the template says about the unit.</summary>
    [State]
    public Tov_Unit unit = null!;

    [State]
    public Tov_ConditionManager conditionManager = null!;

    /// <summary>The buffs on the unit, by their kind and then by their number.</summary>
    [State]
    public Dictionary<Tov_Condition, Dictionary<int, Tov_BuffInfo>> buffInfo = [];

    /// <summary>The seconds since the last attack. It begins with a high number, so that the first attack comes at once.</summary>
    [State]
    public float timer = 100;

    /// <summary>The seconds by which the next attack comes later.</summary>
    [State]
    public float agilPlusTime;

    /// <summary>The pool from which the sparks come.</summary>
    [State]
    public string poolName = "";

    /// <summary>The place at which a unit that was pushed stops sliding, or (0, 0) if no push moves it.</summary>
    [State]
    public Vector2 knockbackPos;

    /// <summary>Whether a critical hit is throwing the unit back.</summary>
    [State]
    public bool isCriticalBack;

    /// <summary>Whether the unit is in the air.</summary>
    [State]
    public bool isJump;

    /// <summary>The mark at the screen's edge while the unit is out of view.</summary>
    [State]
    public Node? naviObject;

    /// <summary>The scale of a boss, which its arrows have too.</summary>
    [State]
    public float bossScale;

    /// <summary>Whether the unit has greeted the player, or is one that doesn't.</summary>
    [State]
    public bool isEnemyBubbleIn;

    /// <summary>The time at which a skill hit with a <see cref="Tov_DamageInfo.skillTimer"/> last counted, or 0 before the first.</summary>
    [State]
    public float getSkillDamageTimer;

    [State]
    public Tov_SideLayer sideLayer = Tov_SideLayer.Neutral;

    // The rest is reserved: nothing uses it.

    [State]
    public int exp;

    [State]
    public int[] renderOrders = [];

    [State]
    public float plusNaviY;
}
