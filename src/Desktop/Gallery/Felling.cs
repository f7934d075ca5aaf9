using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Ends a fight for a page that shows its result, whoever would have won.</summary>
internal static class Felling
{
    /// <summary>The seconds within which a fallen unit that comes back to life stands again.</summary>
    private const float ComeBackWithin = 3;

    /// <summary>Lets the player win.</summary>
    public static void Enemies() => Fell(Tov_SideLayer.Enemy);

    /// <summary>Lets the player win, but with two heroes fallen.</summary>
    public static void EnemiesAtACost()
    {
        Strike(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player).Where(static unit => unit is Tov_Soldier_Hero).Take(2));
        Enemies();
    }

    /// <summary>Lets the player lose.</summary>
    public static void Squad() => Fell(Tov_SideLayer.Player);

    private static void Fell(Tov_SideLayer side)
    {
        Strike(Tov_UnitManager.Instance.GetUnits(side));

        // Some heroes come back once.
        Tov_SceneController.Instance.After(ComeBackWithin, () => Strike(Tov_UnitManager.Instance.GetUnits(side)));
    }

    private static void Strike(IEnumerable<Tov_Soldier> units)
    {
        const float MoreThanAnybodyHas = 1e9f;
        foreach (Tov_Soldier unit in units.ToArray())
        {
            // Some heroes shield their friends when they fall.
            unit.conditionManager.RemoveCondition(Tov_Condition.Invincible);
            unit.GetDamage(MoreThanAnybodyHas);
        }
    }
}
