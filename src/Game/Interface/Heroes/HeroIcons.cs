namespace Hollin.TovRPG;

/// <summary>A row of hero icons, such as a squad.</summary>
public static class HeroIcons
{
    /// <summary>Shows each hero on the icon of its place. An icon without a hero hides.</summary>
    /// <param name="icons">The icons, one for each place of the row.</param>
    /// <param name="heroes">The heroes by place. There may be fewer than icons, and there may be gaps.</param>
    /// <param name="markNew">Whether new heroes get their mark. Without that the icons keep the marks that they have.</param>
    public static void Show(Tov_HeroIcon_F[] icons, IReadOnlyList<Tov_InvenHeroData?> heroes, bool markNew = false)
    {
        foreach ((int place, Tov_HeroIcon_F icon) in icons.Index())
        {
            Tov_InvenHeroData? hero = heroes.ElementAtOrDefault(place);
            icon.Node.SetActive(hero != null);
            icon.SetIcon(hero, markNew);
        }
    }
}
