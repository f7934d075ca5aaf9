using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Arena;

/// <summary>Duels without lobby and server.</summary>
public sealed class DuelTests
{
    /// <summary>The seconds after which the fight has begun.</summary>
    private const float Opening = 1.6f;

    /// <summary>A squad in which every element has a hero. The first one, Cinder, belongs to the element of the first drill.</summary>
    private static readonly int[] Mixed = [1001, 2005, 3001, 4001, 1004];

    /// <summary>The same squad on both sides.</summary>
    private static readonly DuelTrial Twins = new(Mixed, Mixed, Level: 60, Grade: 2);

    [Fact]
    public void The_cards_follow_the_queue_through_stuns_and_deaths()
    {
        using Stage stage = Begin(Twins);
        Tov_UnitManager units = Tov_UnitManager.Instance;
        List<Tov_SkillCastManager.CastSkill> queue = units.skillCastManager.QueueList;

        // All skills are charged after two seconds, so that the queue is long.
        Array.ForEach([.. Heroes(Tov_SideLayer.Player), .. Heroes(Tov_SideLayer.Enemy)], static hero => hero.skillCool = hero.maxCool - 2);
        const int MostFrames = 20_000;
        int mostStiff = 0;
        for (int frame = 0; !Tov_SceneController.Instance.bWillEnd; frame++)
        {
            // Again and again the second hero of the queue can't cast for one to three seconds.
            if (frame % 40 == 0 && queue.Count > 1)
            {
                queue[1].hero!.conditionManager.AddCondition(Tov_Condition.Silence, 1 + (frame % 3));
            }

            stage.RunFrame();
            Assert.True(DuelWatch.CardsMatchQueue, $"frame {frame}");
            Assert.InRange(frame, 0, MostFrames);
            mostStiff = Math.Max(mostStiff, queue.Count(static entry => entry.isStiff));
        }

        // The duel has tested something only if several heroes of the queue were unable to cast at once.
        Assert.InRange(mostStiff, 2, 10);
    }

    [Fact]
    public void A_fallen_hero_whose_skill_has_nearly_charged_does_not_queue_again()
    {
        using Stage stage = Begin(Twins);
        stage.RunSeconds(Opening);
        Tov_Soldier_Hero hero = Heroes(Tov_SideLayer.Player)[1];
        hero.skillCool = hero.maxCool - 0.5f;
        hero.GetDamage(1e9f);

        // The body lies there for longer than that.
        stage.RunSeconds(1);
        Assert.True(hero.Exists() && hero.skillCool > hero.maxCool);
        Assert.DoesNotContain(Tov_UnitManager.Instance.skillCastManager.QueueList, entry => entry.hero == hero);
    }

    [Theory]
    [InlineData(Tov_GuildBuff.GUILDBUFF.Blood_Health, 1.1f, 1)]
    [InlineData(Tov_GuildBuff.GUILDBUFF.Power_attack, 1, 1.1f)]
    public void A_guild_buff_strengthens_the_players_heroes(Tov_GuildBuff.GUILDBUFF buff, float health, float attack)
    {
        using Stage stage = Begin(Twins with { GuildBuff = (int)buff + 1 });
        (Tov_Soldier_Hero own, Tov_Soldier_Hero twin) = (Heroes(Tov_SideLayer.Player)[0], Heroes(Tov_SideLayer.Enemy)[0]);
        Assert.Equal(health, own.status.health / twin.status.health, 0.015f);
        Assert.Equal(attack, own.status.attack / twin.status.attack, 0.015f);
    }

    [Fact]
    public void Upgrades_bring_their_side_more_soldiers_and_stronger_ones()
    {
        // At these levels the table gives half as much attack again, and a fifth more health.
        int[] upgrades = Levels(
            (ArenaUpgrade.Swordsmen, 2),
            (ArenaUpgrade.Archers, 1),
            (ArenaUpgrade.Spearmen, 2),
            (ArenaUpgrade.SoldierAttack, 10),
            (ArenaUpgrade.SoldierHealth, 4));
        using Stage stage = Begin(Twins with { Upgrades = upgrades });
        Tov_Soldier[] own = Soldiers(Tov_SideLayer.Player);

        // Without upgrades a side has one swordsman.
        const int Swordsman = 11001, Spearman = 12001, Archer = 13001;
        Assert.Equal([Swordsman, Swordsman, Swordsman, Spearman, Spearman, Archer], own.Select(static soldier => soldier.unit.id));
        Tov_Soldier other = Assert.Single(Soldiers(Tov_SideLayer.Enemy));
        Assert.Equal(1.5f, own[0].status.attack / other.status.attack, 0.01f);
        Assert.Equal(1.2f, own[0].status.health / other.status.health, 0.01f);
    }

