using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A weapon that runs across the field and hits every unit of the other side on its way. It is ready as soon as it is placed, and begins to run at once.
/// </summary>
public sealed class Tov_Summon_Pic : Tov_Summon
{
    /// <summary>The distance behind the field's end at which it disappears, in world units.</summary>
    private const float Beyond = 4;

    /// <summary>Whether the weapon has crossed the field.</summary>
    [State]
    public bool bEnd;

    /// <summary>The speed in world units a second.</summary>
    public float speed = 10;

    /// <summary>What the weapon touches now: the feet and the bodies of units, each with its unit.</summary>
    private readonly Dictionary<Collider, Tov_Soldier> touching = [];

    private bool RunsToRight => targetLayer == Tov_SideLayer.Enemy;

    public override void SummonIn()
    {
        base.SummonIn();
        Ready();
    }

    /// <summary>Begins to run. Skills that place their weapons on points call this once more, which changes nothing.</summary>
    public override void Ready()
    {
        if (bReady)
        {
            return;
        }

        base.Ready();
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            // The effects need no list of targets, since each unit that the weapon meets is handed to them when that happens.
            effect.targetSoldiers = [];
            effect.skillTimer = skillTimer;
        }

        if (Effects.Any(static effect => effect is Tov_ActiveSkill_Effect_Flying))
        {
            // Heroes don't cast at units that such a weapon is about to blow away.
            Tov_UnitManager.Instance.Waves.Add(this);
        }

        Attack();
    }

    public override void Attack()
    {
        base.Attack();
        StartRoutine(Run());
    }

    /// <summary>Whether the weapon will reach a unit of the other side within some seconds.</summary>
    internal bool Reaches(Tov_Soldier unit, float seconds)
    {
        float way = (unit.Node.Position.X - Node.Position.X) * (RunsToRight ? 1 : -1);
        return unit.sideLayer == targetLayer && way > 0 && way < speed * seconds;
    }

    protected override void OnDestroyed() => Tov_UnitManager.InstanceOrNone?.Waves.Remove(this);

    /// <summary>
    /// Hits a unit as soon as the weapon touches its feet or its body, and not again before it has left both. A unit that is thrown ahead is hit once more when
    /// the weapon catches up.
    /// </summary>
    protected override void OnTouchEnter(Collider other)
    {
        if (UnitOf(other) is not { } unit)
        {
            return;
        }

        bool isNew = !touching.ContainsValue(unit);
        touching[other] = unit;
        if (isNew)
        {
            Reach(unit);
        }
    }

    protected override void OnTouchExit(Collider other) => touching.Remove(other);

    private IEnumerator<Wait> Run()
    {
        float end = RunsToRight ? skillBounds.Max.X + Beyond : skillBounds.Min.X - Beyond;
        while (!bEnd)
        {
            Node.Position += new Vector2((RunsToRight ? speed : -speed) * Stage.Clock.Delta, 0);
            bEnd = RunsToRight ? Node.Position.X > end : Node.Position.X < end;
            yield return Wait.Frame;
        }

        Node.Destroy();
    }
}
