using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The set-up of a unit, and what it does in each frame.
public partial class Tov_Soldier
{
    // The number of sparks that are made in advance: for a pool that many units share, and for that of a spark of one's own.
    private const int UsualSparks = 50;
    private const int OwnSparks = 12;

    /// <summary>The seconds for which <see cref="Knockback"/> slides the unit.</summary>
    private const float SlideTime = 0.5f;

    /// <summary>How fast that slide is: in a frame the unit covers the part of its remaining way that is this times the frame's seconds.</summary>
    private const float SlidePace = 4;

    private UnitModel? model;

    // The last target and its unit, so that the unit isn't searched for in every frame.
    private Node? knownTarget;
    private Tov_Soldier? knownTargetUnit;

    /// <summary>Nothing uses it at present.</summary>
    public Tov_Fsm FSM
    {
        get => sfsm;
        set => sfsm = value;
    }

    /// <summary>The part of the model that leans and spins.</summary>
    public Node? Body => Model.Body;

    /// <summary>What shows over the unit and on it.</summary>
    public Tov_UnitUIManager? UnitUIManager { get; private set; }

    /// <summary>Nothing uses it at present.</summary>
    public Tov_SideLayer SideLayer => sideLayer;

    /// <summary>Nothing uses it at present.</summary>
    public int NextExp => 100;

    /// <summary>The parts of the present model. A skill may change the model.</summary>
    internal UnitModel Model => model is { } known && known.Animator == anim ? known : model = new UnitModel(this);

    /// <summary>The target, if it is a unit.</summary>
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

    /// <summary>Whether the target can still be fought.</summary>
    internal bool TargetLives => TargetUnit is { } target
        ? !target.isDead && target.status.health > 0
        : targetObject.Exists() && targetObject.Get<Tov_Ware>() is { isDead: false };

    /// <summary>
    /// How far the unit's picture stands beside its true place; see <see cref="FigureSpacing"/>. Effects that show on the unit go there with it. The
    /// fight takes no notice of it.
    /// </summary>
    internal Vector2 PictureShift => new(UnitUIManager?.FigureShift ?? 0, 0);

    /// <summary>Whether a hit has thrown the unit into the air.</summary>
    internal bool IsThrown => isJump || isCriticalBack;

    /// <summary>Whether the unit is kept away from the field's ends; see <see cref="KeepInBand"/>.</summary>
    internal bool IsKeptInBand { get; private set; }

    /// <summary>Where the unit stands, or where the last push sends it.</summary>
    internal Vector2 PlaceAfterPush => knockbackPos == Vector2.Zero ? Node.Position : knockbackPos;

    /// <summary>Whether others may choose the unit as a target.</summary>
    internal bool CanBeFought => Node.IsActive && !isDead && status.health > 0;

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Whether the unit fights the player.</summary>
    private bool IsFoe => targetLayer == "PlayerBody";

    /// <summary>
    /// Sets the unit up. The code that places the unit calls it once. Buffs and the full health go by the template's numbers then, so whoever has better ones
    /// sets <see cref="originalStatus"/> afterwards.
    /// </summary>
    public virtual void SetSoldier()
    {
        Init();

        // Units with the usual spark share the pool that Init has named. A spark of one's own comes from a pool with the spark's name.
        bool hasOwnSpark = hitEffectName.Length > 0;
        if (hasOwnSpark)
        {
            poolName = hitEffectName;
        }
        else
        {
            hitEffectName = unit.unitType == Tov_UnitType.HERO ? "fx_hit_hero" : "fx_hit";
        }

        hitEffect = Tov_AssetLoader.Instance.GetObjectFromFile("effect", hitEffectName);
        if (hitEffect != null)
        {
            kObjectPool.Instance.CreatePooledObject(poolName, hasOwnSpark ? OwnSparks : UsualSparks, hitEffect);
        }

        originalStatus = unit.status.Clone();
    }

