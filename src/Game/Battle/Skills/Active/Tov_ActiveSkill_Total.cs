namespace Hollin.TovRPG;

/// <summary>Reaches all units that a side has when the skill begins.</summary>
public sealed class Tov_ActiveSkill_Total : Tov_ActiveSkill
{
    /// <summary>Takes the units that the side has now as targets, even if there are none. The result means nothing, as for all active skills.</summary>
    public override bool CheckCondition()
    {
        // In a menu the targets are set from outside.
        if (IsPreview)
        {
            return true;
        }

        targetSoldier = [.. Units.GetUnits(targetSide)];
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.targetSoldiers = targetSoldier;
        }

        return true;
    }
}
