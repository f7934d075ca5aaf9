using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A unit of the battle: soldiers as they are, heroes and specials by what they change.</summary>
public partial class Tov_Soldier : Component
{
    // Filled by the template

    /// <summary>The side's tag that a special looks for; empty for the other side.</summary>
    public string targetTag = "";

    public bool isSpecial;
    public Tov_SpriteOverlap? overlap;

    /// <summary>Moves the model.</summary>
    public Animator anim;

    /// <summary>Empty for the one that fits the kind of unit.</summary>
    public string hitEffectName = "";

    // State of play

    /// <summary>A unit's object or a ware's.</summary>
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

    /// <summary>By kind, then by index.</summary>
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

    private UnitModel? model;
    private Node? knownTarget;
    private Tov_Soldier? knownTargetUnit;

    public Tov_Fsm FSM
    {
        get => sfsm;
        set => sfsm = value;
    }

    /// <summary>The part of the model that leans and spins.</summary>
    public Node? Body => Model.Body;

    public Tov_UnitUIManager? UnitUIManager { get; private set; }

    public Tov_SideLayer SideLayer => sideLayer;

    public int NextExp => 100;

    /// <summary>What belongs to the present model; a skill may change it.</summary>
    internal UnitModel Model => model is { } known && known.Animator == anim ? known : model = new UnitModel(this);

    /// <summary>The target, when it is a unit.</summary>
    internal Tov_Soldier? TargetUnit
    {
        get
        {
            if (knownTarget != targetObject)
            {
                knownTarget = targetObject;
                knownTargetUnit = targetObject?.Get<Tov_Soldier>();
            }

            return knownTargetUnit.Exists() ? knownTargetUnit : null;
        }
    }

    /// <summary>There is something left to fight.</summary>
    internal bool TargetLives => TargetUnit is { } target
        ? !target.isDead && target.status.health > 0
        : targetObject.Exists() && targetObject.Get<Tov_Ware>() is { isDead: false };

    internal bool CanBeFought => Node.IsActive && !isDead && status.health > 0;

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Sets the unit up. Whoever places it calls this once, then writes its numbers.</summary>
    public virtual void SetSoldier()
    {
        Init();
        if (hitEffectName.Length == 0)
        {
            hitEffectName = unit.unitType == Tov_UnitType.HERO ? "fx_hit_hero" : "fx_hit";
        }

        hitEffect = Tov_AssetLoader.Instance.GetObjectFromFile("effect", hitEffectName);
        if (hitEffect != null)
        {
            kObjectPool.Instance.CreatePooledObject(poolName, 50, hitEffect);
        }

        originalStatus = unit.status.Clone();
    }

    public virtual void Init()
    {
        hpUI = UnitUIManager?.Setup();
        if (hpUI == null)
        {
            Log.Error("hpUi null");
            return;
        }

        hpUI.Init(unit.unitType, Node.Layer, isBoss);
        sideLayer = (Tov_SideLayer)Node.Layer;
        if (sideLayer == Tov_SideLayer.Enemy)
        {
            UnitUIManager!.HideSelectCircle();
            Node.Rotation = new Vector3(0, 180, 0);
        }

        sfsm.Init();
        hpUI.HideHpGauge();
        poolName = "HitEffect";
    }

    /// <summary>Shows the numbers that the unit was given.</summary>
    public void SetHPUI()
    {
        hpUI?.SetHeroGrade(grade);
        hpUI?.SetLevel(level + 1);
        hpUI?.SetHp(1);
    }

    /// <summary>The unit's turn in each frame.</summary>
    public virtual void Run()
    {
        if (!Node.IsActive || isDead || isEscapeRun || conditionManager.IsStiff())
        {
            return;
        }

        timer += Stage.Clock.Delta;
        if (!isEnemyBubbleIn && !inAttack && targetObject.Exists())
        {
            CheckEnemyHeroInBubble();
        }

        Model.Sorting?.Sort();
        hpUI?.Sorting?.Sort();
        CheckBuffTime();
        NaviArrow();
    }

    /// <summary>Before the set-up: whom the unit fights for, and whom it fights.</summary>
    public void JoinSide(Tov_SideLayer side)
    {
        Node.Layer = (int)side;
        Node.Tag = side.ToString();
        if (side != Tov_SideLayer.Neutral)
        {
            Node.Children[0].Tag = $"{side}Body";
            targetLayer = side == Tov_SideLayer.Player ? "EnemyBody" : "PlayerBody";
        }
    }

    /// <summary>After the set-up: marches and blows don't take the unit to the field's ends.</summary>
    public void KeepInBand(bool on)
    {
        (sfsm.GetState("Hit") as Tov_StateHit)?.isBounds = on;
        (sfsm.GetState("move") as Tov_StateMove)?.isBounds = on;
    }

    public float MaxHp() => originalStatus.health;

    public void SetFsmState(string state) => sfsm.SetCurState(state);

    /// <summary>Changes the pace for a while.</summary>
    public void SetSpeedChange(float timer, float value) => StartRoutine(SpeedChange(timer, value));

    /// <summary>A push varies by a fifth, at most by 2.</summary>
    public float GetRandomValue(float value)
    {
        float most = Math.Min(value / 5, 2);
        return value + Chance.Between(-most, most);
    }

    /// <summary>Where the target's body begins, seen from a place.</summary>
    internal Vector2 TargetContact(Vector2 from)
    {
        Vector2 target = targetObject!.Position;
        if (TargetUnit?.Model.Collider is not { } body)
        {
            return target;
        }

        Box box = body.Bounds;
        return new Vector2(Edge(from.X, target.X, box.Min.X, box.Max.X), Edge(from.Y, target.Y, box.Min.Y, box.Max.Y));

        static float Edge(float from, float target, float least, float most) => from < target ? Math.Max(from, least) : Math.Min(from, most);
    }

    protected override void OnCreated()
    {
        unit = Get<Tov_Unit>() ?? Missing<Tov_Unit>();
        status = unit.status.Clone();
        sfsm = Get<Tov_Fsm>() ?? Missing<Tov_Fsm>();
        anim ??= Missing<Animator>();
        UnitUIManager = Get<Tov_UnitUIManager>();
        conditionManager = new Tov_ConditionManager(this);
    }

    /// <summary>A template with a hole in it still gives a unit.</summary>
    private T Missing<T>()
        where T : Component, new()
    {
        Log.Error($"{Node.Path} has no {typeof(T).Name}");
        return Node.Add<T>();
    }

    private IEnumerator<Wait> SpeedChange(float delay, float value)
    {
        float before = status.speed;
        status.speed *= value;
        anim.Speed = value;
        yield return Wait.Seconds(delay);
        status.speed = before;
        anim.Speed = 1;
    }
}
