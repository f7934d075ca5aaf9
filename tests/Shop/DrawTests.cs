using System.Globalization;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Shop.ShopPlay;

namespace Tests.Shop;

public sealed class DrawTests
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GotchaEffect Effect => Stagecraft.Stage.Current.Find<Tov_GotchaEffect>()!;

    [Fact]
    public async Task Five_draws_of_eleven_reach_the_double_chance_the_bonus_and_the_end_of_the_inventory()
    {
        const int Draws = 5, Heroes = Draws * 11, Gems = 9000;
        await using GameRun game = InShop(Tov_ShopType.Gotcha, static call => call.SetAmount(Tov_Property.Gem, Gems), days: 0);
        for (int draw = 1; draw <= Draws; draw++)
        {
            Assert.Equal(draw == Draws, NodeFinder.Find(game.Stage, "elevenHeroes/doubleChance") != null);
            Draw(game, "elevenHeroes");
        }

        game.Play("""
            expect heroGauge/points 55/50
            tap heroGauge/claim
            wait "Hero box S received!"
            tap ok
            gone heroGauge/mark
            tap elevenHeroes/buy
            wait "There isn't enough room in your inventory."
            """);
        Assert.Equal("5/50", NodeFinder.TextOf(NodeFinder.Find(game.Stage, "heroGauge/points")!));

        // The draws cost 1,500 gems each, and a hundred gems spent bring a stamp. The account had four heroes before.
        Assert.Equal((4 + Heroes, Draws * 15, Gems - (Draws * 1500)), (Player.heroInven.Count, Player.mileage, Player.cash));
        Assert.True(game.Read(static call => HasLetterWith(Tov_Property.HeroCoupon_4, call)));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Drawn_heroes_count_for_the_collection_and_for_missions()
    {
        const int Heroes = 11;
        await using GameRun game = InShop(Tov_ShopType.Gotcha, static call => call.SetAmount(Tov_Property.Gem, 1500), days: 0);
        Draw(game, "elevenHeroes");

        // The collection has a reward for each different hero. The mark in the town counts the new ones as soon as the collection is loaded.
        int different = Player.heroInven.GetItems().DistinctBy(static hero => hero.heroId).Count();
        Assert.True(game.Stage.RunUntil(() => HeroRedMarks.WaitingRewards == different));

        // The daily mission "Draw a hero" is ready, and the continuing one "Heroes drawn" has counted every hero.
        const int DrawHero = 7, HeroesDrawn = 6;
        Assert.True(Player.missionManager.GetMissionData(MissionSheet.Daily, DrawHero - 1)!.rewardEnable);
        Assert.Equal(Heroes, game.Read(static call => call.Get<MissionBook>().Progress(MissionBook.ContinuingList, HeroesDrawn, call)));
    }

    [Fact]
    public async Task A_single_draw_does_not_use_up_the_double_chance()
    {
        // The fifth draw of eleven heroes has a double chance, and four are done.
        await using GameRun game = InShop(Tov_ShopType.Gotcha, static call =>
        {
            call.SetAmount(Tov_Property.Gem, 150);
            call.Get<Draws>().heroes.count = 4;
        });
        Draw(game, "oneHero");
        game.Play("wait elevenHeroes/doubleChance");
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Who_draws_again_needs_the_gems_again()
    {
        // Eleven pieces cost 1,200 gems. They fill their gauge up to 106, of which a claim takes 50.
        await using GameRun game = InShop(Tov_ShopType.Gotcha, static call =>
        {
            call.SetAmount(Tov_Property.Gem, 1200);
            call.Get<Draws>().equipment.gauge = 95;
        });
        game.Play("""
            tap elevenPieces/buy
            tap ok
            wait drawAgain
            expect drawnPieces/info "4 more ×11 draws, the last with"
            tap drawAgain
            wait "Not enough gems"
            tap cancel
            tap pieceGauge/claim
            tap ok
            expect pieceGauge/points 56/50
            wait pieceGauge/mark
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Every_outcome_of_a_lucky_letter_is_shown_and_arrives()
    {
        await using GameRun game = InShop(Tov_ShopType.Gotcha, static call => call.SetAmount(Tov_Property.Heart, 30_000));
        HashSet<int> unseen = [.. Tov_Data.Instance.GetDrawChances(DrawChance.Letters).Select(static row => row.itemId)];
        Tov_ShopPanel_Gatcha tab = game.Stage.Find<Tov_ShopPanel_Gatcha>()!;
        Draw(game, "luckyLetter");
        while (unseen.Count > 0)
        {
            tab.RequestGotcha();
            game.Play("wait GachaFx");
            int item = Effect.itemIds.Single();
            if (unseen.Remove(item))
            {
                game.Play($"""
                    tap skipDraw
                    expect giftName "{ItemIcon.Name(item)} +"
                    """);
                game.AssertMatchesServer();

                // Only boxes come by letter.
                Assert.Equal(Boxes.IsBox((Tov_Property)item), game.Read(call => HasLetterWith((Tov_Property)item, call)));
            }

            Effect.Close();
        }

        // A letter costs 50 hearts.
        Player.heart = 49;
        game.Play("""
            tap luckyLetter/buy
            wait "Not enough hearts."
            """);
    }

    [Fact]
    public async Task Special_heroes_stay_hidden_until_they_enter_one_after_the_other()
    {
        // Two heroes of the highest ranks with an ordinary one between them, who is the only one to show at once.
        const int Highest = 5, Ordinary = 0, SecondHighest = 4;
        await using GameRun game = GameRun.Grown();
        Tov_InvenHeroData[] drawn = [Drawn(Highest), Drawn(Ordinary), Drawn(SecondHighest)];
        string[] names = [.. drawn.Select(static hero => HeroPortrait.Name(hero.heroId))];
        Tov_GotchaEffect effect = Tov_GotchaEffect.Make(Tov_MainUI.Instance.sidePanels);
        int allOpen = 0, closed = 0;
        effect.allOpenAction = () => allOpen++;
        effect.closed = () => closed++;
        effect.ShowHeroes(drawn);
        game.Play($"""
            wait "{names[1]}"
            wait GachaSpecial
            gone "{names[0]}" 0
            wait playbill
            expect playbill "{names[0]}"
            gone "{names[2]}" 0
            tap goOn
            gone playbill 0
            tap goOn
            expect playbill "{names[2]}"
            tap goOn
            gone GachaSpecial
            wait "{names[0]}"
            wait "{names[2]}"
            tap closeDraw
            """);
        Assert.Equal((1, 1), (allOpen, closed));
        Assert.False(effect.IsShown);

        static Tov_InvenHeroData Drawn(int rank)
        {
            Tov_BookInfo book = Player.heroCollection.collections.First(book => book.worth == rank);
            return new() { heroId = book.bookId, heroName = book.name, worth = rank, isSpecial = rank > Ordinary };
        }
    }

    [Fact]
    public async Task A_hundred_thousand_draws_agree_with_the_odds_on_the_screen()
    {
        const int Results = 100_000;
        await using GameRun game = InShop(Tov_ShopType.Gotcha);
        game.Play("""
            tap odds
            tap piecePage
            wait letterOdds
            """);
        CellList[] lists = game.Stage.Find<Tov_Popup_GotchaGuide>()!.odds;
        foreach (int kind in new[] { DrawChance.Heroes, DrawChance.Equipment })
        {
            Compare(DrawRanks(kind, new DrawState()), lists[kind], static line => line.chance);

            // After four draws, the fifth has the double chance.
            var afterFour = new DrawState { count = DrawRules.DoubledEvery - 1 };
            Compare(DrawRanks(kind, afterFour), lists[kind], static line => line.doubled!);
        }

        DrawChance.Param[] letters = game.Read(static call => Enumerable.Range(0, Results).Select(_ => ShopDraw.PickLetter(call)).ToArray());
        string[] gifts = [.. letters.Select(static letter => $"{ItemIcon.Name(letter.itemId)} {Format.Count(letter.count)}")];
        Compare(gifts, lists[DrawChance.Letters], static line => line.chance);

        string[] DrawRanks(int kind, DrawState row)
        {
            int[] ranks = game.Read(call => ShopDraw.Draw(row, kind, Results, call));
            return [.. ranks.Select(RankTexts.Name)];
        }
    }

    /// <summary>Checks that the outcomes of many draws are those of a list of odds, each about as often as the list says.</summary>
    /// <param name="percentage">The text of a line that says how likely its outcome is, such as "12.5%".</param>
    private static void Compare(string[] drawn, CellList list, Func<OddsLine, Text> percentage)
    {
        OddsLine[] lines = [.. list.Cells<OddsLine>()];
        Assert.Equal(drawn.Distinct().Order(), lines.Select(static line => line.outcome.Value).Order());
        foreach (OddsLine line in lines)
        {
            double chance = double.Parse(percentage(line).Value.TrimEnd('%'), CultureInfo.InvariantCulture) / 100;
            double expected = drawn.Length * chance;

            // Fair draws are farther off than four standard deviations only once in 16,000 times.
            double leeway = 4 * Math.Sqrt(drawn.Length * chance * (1 - chance));
            Assert.InRange(drawn.Count(outcome => outcome == line.outcome.Value), expected - leeway, expected + leeway);
        }
    }

    /// <summary>Whether the player has a letter with such an item.</summary>
    private static bool HasLetterWith(Tov_Property item, Call call) => call.Get<Mailbox>().letters.Exists(letter => letter.gifts[0].Item == item);

    /// <summary>Buys a draw and watches it to its end.</summary>
    private static void Draw(GameRun game, string card)
    {
        game.Play($"""
            tap {card}/buy
            tap ok
            wait GachaFx
            """);
        WatchDraw(game);
    }
}
