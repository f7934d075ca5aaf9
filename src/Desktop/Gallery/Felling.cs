using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Ends a fight for a page that shows its result, whoever would have won.</summary>
internal static class Felling
{
    /// <summary>The seconds until a revived unit stands again.</summary>
    private const float ComeBackWithin = 3;

    public static void Enemies() => Fell(Tov_SideLayer.Enemy);

    public static void Squad() => Fell(Tov_SideLayer.Player);

    private static void Fell(Tov_SideLayer side)
    {
        Strike(side);

        // Some heroes come back once.
        Tov_SceneController.Instance.After(ComeBackWithin, () => Strike(side));
    }

    private static void Strike(Tov_SideLayer side)
    {
        // Some who fall shield their friends for a while.
        foreach (Tov_Soldier unit in Tov_UnitManager.Instance.GetUnits(side))
        {
            unit.conditionManager.RemoveCondition(Tov_Condition.Invincible);
            unit.GetDamage(1e9f);
        }
    }
}
