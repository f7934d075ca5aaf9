using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Changes a number of every unit of a side while it stands and plays. Each strike takes in those who came meanwhile;
/// when it runs after the army, or dies, all of it ends.
/// </summary>
public abstract class AuraSpecial : Tov_Special
{
    [State]
    public Tov_SideLayer targetSide;

    /// <summary>Tells this one's aura from those of others, so that they add up.</summary>
    [State]
    public int buffIndex;

    private bool isOn;

    protected abstract Tov_Condition Effect { get; }

    public override void Init()
    {
        base.Init();
        targetSide = Affects((Tov_SideLayer)Node.Layer);
        buffIndex = GetBuffIndex();
    }

    public override void SpecialEffect()
    {
        // The strike that was under way when it fell still comes.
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

    public bool Reaches(Tov_Soldier soldier) => soldier.CheckBuff(Effect, buffIndex);

    public override void FollowRun() => ReleaseBuff();

    public override void Dead()
    {
        ReleaseBuff();
        base.Dead();
    }

    protected abstract Tov_SideLayer Affects(Tov_SideLayer ownSide);

    /// <summary>Its attack without what flags add: they raise their bearers too, and mustn't grow by that.</summary>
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

/// <summary>Its drum unsettles the other side.</summary>
public sealed class Tov_Special_Drumer : AuraSpecial
{
    protected override Tov_Condition Effect => Tov_Condition.DefDown;

    protected override Tov_SideLayer Affects(Tov_SideLayer ownSide) =>
        ownSide == Tov_SideLayer.Player ? Tov_SideLayer.Enemy : Tov_SideLayer.Player;
}

/// <summary>Its flag gives its own side courage.</summary>
public sealed class Tov_Special_Flag : AuraSpecial
{
    protected override Tov_Condition Effect => Tov_Condition.AtkUp;

    protected override Tov_SideLayer Affects(Tov_SideLayer ownSide) => ownSide;
}
