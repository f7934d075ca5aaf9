using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Reaches those who stand in a window before the hero, a window for each of its blows.</summary>
public sealed class Tov_ActiveSkill_Single : Tov_ActiveSkill
{
    /// <summary>A target must stand so far within the first blow's reach, since it may still take a step.</summary>
    private const float Margin = 0.2f;

    public int strikeCount;

    /// <summary>What each strike brings.</summary>
    public List<SkillEffectList> effectList = [];

    /// <summary>Where each strike's window begins, in world units along the hero's look; below 0 behind its back.</summary>
    public float[] rangeStart = [];

    /// <summary>How long each strike's window is, in world units.</summary>
    public float[] range = [];

    [State]
    public int strikeIndex;

    public override bool CheckCondition() => true;

    /// <summary>Somebody stands where the first blow falls, and stays there. During the wind-up nobody walks, but whoever was pushed slides on.</summary>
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

    /// <summary>Finds out who is struck, and strikes.</summary>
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

    /// <summary>Does something to those of the last strike.</summary>
    public override void EffectEvent(Tov_SkillEffectType type)
    {
        if (Effects.FirstOrDefault(effect => effect.effecttype == type) is not { } effect)
        {
            return;
        }

        // A hit may kill, and whoever dies may save others: the list must not change meanwhile.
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
