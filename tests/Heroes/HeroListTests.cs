using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Heroes;

public sealed class HeroListTests : IDisposable
{
    /// <summary>The key of a hero in one of the campaign's squads.</summary>
    private const int InCampaignSquad = 100;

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
        const int Dark = (int)Tov_Element.DARK;
        Tov_SlotInventory list = List();
        var chosen = new List<int>();
        list.eventAction = cell => chosen.Add(cell.Hero.invenKey);
        list.SetInven();
        Assert.Single(chosen);
        stage.RunFrame();

        // The filter's first tab shows all elements, and the others one each.
        list.attributeButton.Press(1 + Dark);
        stage.RunSeconds(1);
        Assert.NotEmpty(list.slotInfos);
        Assert.All(list.slotInfos, static cell => Assert.Equal(Dark, Tov_Data.Instance.GetHeroParam(cell.Hero.heroId)!.Element));
        Assert.Equal(list.slotInfos.Select(static entry => entry.Hero.invenKey), list.Node.GetAllBelow<Tov_HeroIcon_F>().Select(static icon => icon.invenId));

        list.OnSortAttribute(-1);
        stage.RunSeconds(1);
        Assert.Equal(Player.heroInven.Count, list.slotInfos.Count);
    }

    [Fact]
    public void Each_mode_lists_who_may_join_it()
    {
        const int Explorer = 105, Duellist = 110;
        Player.heroInven.GetItem(Explorer)!.isExplore = true;
        Player.heroInven.GetItem(Duellist)!.isEquiped_pvp = true;
        int all = Player.heroInven.Count;

        // Only the explorer is missing.
        Assert.Equal(all - 1, Count(Tov_SceneGameType.Week));

        // Seven heroes stand in the campaign's squads and one in the arena's. One of them is listed all the same, since this expedition has her already.
        Assert.Equal(all - 8 + 1, Count(Tov_SceneGameType.Explore, member: InCampaignSquad));

        // The limit battle takes no hero of rank S.
        const int RankS = 4;
        Player.pvpMode = Tov_PvpManager.LimitBattle;
        int strong = Player.heroInven.GetItems().Count(static hero => hero.worth == RankS);
        Assert.Equal(all - 1 - strong, Count(Tov_SceneGameType.PVP));

        int Count(Tov_SceneGameType mode, int member = 0)
        {
            Tov_SlotInventory list = List();
            list.gameType = mode;

            // Of the expedition's three places the last two are empty, for which there are two numbers.
            list.expInvenKey = [member, 0, -1];
            list.SetInven();
            stage.RunSeconds(1);
            return list.slotInfos.Count;
        }
    }

    [Fact]
    public void An_icon_shows_a_heros_numbers_and_without_a_hero_only_the_portrait()
    {
        Tov_HeroIcon_F icon = Icon();

        // The sign for the first step of overpower ends with 00, since without any there is no sign. Levels count from 0, and players read them from 1.
        icon.SetIcon(2017, grade: 2, level: 39, overPower: 2, worth: 4, attribute: 1);
        Assert.Equal(("40", "UI_Star02", "UI_OP_s01", "UI_Rare_box04", "UI_Element01"),
            (icon.levelNum.Value, icon.grade.Sprite!.Name, icon.overPower.Sprite!.Name, icon.worth.Sprite!.Name, icon.attribute!.Sprite!.Name));
        icon.SetIcon(null);
        Assert.Equal("2017", icon.heroIcon.Sprite!.Name);
        Assert.False(icon.levelNum.Node.ActiveSelf);
        Assert.False(icon.overPower.Node.ActiveSelf);

        icon.SetIcon(Player.heroInven.GetItem(InCampaignSquad));
        Assert.Equal(InCampaignSquad, icon.invenId);
        Assert.True(icon.levelNum.Node.ActiveSelf);
    }

    [Fact]
    public void An_icon_keeps_its_stars_when_there_is_no_sign_for_so_many()
    {
        Errors.Expect("Out of Range heroData grade");
        Tov_HeroIcon_F icon = Icon();
        Tov_InvenHeroData hero = Player.heroInven.GetItem(InCampaignSquad)!;
        hero.grade = 2;
        icon.SetIcon(hero);
        var told = new List<string>();
        stage.Logged += (_, line, _) => told.Add(line);
        hero.grade = 5;
        icon.SetIcon(hero);
        Assert.Equal("UI_Star02", icon.grade.Sprite!.Name);
        Assert.Equal(["Out of Range heroData grade : 5"], told);
    }

    [Fact]
    public void The_mark_of_a_new_hero_stays_until_it_is_updated()
    {
        const int NewHero = 106;
        Tov_HeroIcon_F icon = Icon();
        icon.SetIcon(Player.heroInven.GetItem(NewHero), updateNewMark: true);
        Assert.True(icon.newIcon.ActiveSelf);
        icon.SetIcon(Player.heroInven.GetItem(InCampaignSquad), updateNewMark: false);
        Assert.True(icon.newIcon.ActiveSelf);
        icon.SetIcon(Player.heroInven.GetItem(InCampaignSquad), updateNewMark: true);
        Assert.False(icon.newIcon.ActiveSelf);
    }

    private static Tov_HeroIcon_F Icon() => Tov_AssetLoader.Instance.InstantiateFromFile("heroicon", "HeroIcon")!.Get<Tov_HeroIcon_F>()!;

    private static Tov_SlotInventory List() => Tov_AssetLoader.Instance.InstantiateFromFile("interface", "hero-list")!.Get<Tov_SlotInventory>()!;
}
