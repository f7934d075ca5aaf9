using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Reaches the units in an area in front of the hero. Each blow has an area of its own.</summary>
public sealed class Tov_ActiveSkill_Single : Tov_ActiveSkill
{
    /// <summary>For <see cref="FindsTarget"/> a target must stand so far inside the first blow's area, since it may still take a step.</summary>
    private const float Margin = 0.2f;

    public int strikeCount;

    /// <summary>The effects of each strike.</summary>
    public List<SkillEffectList> effectList = [];

    /// <summary>The distance from the hero at which each strike's area begins, in world units. Below 0 it begins behind the hero.</summary>
    public float[] rangeStart = [];

    /// <summary>The length of each strike's area, in world units.</summary>
    public float[] range = [];

    [State]
    public int strikeIndex;

    public override bool CheckCondition() => true;

    /// <summary>Whether somebody stands in the area of the first blow and stays there. Nobody walks between this check and the blow, but whoever was pushed slides on.</summary>
    public override bool FindsTarget()
    {
        if (range.Length == 0 || rangeStart.Length == 0)
        {
            return true;
        }

        IReadOnlyList<Tov_Soldier> units = Units.Roster(targetSide).Units;
        for (int i = 0; i < units.Count; i++)
        {
            if (units[i].CanBeFought && IsInWindow(units[i].Node.Position.X, 0, Margin) && IsInWindow(units[i].PlaceAfterPush.X, 0, Margin))
            {
                return true;
            }
        }

        return false;
    }

    public override void SkillStrike(int index)
    {
        strikeIndex = index;
        CheckStrike();
        base.SkillStrike(index);
    }

    /// <summary>Finds the units in the strike's area, and strikes them.</summary>
    public void CheckStrike()
    {
        targetSoldier.Clear();
        if (strikeIndex >= rangeStart.Length || strikeIndex >= range.Length)
        {
            Log.Error($"Skill {id} has no strike {strikeIndex}");
            return;
        }

        foreach (Tov_Soldier unit in Units.GetUnits(targetSide))
        {
            if (IsInWindow(unit.Node.Position.X, strikeIndex, margin: 0))
            {
                targetSoldier.Add(unit);
            }
        }

        foreach (Tov_SkillEffectType type in strikeIndex < effectList.Count ? effectList[strikeIndex].effectType : [])
        {
            EffectEvent(type);
        }
    }

    /// <summary>Brings an effect to the units of the last strike.</summary>
    public override void EffectEvent(Tov_SkillEffectType type)
    {
        if (Effects.FirstOrDefault(effect => effect.effecttype == type) is not { } effect)
        {
            return;
        }

        // The list is copied, because a hit may kill a unit, and its death may change the list.
        foreach (Tov_Soldier target in targetSoldier.ToArray())
        {
            if (target.Exists())
            {
                effect.valueIndex = strikeIndex;
                StartRoutine(effect.EffectApply(target));
            }
        }
    }

    private bool IsInWindow(float place, int strike, float margin)
    {
        float ahead = (place - Node.Position.X) * Math.Sign(Node.Right.X);
        return ahead > rangeStart[strike] + margin && ahead < rangeStart[strike] + range[strike] - margin;
    }

    [Record]
    public sealed class SkillEffectList
    {
        public Tov_SkillEffectType[] effectType = [];
    }
}
