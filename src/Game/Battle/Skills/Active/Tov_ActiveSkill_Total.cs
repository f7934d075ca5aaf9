namespace Hollin.TovRPG;

/// <summary>Reaches a whole side, as it stands when the skill begins.</summary>
public sealed class Tov_ActiveSkill_Total : Tov_ActiveSkill
{
    public override bool CheckCondition()
    {
        // A menu names the targets itself.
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
