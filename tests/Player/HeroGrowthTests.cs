using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Lobby;
using Xunit;

namespace Tests.Player;

public sealed class HeroGrowthTests
{
    /// <summary>In this rarity a level costs 20, 60, 200, 700, 1,200 and 1,800 in the bands that end at levels 10, 30, 60, 100, 150 and 160.</summary>
    private const int Rarity = 2;

    /// <summary>The id of a hero.</summary>
    private const int Cinder = 1001;

    /// <summary>
    /// By these costs the bands end at 180, 1,380, 7,380, 35,380 and 95,380 points of experience. Each grade opens a band, and after grade 4 an overpower
    /// step does.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 20, 2, 20, Label = "the first level")]
    [InlineData(0, 0, 150, 1000, 10, 0, Label = "more than the first grade can take")]
    [InlineData(1, 0, 180, 0, 10, 60, Label = "just promoted")]
    [InlineData(1, 0, 180, 200, 13, 40, Label = "three levels and 20 points")]
    [InlineData(2, 0, 1370, 211, 31, 199, Label = "10 points of one band, and 201 of the next")]
    [InlineData(4, 0, 95000, 5000, 150, 0, Label = "more than the last grade can take")]
    [InlineData(4, 1, 95000, 5000, 152, 780, Label = "the same, after an overpower step")]
    public void Levels_cost_what_their_band_asks_and_end_at_the_cap(int grade, int overpower, int exp, int gain, int shownLevel, int missing)
    {
        // The costs are read from the tables of the running stage.
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content });
        HeroGrowth grown = new HeroGrowth(Rarity, grade, overpower, exp).Gain(gain);
        Assert.Equal((shownLevel, missing), (grown.Level + 1, grown.ExpToNextLevel));
        Assert.Equal(grown.Level, HeroGrowth.AtLevel(Rarity, grown.Level).Level);
    }

    [Fact]
    public async Task The_result_screen_leaves_heroes_and_squads_as_the_server_has_them()
    {
        // One hero is in the last band, where a level costs more than the gain. The others have gained a few levels.
        const int Gain = 900;
        await using GameRun game = GameRun.Grown(days: 20, static call => call.GiveHero(Cinder, level: 153));
        Tov_InvenHeroData[] heroes = Tov_UserInfo.Instance.heroInven.GetItems();

        // The server has paid, and the client doesn't know it yet.
        game.Change(static call => call.Get<HeroBook>().list.ForEach(copy => copy.GainExp(Gain, call)));
        Assert.Contains(game.Differences(), static line => line.StartsWith("squad 1:", StringComparison.Ordinal));

        Tov_ResultHeroUI row = MakeRow();
        foreach (Tov_InvenHeroData[] squad in heroes.Chunk(SquadRules.Size))
        {
            row.SetHero(squad, Gain);
        }

        game.AssertMatchesServer();
    }

    [Fact]
    public void The_gauge_of_the_result_screen_stops_where_the_heros_grade_ends()
    {
        // The hero needs 30 more points for level 10, which ends the first grade.
        const int Gain = 900;
        using var lobby = new LobbyStage();
        Tov_ResultHeroPanel panel = MakeRow().heroPanels[0];
        var young = Tov_InvenHeroData.From(new() { general_key = Cinder, user_general_rare = Rarity, user_general_lv = 8, user_general_lv_exp = 150 });
        panel.Node.SetActive(true);
        panel.SetHero(young!, Gain);
        panel.FillGauge();
        lobby.Stage.RunSeconds(2);
        Assert.Equal(("Lv.10", 1f), (panel.level.Value, panel.getExpGauge.Fill));
        Assert.True(panel.heroData!.isGradeUp);
    }

    /// <summary>The heroes' part of the result screen.</summary>
    private static Tov_ResultHeroUI MakeRow() => Tov_AssetLoader.Instance.InstantiateFromFile("interface", "ResultHeroUI")!.Get<Tov_ResultHeroUI>()!;
}
