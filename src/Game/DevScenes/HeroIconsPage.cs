using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a hero card can look like.</summary>
public sealed class HeroIconsPage : Component
{
    public Node list;
    public Node place;

    protected override void OnStarted()
    {
        new CampaignSample().FillPlayer();
        Tov_InvenHeroData[] heroes = Tov_UserInfo.Instance.heroInven.GetItemsSort(InventoryOrder.ByRarity, ascend: true);
        heroes[0].isEquiped_pvp = heroes[0].isEquiped_top = heroes[0].isExplore = true;
        heroes[3].isLock = true;
        foreach ((int i, Tov_InvenHeroData hero) in heroes.Take(29).Index())
        {
            hero.overpower = Math.Clamp(i - 10, 0, 5);
            hero.grade = i % 5;
            Tov_HeroInvenItem cell = Stage.Copy(place, list).Get<Tov_HeroInvenItem>()!;
            cell.Init(static (touched, _) => touched.Select(true));
            cell.SetHero(hero.invenKey);
            cell.OverpowerView(i == 1);
            cell.Select(i == 4);
            cell.Used = i == 5;
        }

        Stage.Copy(place, list).Get<Tov_HeroInvenItem>()!.Init(static (_, _) => { });
    }
}
