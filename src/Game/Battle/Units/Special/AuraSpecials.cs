using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A drummer or flag bearer, who changes a number of every unit on a side. Each beat reaches the units that have come since the last one. When the
/// special soldier runs after its army or dies, the change ends for all.
/// </summary>
public abstract class AuraSpecial : Tov_Special
{
    /// <summary>The side whose units it changes.</summary>
    [State]
    public Tov_SideLayer targetSide;

    /// <summary>The number of this special's buff. Each has its own, so that several specials add up.</summary>
    [State]
    public int buffIndex;

    /// <summary>Whether there are units that have the change.</summary>
    private bool isOn;

    /// <summary>The kind of buff, which says what number it changes.</summary>
    protected abstract Tov_Condition Effect { get; }

    public override void Init()
    {
        base.Init();
        targetSide = AffectedSide((Tov_SideLayer)Node.Layer);
        buffIndex = GetBuffIndex();
    }

    public override void SpecialEffect()
    {
        // A beat that had begun before the soldier's death still comes, and must do nothing.
        if (isDead)
        {
            return;
        }

        isOn = true;
        float strength = Strength();
        foreach (Tov_Soldier soldier in Tov_UnitManager.Instance.GetUnits(targetSide))
        {
            if (!Reaches(soldier))
            {
                soldier.AddBuff(new Tov_BuffInfo { buffCondition = Effect, buffValue = strength }, buffIndex);
            }
        }
    }

    /// <summary>Whether a unit has this special's buff.</summary>
    public bool Reaches(Tov_Soldier soldier) => soldier.CheckBuff(Effect, buffIndex);

    public override void FollowRun() => ReleaseBuff();

    public override void Dead()
    {
        ReleaseBuff();
        base.Dead();
    }

    /// <summary>The side whose units a soldier of some side changes.</summary>
    protected abstract Tov_SideLayer AffectedSide(Tov_SideLayer ownSide);

    /// <summary>
    /// The part by which the special soldier changes others. It is the soldier's attack, without what buffs add to that. Otherwise a flag would raise its own
    /// strength.
    /// </summary>
    private float Strength()
    {
        float raised = 0;
        if (buffInfo.TryGetValue(Tov_Condition.AtkUp, out Dictionary<int, Tov_BuffInfo>? buffs))
        {
            foreach (Tov_BuffInfo buff in buffs.Values)
            {
                raised += buff.removed ? 0 : buff.buffValue;
            }
        }

        return status.attack - (raised * originalStatus.attack);
    }

    private void ReleaseBuff()
    {
        if (!isOn)
        {
            return;
        }

        isOn = false;
        foreach (Tov_Soldier soldier in Tov_UnitManager.Instance.GetUnits(targetSide))
        {
            soldier.RemoveBuff(Effect, buffIndex);
        }
    }
}

/// <summary>A drummer, who lowers the other side's defence.</summary>
public sealed class Tov_Special_Drumer : AuraSpecial
{
    protected override Tov_Condition Effect => Tov_Condition.DefDown;

    protected override Tov_SideLayer AffectedSide(Tov_SideLayer ownSide) =>
        ownSide == Tov_SideLayer.Player ? Tov_SideLayer.Enemy : Tov_SideLayer.Player;
}

/// <summary>A flag bearer, who raises the attack of its own side.</summary>
public sealed class Tov_Special_Flag : AuraSpecial
{
    protected override Tov_Condition Effect => Tov_Condition.AtkUp;

    protected override Tov_SideLayer AffectedSide(Tov_SideLayer ownSide) => ownSide;
}