    /// <summary>Prepares the gauges and the state machine for the side to which the unit belongs. Without gauges the unit does nothing.</summary>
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
            // The enemy stands on the right and looks to the left.
            UnitUIManager!.ShowEnemyCircle();
            Node.Rotation = new Vector3(0, 180, 0);
        }

        sfsm.Init();
        hpUI.HideHpGauge();
        poolName = "HitEffect";
    }

    /// <summary>Gives the gauges the unit's grade and level, and shows full health.</summary>
    public void SetHPUI()
    {
        const float Full = 1;
        hpUI?.SetHeroGrade(grade);
        hpUI?.SetLevel(level + 1);
        hpUI?.SetHp(Full);
    }

    /// <summary>
    /// Brings the unit's time, its look and its buffs up to date in each frame, except while it can't act or flees. Its state machine decides what it
    /// does.
    /// </summary>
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

    /// <summary>Sets the side for which the unit fights. It must be called before <see cref="SetSoldier"/>.</summary>
    public void JoinSide(Tov_SideLayer side)
    {
        Node.Layer = (int)side;
        Node.Tag = side.ToString();
        if (side != Tov_SideLayer.Neutral)
        {
            // The first child is the model. Shots tell by its tag whom they hit.
            Node.Children[0].Tag = $"{side}Body";
            targetLayer = side == Tov_SideLayer.Player ? "EnemyBody" : "PlayerBody";
        }
    }

    /// <summary>
    /// Sets whether the unit is kept away from the field's ends. Then neither a march nor a blow nor a neighbour takes it there. It must be called
    /// after <see cref="SetSoldier"/>.
    /// </summary>
    public void KeepInBand(bool on)
    {
        IsKeptInBand = on;
        (sfsm.GetState("Hit") as Tov_StateHit)?.isBounds = on;
        (sfsm.GetState("move") as Tov_StateMove)?.isBounds = on;
    }

    /// <summary>The unit's full health.</summary>
    public float MaxHp() => originalStatus.health;

    public void SetFsmState(string state) => sfsm.SetCurState(state);

    /// <summary>Multiplies the unit's pace by a factor for some seconds.</summary>
    public void SetSpeedChange(float seconds, float factor) => StartRoutine(SpeedChange(seconds, factor));

    /// <summary>Varies the strength of a push by up to a fifth, but never by more than 2.</summary>
    public float GetRandomValue(float value)
    {
        float most = Math.Min(value / 5, 2);
        return value + Chance.Between(-most, most);
    }

    /// <summary>Slides the unit back while it goes on with what it does. Nothing calls it at present.</summary>
    public IEnumerator<Wait> Knockback(float knockBack)
    {
        Vector2 goal = Node.Position + ((getDamageInfo?.direction ?? default) * GetRandomValue(knockBack - status.regKnockBack));
        for (float passed = 0; passed < SlideTime; passed += Stage.Clock.Delta)
        {
            Node.Position = Vector2.Lerp(Node.Position, goal, Math.Min(1, Stage.Clock.Delta * SlidePace));
            yield return Wait.GameFrame;
        }
    }

    /// <summary>The point of the target's body that is nearest to a place.</summary>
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
        anim ??= Node.GetBelow<Animator>(inactiveToo: true) ?? Missing<Animator>();
        UnitUIManager = Get<Tov_UnitUIManager>();
        conditionManager = new Tov_ConditionManager(this);
    }

    /// <summary>Adds a component that the template lacks, so that the unit works all the same.</summary>
    private T Missing<T>()
        where T : Component, new()
    {
        Log.Error($"{Node.Path} has no {typeof(T).Name}");
        return Node.Add<T>();
    }

    private IEnumerator<Wait> SpeedChange(float seconds, float factor)
    {
        var pace = new Pace(Speed: factor, Agility: 1, Animation: factor);
        conditionManager.Pace.Begin(pace);
        yield return Wait.Seconds(seconds);
        conditionManager.Pace.End(pace);
    }
}
