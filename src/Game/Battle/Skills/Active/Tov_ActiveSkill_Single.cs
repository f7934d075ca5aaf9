using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Reaches those who stand in a window before the hero, a window for each of its blows.</summary>
public sealed class Tov_ActiveSkill_Single : Tov_ActiveSkill
{
    public int strikeCount;

    /// <summary>What each strike brings.</summary>
    public List<SkillEffectList> effectList = [];

    /// <summary>Where each strike's window begins, in world units along the hero's look; below 0 behind its back.</summary>
    public float[] rangeStart = [];

    /// <summary>How far it goes from there.</summary>
    public float[] range = [];

    [State]
    public int strikeIndex;

    public override bool CheckCondition() => true;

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

        float look = Math.Sign(Node.Right.X);
        float from = Node.Position.X + (look * rangeStart[strikeIndex]);
        float to = from + (look * range[strikeIndex]);
        foreach (Tov_Soldier unit in Units.GetUnits(targetSide))
        {
            float x = unit.Node.Position.X;
            if (x > Math.Min(from, to) && x < Math.Max(from, to))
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

    [Record]
    public sealed class SkillEffectList
    {
        public Tov_SkillEffectType[] effectType = [];
    }
}
