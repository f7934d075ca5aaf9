using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a hero card can look like: with each mark, grade and overpower step, chosen, used, and empty.</summary>
public sealed class HeroIconsPage : Component
{
    public Node list;

    /// <summary>The template of a card.</summary>
    public Node place;

    protected override void OnStarted()
    {
        new CampaignSample().FillPlayer();
        Tov_InvenHeroData[] heroes = Tov_UserInfo.Instance.heroInven.RarestFirst();

        // The first card shows where a hero may stand, and the fourth one is locked.
        heroes[0].isEquiped_pvp = heroes[0].isEquiped_top = heroes[0].isExplore = true;
        heroes[3].isLock = true;
        foreach ((int i, Tov_InvenHeroData hero) in heroes.Index())
        {
            // From the twelfth card on, each hero is overpowered once more than the one before. The grades repeat.
            hero.overpower = Math.Clamp(i - 10, 0, 5);
            hero.grade = i % 5;
            Tov_HeroInvenItem cell = Stage.Copy(place, list).Get<Tov_HeroInvenItem>()!;
            cell.Init(static (touched, _) => touched.Select(true));
            cell.SetHero(hero.invenKey);

            // Each of these states shows on a card of its own.
            cell.OverpowerView(i == 1);
            cell.Select(i == 4);
            cell.Used = i == 5;
        }

        // The last card has no hero.
        Stage.Copy(place, list).Get<Tov_HeroInvenItem>()!.Init(static (_, _) => { });
    }
}
