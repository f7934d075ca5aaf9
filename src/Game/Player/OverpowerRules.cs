namespace Hollin.TovRPG;

/// <summary>
/// Who can take an overpower step, and who can be used up for it. Each step makes a hero stronger in battle, and takes stones and a spare copy that has taken as
/// many steps.
/// </summary>
public static class OverpowerRules
{
    /// <summary>The number of overpower steps that a hero can take.</summary>
    public const int LastStep = 5;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Whether a copy can be used up for the hero's next step.</summary>
    public static bool IsMaterial(Tov_InvenHeroData copy, Tov_InvenHeroData hero) =>
        copy is { IsFree: true, overpower: < LastStep } && IsCopy(copy, hero);

    /// <summary>
    /// Whether a hero can take the next step at once: there are enough stones, and a copy to use up. One of a higher level doesn't count, since the player would
    /// rather keep it.
    /// </summary>
    public static bool IsReady(Tov_InvenHeroData hero) =>
        hero.overpower < LastStep
        && Tov_Data.Instance.GetOverPowerParam(hero.heroId, hero.overpower)?.cost <= Player.Amount(hero.Stone)
        && Array.Exists(Player.heroInven.GetItems(), copy => IsMaterial(copy, hero) && copy.level <= hero.level);

    /// <summary>Whether a hero is another copy of the same one and has taken as many overpower steps.</summary>
    public static bool IsCopy(Tov_InvenHeroData copy, Tov_InvenHeroData hero) =>
        (copy.heroId, copy.overpower) == (hero.heroId, hero.overpower) && copy.invenKey != hero.invenKey;
}
