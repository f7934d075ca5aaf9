using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Heroes.HeroGame;

namespace Tests.Heroes;

public sealed class HeroPageTests
{
    /// <summary>The elixir for one level of a hero of rank C with one star, beyond the first cap.</summary>
    private const int StarLevelCost = 51;

    /// <summary>How many times as strong as at the first level a hero is who has just got the first star.</summary>
    private const float StarStrength = 2.1f;

    [Fact]
    public async Task Max_buys_the_whole_levels_that_the_player_can_afford()
    {
        // A new account has 100 elixir and 3,000 gold, which is enough for five levels. Each adds a tenth of a hero's first strength.
        const int Elixir = 100, Gold = 3000, Spent = 5 * LevelCost;
        await using GameRun game = Open();
        game.OpenPage(Cinder);
        game.Play($"""
            expect elixirCost {LevelCost}
            expect heroPower {CinderPower()}
            tap max
            expect elixirCost {Spent}
            tap nextHero
            tap previousHero
            expect nextLevel 6
            expect experience 0 / {Spent}
            tap levelUp
            expect heroLevel 6/10
            expect heroPower {CinderPower(1.5f)}
            """);

        // The page can't be closed for the second in which the effect of the new levels plays, but the next hero needn't wait for it.
        game.Play("""
            key back
            sleep 0.1
            wait HeroPage 0.1
            tap nextHero
            expect heroLevel 1/10
            tap previousHero
            expect heroLevel 6/10
            tap levelUp
            wait "Not enough elixir."
            """);

        Assert.Equal((Elixir - Spent, Gold - Spent), (User.Amount(Tov_Property.Upgrade_1), User.gold));
        const int RaiseHeroes = 2;
        Assert.True(User.missionManager.missionDatas[MissionSheet.Daily]!.Single(static mission => mission.id == RaiseHeroes).rewardEnable);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_leader_multiplies_what_is_a_percentage_itself()
    {
        await using GameRun game = Open();
        game.OpenPage(Cinder);
        game.Play("""
            tap skillsTab
            wait "Male heroes hit harder (+8%). Ember heroes land more critical hits (up to ×1.24)."
            """);
    }

    [Fact]
    public async Task A_sign_tells_men_from_women_who_look_alike()
    {
        const int Finnoch = 3005, Lisket = 4009;
        await using GameRun game = Open(static call => Array.ForEach([Finnoch, Lisket], hero => call.GiveHero(hero)));
        Assert.Equal(["mark/brothers", "mark/sisters"], new[] { Finnoch, Lisket }.Select(SignOf));

        string SignOf(int hero)
        {
            game.OpenPage(hero);
            string sign = game.Stage.Find<Tov_HeroMenuInfoUI>()!.genderIcon.Sprite!.Name;
            game.Play("key back\nwait heroList\ngone busy");
            return sign;
        }
    }

    [Fact]
    public async Task Each_quick_press_brings_a_level()
    {
        await using GameRun game = Open();
        game.OpenPage(Cinder);
        game.Play("""
            tap levelUp
            sleep 0.4
            tap levelUp
            sleep 0.4
            tap levelUp
            expect heroLevel 4/10
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_arrow_beside_the_only_listed_hero_leaves_the_effect_of_a_new_level_alone()
    {
        await using GameRun game = Open();
        Menu.inventory.sortTabs.Press((int)Tov_InvenHeroSort.Fire);
        Assert.Single(Menu.inventory.Heroes);
        game.OpenPage(Cinder);

        // The page can only be closed once the effect has ended.
        game.Play("""
            tap levelUp
            expect heroLevel 2/10
            tap nextHero
            sleep 1.5
            key back
            wait heroList
            """);
    }

    [Fact]
    public async Task The_power_runs_up_when_a_hero_grows_but_not_to_that_of_the_next_hero()
    {
        await using GameRun game = Open();
        game.OpenPage(Cinder);
        Text power = game.Stage.Find<Tov_HeroMenuInfoUI>()!.battlePoint;
        game.Play("sleep 1\ntap nextHero\nsleep 0.1");
        Assert.Null(power.Meanwhile);
        game.Play("sleep 1\ntap levelUp\nexpect heroLevel 2/10\nsleep 0.1");
        Assert.NotNull(power.Meanwhile);
    }

    /// <summary>Only at the cap may a press spend the last point: see <see cref="Tov_HeroUpgradeUI.MostToSpend"/>.</summary>
    [Theory]
    [InlineData(0, 0, LevelCost - 1, LevelCost, Label = "one level, even if the player can't pay it")]
    [InlineData(0, 0, 2 * LevelCost, LevelCost, Label = "no second level for which exactly enough is left")]
    [InlineData(0, 0, (2 * LevelCost) + 1, 2 * LevelCost, Label = "two levels")]
    [InlineData(0, 7, (2 * LevelCost) - 6, (2 * LevelCost) - 7, Label = "the rest of a level, and the next one")]
    [InlineData(0, 0, CostToCap, CostToCap, Label = "all up to the cap, with the exact amount")]
    [InlineData(0, 0, 9999, CostToCap, Label = "nothing above the cap")]
    [InlineData(1, 8 * LevelCost, LevelCost + StarLevelCost + 1, LevelCost + StarLevelCost, Label = "a second level that lies in the next band")]
    public void Max_spends_on_whole_levels(int grade, int exp, int budget, int spend)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content });
        Assert.Equal(spend, Tov_HeroUpgradeUI.MostToSpend(new HeroGrowth(Worth: 1, grade, Overpower: 0, exp), budget));
    }

    [Fact]
    public async Task A_hero_at_the_cap_is_promoted_and_grows_on()
    {
        // The first star of a hero of rank C takes so many stones and so much gold.
        const int Stones = 5, Gold = 850;
        await using GameRun game = Open(static call =>
        {
            call.SetAmount(Tov_Property.Upgrade_1, 200);
            call.SetAmount(Tov_Property.Promotion_1, Stones);
            call.SetAmount(Tov_Property.GoldCoin, CostToCap + Gold);
        });
        game.OpenPage(Cinder);
        game.Play($"""
            tap max
            expect elixirCost {CostToCap}
            tap levelUp
            wait capGain
            expect capGain +20
            expect stoneCost {Stones}
            expect goldCost {Gold}
            tap promote
            tap cancel
            expect heroLevel 10/10
            tap promote
            tap ok
            wait "Promoted to grade 1!"
            tap ok
            expect heroLevel 10/30
            expect elixirCost {StarLevelCost}
            expect lines/attack {90 * StarStrength:0}
            """);

        Assert.Equal((0, 0), (User.Amount(Tov_Property.Promotion_1), User.gold));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Overpower_uses_up_a_free_copy_and_warns_of_a_higher_level()
    {
        // The first step of a hero of rank C takes so many stones, and makes the hero stronger by a tenth.
        const int Stones = 26;
        const float Overpowered = 1.1f;
        await using GameRun game = Open(static call =>
        {
            HeroCopy first = call.Get<HeroBook>().list.Find(static copy => copy.hero == Cinder)!;
            first.GainExp(CostToCap, call);
            first.grade = 1;

            // This copy is free and wears a weapon. Of the other two one is locked and one is overpowered, so they can't be used up.
            call.GiveEquipment(grade: 0, type: 1, call.GiveHero(Cinder, level: 11));
            call.GiveHero(Cinder).isLocked = true;
            call.GiveHero(Cinder).overpower = 1;
            call.SetAmount(Tov_Property.Promotion_1, Stones);
        });
        game.OpenPage(Cinder);
        game.Play("""
            tap overpowerTab
            tap overpower
            wait "Choose more heroes first."
            """);
        Assert.Equal(1, Listed("copies"));

        // The copy is chosen, given back and chosen again.
        game.Play($"""
            expect heroPower {CinderPower(StarStrength)}
            tap copies/hero1001
            tap copies/picked
            tap copies/hero1001
            expect overpowering/stoneCost {Stones}
            tap overpower
            wait "has a higher level"
            tap ok
            wait "Ascension level +1"
            tap ok
            expect heroPower {CinderPower(StarStrength * Overpowered)}
            """);

        // The weapon is left.
        Assert.False(User.equipInven.GetItems().Single().isEquiped);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_copy_that_was_used_up_is_no_longer_among_the_heros_neighbours()
    {
        await using GameRun game = Open(static call =>
        {
            call.GiveHero(Cinder);
            call.SetAmount(Tov_Property.Promotion_1, 100);
        });
        game.OpenPage(Cinder);
        game.Play("""
            tap overpowerTab
            tap copies/hero1001
            tap overpower
            wait "Ascension level +1"
            tap ok
            """);
        for (int i = 0; i < User.heroInven.Count; i++)
        {
            game.Play("tap nextHero");
            Assert.NotNull(User.heroInven.GetItem(Menu.infoPopupUI.selectHeroData.invenKey));
        }
    }

    [Fact]
    public async Task Overpower_asks_before_a_weaker_copy_takes_the_step_of_a_stronger_one()
    {
        await using GameRun game = Open(static call =>
        {
            call.GiveHero(Cinder, level: 11);
            call.GiveHero(Cinder);
            call.SetAmount(Tov_Property.Promotion_1, 100);
        });
        game.OpenPage(Cinder);
        while (Menu.infoPopupUI.selectHeroData is not { heroId: Cinder, level: 0 })
        {
            game.Play("tap nextHero");
        }

        int heroes = User.heroInven.Count;
        game.Play("""
            tap overpowerTab
            tap copies/hero1001
            tap overpower
            wait "a stronger Cinder"
            key back
            """);
        Assert.Equal(heroes, User.heroInven.Count);
    }

    [Fact]
    public async Task Equipment_shows_as_a_bonus_until_it_is_taken_off()
    {
        await using GameRun game = Open(static call =>
        {
            UserEquipData sabre = call.GiveEquipment(0, 1, call.Get<HeroBook>().list.Find(static copy => copy.hero == Cinder));
            (sabre.equip_tid, sabre.element) = (10001, 0);
        });
        game.OpenPage(Cinder);

        // A paper sabre gives an attack of 8, and a fifth more to a hero of its element. The page cuts the decimals off.
        game.Play($"""
            expect lines/attack 90 +9
            expect allAttack 99
            expect heroPower {CinderPower(attack: 9.6f)}
            tap unequipAll
            expect allAttack 90
            expect heroPower {CinderPower()}
            tap unequipAll
            wait "nothing to unequip"
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_friend_among_the_heroes_shows_as_a_bonus_and_can_be_locked()
    {
        // Colby adds three in a hundred to the attack of Cinder, his friend.
        await using GameRun game = Open(static call => call.GiveHero(Colby));
        game.OpenPage(Cinder);
        game.Play("""
            expect lines/attack 90 +2
            tap friendsTab
            wait together
            tap friend0/lock
            sleep 0.5
            """);
        Assert.True(User.heroInven.GetItems().Single(static hero => hero.heroId == Colby).isLock);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task What_the_server_refuses_changes_nothing_and_leaves_the_page_usable()
    {
        await using GameRun game = Open(static call => call.GiveHero(Colby));
        game.OpenPage(Colby);
        game.Change(static call => call.Get<HeroBook>().list.RemoveAll(static copy => copy.hero == Colby));
        Errors.Allow("Error", "there is no hero");

        // Of a double press only the first counts.
        Menu.infoPopupUI.OnLock();
        Menu.infoPopupUI.OnLock();
        game.Play("""
            wait ok
            tap ok
            tap levelUp
            wait ok
            tap ok
            """);

        Assert.False(Menu.infoPopupUI.selectHeroData.isLock);
        Assert.Equal((0, 3000), (Menu.infoPopupUI.selectHeroData.level, User.gold));
        game.Play("""
            key back
            wait heroList
            """);
    }
}
