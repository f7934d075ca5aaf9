using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The set-up of a unit, in the order of its steps. Whoever places the unit calls the public ones.
public partial class Tov_Soldier
{
    // The number of sparks that are made in advance: of the usual one, which many units share, and of one that only a single kind of unit has.
    private const int UsualSparks = 50;
    private const int OwnSparks = 12;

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

    /// <summary>Sets the side for which the unit fights. It must be called before <see cref="SetSoldier"/>.</summary>
    public void JoinSide(Tov_SideLayer side)
    {
        Node.Layer = (int)side;
        Node.Tag = side.ToString();
        if (side != Tov_SideLayer.Neutral)
        {
            // The first child is the model.
            Node.Children[0].Tag = BodyTags.Of(side);
            targetLayer = side == Tov_SideLayer.Player ? BodyTags.Enemy : BodyTags.Player;
        }
    }

    /// <summary>
    /// Sets the unit up. It is called once. Buffs and the full health are measured by <see cref="originalStatus"/>, which gets the template's numbers here.
    /// Whoever gives the unit other numbers later must change that record too.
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

    /// <summary>Whether the unit is kept away from the field's ends; see <see cref="KeepFromFieldEnds"/>.</summary>
    internal bool IsKeptFromFieldEnds { get; private set; }

    /// <summary>
    /// Sets whether the unit is kept away from the field's ends. Then neither a march nor a blow nor a neighbour takes it there. It must be called
    /// after <see cref="SetSoldier"/>.
    /// </summary>
    public void KeepFromFieldEnds(bool on)
    {
        IsKeptFromFieldEnds = on;
        (sfsm.GetState("Hit") as Tov_StateHit)?.isBounds = on;
        (sfsm.GetState("move") as Tov_StateMove)?.isBounds = on;
    }

    /// <summary>Shows full health.</summary>
    public void SetHPUI() => hpUI?.SetHp(hp: 1);
}
