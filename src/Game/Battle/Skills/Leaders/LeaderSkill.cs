using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Gives the leader's whole side, or those heroes of it that it is for, a better number for the battle.</summary>
public abstract class LeaderSkill(Tov_Condition buff, Tov_BuffTarget heroes, bool logs = true) : Tov_Skill
{
    public override void Init()
    {
        base.Init();
        targetSide = Tov_SideLayer.Player;
    }

    public override IEnumerator<Wait> SkillEffect()
    {
        if (logs)
        {
            Log.Info($"Leader Skill {id}");
        }

        // "The player" is always the leader's own side.
        Units.AddBuff(
            new Tov_BuffInfo { buffId = id, buffCondition = buff, buffTarget = heroes, buffValue = Value },
            soldier.sideLayer == Tov_SideLayer.Player ? Tov_SideLayer.Player : Tov_SideLayer.Enemy);
        yield return Wait.Frame;
    }
}

/// <summary>A leader skill that has a name and no effect.</summary>
public abstract class NamedLeaderSkill : Tov_Skill
{
    public override IEnumerator<Wait> SkillEffect()
    {
        Log.Info($"Leader Skill {id}");
        yield return Wait.Frame;
    }
}