    [Fact]
    public void Upgrades_strengthen_the_heroes_of_their_side_and_drills_those_of_one_element()
    {
        int[] upgrades = Levels((ArenaUpgrade.FirstDrill, 12), (ArenaUpgrade.StartCharge, 10), (ArenaUpgrade.SkillDamage, 10));
        using Stage stage = Begin(Twins with { Upgrades = upgrades });
        (Tov_Soldier_Hero ember, Tov_Soldier_Hero twin) = (Heroes(Tov_SideLayer.Player)[0], Heroes(Tov_SideLayer.Enemy)[0]);

        // By the table the drill gives 4, 4 and 6 per cent. Skills do a fifth more damage, and begin charged by three tenths.
        Assert.Equal(1.04f, ember.status.attack / twin.status.attack, 0.005f);
        Assert.Equal(1.04f, ember.status.health / twin.status.health, 0.005f);
        Assert.Equal(1.06f, ember.status.defence / twin.status.defence, 0.005f);
        Assert.Equal(0.2f, ember.status.addSkillDamage - twin.status.addSkillDamage, 0.005f);
        Assert.Equal(0.3f, (ember.skillCool - twin.skillCool) / ember.maxCool, 0.02f);

        // The second hero belongs to another element, whose drill has no level.
        Assert.Equal(Heroes(Tov_SideLayer.Enemy)[1].status.attack, Heroes(Tov_SideLayer.Player)[1].status.attack);
    }

    [Fact]
    public void Opponents_of_the_last_tier_have_nearly_all_upgrades_and_all_soldiers()
    {
        using Stage stage = Begin(Twins with { Tier = 13 });
        Assert.Single(Soldiers(Tov_SideLayer.Player));
        Assert.Equal(9, Soldiers(Tov_SideLayer.Enemy).Length);
        Assert.Equal(1.04f, Heroes(Tov_SideLayer.Enemy)[0].status.attack / Heroes(Tov_SideLayer.Player)[0].status.attack, 0.005f);
    }

    [Fact]
    public void A_second_leader_brings_two_more_leader_skills()
    {
        using Stage stage = Begin(Twins with { Upgrades = Levels((ArenaUpgrade.Leaders, 1)) });
        Assert.Equal(4, Tov_UnitManager.Instance.playerBuffManager.buffList.Count);
        Assert.Equal(2, Tov_UnitManager.Instance.enemyBuffManager.buffList.Count);
    }

    /// <summary>All enemies fall. If the player's whole squad falls with them, it is a draw.</summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(1, 2)]
    [InlineData(2, 2)]
    [InlineData(3, 1)]
    [InlineData(5, 0)]
    public void Stars_go_by_the_heroes_lost_and_a_draw_is_a_defeat(int lost, int stars)
    {
        using Stage stage = Begin(Twins);
        stage.RunSeconds(Opening);
        Tov_Soldier[] fallen =
        [
            .. Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy),
            .. Soldiers(Tov_SideLayer.Player),
            .. Heroes(Tov_SideLayer.Player)[..lost],
        ];
        Array.ForEach(fallen, static unit => unit.GetDamage(1e9f));
        stage.RunSeconds(2);
        Assert.Equal((stars, stars > 0), (Tov_SceneController.Instance.resultInfo.star, Tov_SceneController.Instance.resultInfo.clear));
    }

    [Theory]
    [InlineData(Tov_SideLayer.Enemy, true)]
    [InlineData(Tov_SideLayer.Player, false)]
    public void A_duel_that_nobody_can_win_goes_after_three_minutes_to_the_side_with_more_health(Tov_SideLayer hurt, bool won)
    {
        using Stage stage = Begin(Twins);
        stage.RunSeconds(Opening);
        Heroes(hurt)[0].status.health /= 2;
        foreach (Tov_Soldier unit in Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player).Concat(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy)))
        {
            // Nobody strikes or casts.
            unit.sfsm.Pause = true;
            (unit as Tov_Soldier_Hero)?.maxCool = 1000;
        }

        stage.RunSeconds(178);
        Assert.False(Tov_SceneController.Instance.bWillEnd);
        stage.RunSeconds(4);
        Assert.Equal(won, Tov_SceneController.Instance.resultInfo.clear);
    }

    private static Tov_Soldier_Hero[] Heroes(Tov_SideLayer side) =>
        [.. Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO).Cast<Tov_Soldier_Hero>()];

    private static Tov_Soldier[] Soldiers(Tov_SideLayer side) => Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.SOLDIER);

    /// <summary>The levels of all upgrades, of which those that aren't named have none.</summary>
    private static int[] Levels(params (ArenaUpgrade Upgrade, int Level)[] bought)
    {
        // The upgrades' numbers begin at 1, and that of the leaders is the last.
        int[] levels = new int[(int)ArenaUpgrade.Leaders];
        foreach ((ArenaUpgrade upgrade, int level) in bought)
        {
            levels[(int)upgrade - 1] = level;
        }

        return levels;
    }

    private static Stage Begin(DuelTrial duel)
    {
        var stage = new Stage(new StageSetup { ContentFolder = Playing.Content, Seed = 1 });
        duel.Begin(stage);
        return stage;
    }
}
