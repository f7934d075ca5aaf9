namespace Hollin.TovRPG;

/// <summary>A row of hero icons, such as a squad.</summary>
public static class HeroIcons
{
    /// <summary>Shows each hero on the icon of its place. An icon without a hero hides.</summary>
    /// <param name="icons">As many as the row has places.</param>
    /// <param name="heroes">May be fewer, and may have gaps.</param>
    /// <param name="markNew">Heroes who have just come bear a mark.</param>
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
