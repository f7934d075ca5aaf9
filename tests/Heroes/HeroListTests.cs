using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Heroes;

public sealed class HeroListTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1, ContentFolder = Playing.Content });

    public HeroListTests()
    {
        new Tov_Language().SetLanguage("English");
        new CampaignSample().FillPlayer();
    }

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_filter_shows_one_element_and_stops_the_list_that_still_grows()
    {
        const int Darkness = 4;
        Tov_SlotInventory list = List();
        var chosen = new List<int>();
        list.eventAction = cell => chosen.Add(cell.Hero.invenKey);
        list.SetInven();
        Assert.Single(chosen);
        stage.RunFrame();
        list.attributeButton.Press(Darkness);
        stage.RunSeconds(1);
        Assert.All(list.slotInfos, static cell => Assert.Equal(Darkness, Tov_Data.Instance.GetHeroParam(cell.Hero.heroId)!.nation));
        Assert.Equal(list.slotInfos.Select(static entry => entry.Hero.invenKey), list.Node.GetAllBelow<Tov_HeroIcon_F>().Select(static icon => icon.invenId));

        list.OnSortAttribute(-1);
        stage.RunSeconds(1);
        Assert.Equal(Player.heroInven.Count, list.slotInfos.Count);
    }

    [Fact]
    public void Each_mode_lists_who_may_join_it()
    {
        Player.heroInven.GetItem(105)!.isExplore = true;
        Player.heroInven.GetItem(110)!.isEquiped_pvp = true;
        int all = Player.heroInven.Count;

        // Only the hero who is away is missing.
        Assert.Equal(all - 1, Count(Tov_SceneGameType.Week));

        // Seven heroes stand in the campaign's squads and one in the arena's. Hero 100 is one of them, but belongs to this expedition.
        Assert.Equal(all - 8 + 1, Count(Tov_SceneGameType.Explore, explorer: 100));

        // The limit battle takes no hero of rank S.
        const int RankS = 4;
        Player.pvpMode = Tov_PvpManager.LimitBattle;
        int strong = Player.heroInven.GetItems().Count(static hero => hero.worth == RankS);
        Assert.Equal(all - 1 - strong, Count(Tov_SceneGameType.PVP));

        int Count(Tov_SceneGameType mode, int explorer = 0)
        {
            Tov_SlotInventory list = List();
            list.gameType = mode;

            // Of the expedition's three places the last two are empty, for which there are two numbers.
            list.expInvenKey = [explorer, 0, -1];
            list.SetInven();
            stage.RunSeconds(1);
            return list.slotInfos.Count;
        }
    }

    [Fact]
    public void An_icon_loses_its_marks_without_a_hero_and_gets_them_back_with_the_next()
    {
        Errors.Expect("Out of Range heroData grade");
        Tov_HeroIcon_F icon = Tov_AssetLoader.Instance.InstantiateFromFile("heroicon", "HeroIcon")!.Get<Tov_HeroIcon_F>()!;

        // The sign for the first step of overpower ends with 00, since without any there is no sign. Levels count from 0, and players read them from 1.
        icon.SetIcon(2017, grade: 2, level: 39, overPower: 2, worth: 4, attribute: 1);
        Assert.Equal(("40", "UI_Star02", "UI_OP_s01", "UI_Rare_box04", "UI_Element01"),
            (icon.levelNum.Value, icon.grade.Sprite!.Name, icon.overPower.Sprite!.Name, icon.worth.Sprite!.Name, icon.attribute!.Sprite!.Name));
        icon.SetIcon(null, updateNewMark: true);
        Assert.Equal("2017", icon.heroIcon.Sprite!.Name);
        Assert.False(icon.levelNum.Node.ActiveSelf);
        Assert.False(icon.overPower.Node.ActiveSelf);

        var told = new List<string>();
        stage.Logged += (_, line, _) => told.Add(line);

        // There is no sign for so many stars, so the icon keeps the one that it has. This hero is new.
        Tov_InvenHeroData hero = Player.heroInven.GetItem(106)!;
        hero.grade = 5;
        icon.SetIcon(hero, updateNewMark: true);
        Assert.Equal((106, "UI_Star02"), (icon.invenId, icon.grade.Sprite!.Name));
        Assert.True(icon.levelNum.Node.ActiveSelf);
        Assert.True(icon.newIcon.ActiveSelf);
        Assert.Equal(["Out of Range heroData grade : 5"], told);

        // Without an update the mark stays for a hero who isn't new.
        icon.SetIcon(Player.heroInven.GetItem(100), updateNewMark: false);
        Assert.True(icon.newIcon.ActiveSelf);
    }

    private Tov_SlotInventory List() => Tov_AssetLoader.Instance.InstantiateFromFile("interface", "hero-list")!.Get<Tov_SlotInventory>()!;
}
