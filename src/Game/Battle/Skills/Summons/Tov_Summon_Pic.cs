using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Runs across the field and takes everybody along whom it meets.</summary>
public sealed class Tov_Summon_Pic : Tov_Summon
{
    /// <summary>World units behind the field's end at which it is gone.</summary>
    private const float Beyond = 4;

    /// <summary>It has crossed the field.</summary>
    [State]
    public bool bEnd;

    /// <summary>World units a second.</summary>
    public float speed = 10;

    private readonly HashSet<Tov_Soldier> touching = [];

    public override void SummonIn()
    {
        base.SummonIn();
        Ready();
    }

    /// <summary>Begins to run. A skill that places the weapon on a point calls it a second time, and then it runs twice as fast.</summary>
    public override void Ready()
    {
        base.Ready();
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.targetSoldiers = [];
            effect.skillTimer = skillTimer;
        }

        Attack();
    }

    public override void Attack()
    {
        base.Attack();
        StartRoutine(Run());
    }

    protected override void OnTouchEnter(Collider other)
    {
        // Feet and body of a unit touch it, one after the other.
        if (UnitOf(other) is { } unit && touching.Add(unit))
        {
            Reach(unit);
        }
    }

    protected override void OnTouchExit(Collider other)
    {
        if (UnitOf(other) is { } unit)
        {
            touching.Remove(unit);
        }
    }

    private IEnumerator<Wait> Run()
    {
        bool toRight = targetLayer == Tov_SideLayer.Enemy;
        float end = toRight ? skillBounds.Max.X + Beyond : skillBounds.Min.X - Beyond;
        while (!bEnd)
        {
            Node.Position += new Vector2((toRight ? speed : -speed) * Stage.Clock.Delta, 0);
            bEnd = toRight ? Node.Position.X > end : Node.Position.X < end;
            yield return Wait.Frame;
        }

        Node.Destroy();
    }
}
