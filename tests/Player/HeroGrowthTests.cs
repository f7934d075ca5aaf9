using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Player;

public sealed class HeroGrowthTests
{
    /// <summary>In this rarity a level costs 20, 60, 200, 700, 1,200 and 1,800 in the bands that end at levels 10, 30, 60, 100, 150 and 160.</summary>
    private const int Rarity = 2;

    [Theory]
    [InlineData(0, 0, 0, 20, 2, 20)]
    [InlineData(0, 0, 150, 1000, 10, 0)]
    [InlineData(1, 0, 180, 0, 10, 60)]
    [InlineData(1, 0, 180, 200, 13, 40)]
    [InlineData(2, 0, 1370, 211, 31, 199)]
    [InlineData(4, 0, 95000, 5000, 150, 0)]
    [InlineData(4, 1, 95000, 5000, 152, 780)]
    public void Levels_cost_what_their_band_asks_and_end_at_the_cap(int grade, int overpower, int exp, int gain, int shownLevel, int missing)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content });
        HeroGrowth grown = new HeroGrowth(Rarity, grade, overpower, exp).Gain(gain);
        Assert.Equal((shownLevel, missing), (grown.Level + 1, grown.ExpToNextLevel));
        Assert.Equal(grown.Level, HeroGrowth.AtLevel(Rarity, grown.Level).Level);
    }

    [Fact]
    public async Task The_result_screen_leaves_heroes_and_squads_as_the_server_has_them()
    {
        await using GameRun game = GameRun.Grown(20, static call => call.GiveHero(1001, level: 153));
        Tov_InvenHeroData[] heroes = Tov_UserInfo.Instance.heroInven.GetItems();
        const int Gain = 900;
        game.Change(static call => call.Get<HeroBook>().list.ForEach(copy => copy.GainExp(Gain, call)));
        Assert.Contains(game.Differences(), static line => line.StartsWith("squad 1:", StringComparison.Ordinal));

        var row = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "ResultHeroUI")!.Get<Tov_ResultHeroUI>()!;
        foreach (Tov_InvenHeroData[] squad in heroes.Chunk(SquadRules.Size))
        {
            row.SetHero(squad, Gain);
        }

        game.AssertMatchesServer();

        Tov_ResultHeroPanel panel = row.heroPanels[0];
        var young = Tov_InvenHeroData.From(new() { general_key = 1001, user_general_rare = Rarity, user_general_lv = 8, user_general_lv_exp = 150 });
        panel.SetHero(young!, Gain);
        panel.FillGauge(Gain);
        game.Stage.RunSeconds(2);
        Assert.Equal(("Lv.10", 1f), (panel.level.Value, panel.getExpGauge.Fill));
        Assert.True(panel.heroData!.isGradeUp);
    }
}
