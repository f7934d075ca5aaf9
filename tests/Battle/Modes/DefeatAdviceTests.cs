/*
 * Checks what a player is told after a defeat, in three stages: a FightRecord counts what happens
 * while a battle runs, LostFight.Of joins that record with the squad and the heroes the player
 * owns, and DefeatAdvice.For turns the LostFight into text. The text is tested with the rows of
 * Cases, which Battle and Duel build without a fight and which then differ by a few values. The
 * other stages are tested in a RunningBattle, where the tests change shared state such as
 * Tov_UserInfo.Instance and Tov_UnitManager.Instance. Each test therefore starts its battle before
 * it does anything else. SquadElements.Weakness is tested by itself.
 */
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle;

/// <summary>What the player reads after a defeat.</summary>
public sealed class DefeatAdviceTests
{
    /// <summary>Two heroes of Ember who strike at close quarters, a Tide boss, and three heroes of Dawn who fight from afar.</summary>
    private const int Cinder = 1001, Brindle = 1003, Toddick = 3013, Cranley = 2015, Hanbit = 2002, Albrook = 2009;

    /// <summary>A squad with an archer in front, where the caster would do better.</summary>
    private static readonly int[] ArcherFirst = [Hanbit, Albrook];

    /// <summary>
    /// The caster is Cinder while the Boss of Battle stays Toddick, so here the worst skill belongs
    /// to somebody other than the boss. The share is the same 0.4 as in Battle, so the text still
    /// says 40% and only the advice after it changes.
    /// </summary>
    private static readonly (FightRecord.Cause? Skill, float Part) Escort = (new(Cinder, "skill_5001", IsNear: true), 0.4f);

    /// <summary>
    /// Used where Worst is default, so that no damaging skill comes first and the time lost to this
    /// one becomes the reason.
    /// </summary>
    private static readonly FightRecord.Cause Silence = new(Toddick, "skill_5078", IsNear: false);

    /// <summary>Lost fights, and what the player reads after them. Many have several reasons, of which only the first one in their order is told.</summary>
    private static readonly (LostFight Fight, string Words)[] Cases =
    [
        (Battle(0.94f) with { Healer = (Cranley, 0.2f), UnusedSkills = 5 }, "Cranley kept healing the others. Save your skills until Cranley comes, and beat Cranley first."),
        (Battle(0.94f) with { UnusedSkills = 3, Power = 9_000, RivalPower = 45_000 }, "This fight is made for Power 45,000, and your squad had 9,000. Make your heroes stronger first."),
        (Battle(0.94f) with { Power = 9_000, RivalPower = 45_000, BestPower = 12_000 }, "Your squad had Power 9,000, and the five strongest you can send have 12,000."),
        (Battle(0.94f) with { UnusedSkills = 3, Power = 40_000, RivalPower = 45_000 }, "3 of your heroes fell with a charged skill."),
        (Battle(0.94f) with { UnusedSkills = 3 }, "3 of your heroes fell with a charged skill. Cast it before they fall."),
        (Battle(0.94f) with { UnusedSkills = 1 }, "Toddick still had 94% health. Level up your heroes, then try again."),
        (Battle(0.94f) with { Enemies = [Toddick, Cranley] }, "Toddick still had 94% health. Cranley was still fighting, too. Save your skills, and beat Cranley first."),
        (Battle(1) with { Enemies = [Cranley] }, "Your squad fell before it could hurt Toddick. Level up your heroes, then try again."),
        (Battle(1), "Your squad fell before it could hurt Toddick. Level up your heroes, then try again."),
        (Battle(0.5f), "Toddick's skill “Sentence: a Swim” did 40% of the damage to your squad. Take heroes who fight from afar: they often stay out of its reach."),
        (Battle(0.5f) with { Reserves = [Cinder] }, "did 40% of the damage to your squad. Level up your heroes, then try again."),

        // A boss resists most stuns and silences, and its escort doesn't.
        (Battle(0.5f) with { Squad = [Cranley, Cranley], Hinderer = Brindle }, "did 40% of the damage to your squad. Level up your heroes, then try again."),
        (Battle(0.5f) with { Squad = [Cranley, Cranley], Worst = Escort }, "did 40% of the damage to your squad. Stun or silence its caster to delay it, or"),
        (Battle(0.5f) with { Squad = [Cranley, Cranley], Worst = Escort, Hinderer = Brindle }, "Stun or silence its caster to delay it: Brindle can do that."),
        (Battle(0.06f), "Very close: Toddick had only 6% health left. Dawn heroes hit Toddick harder."),
        (Battle(0.06f) with { Reserves = [] }, "Very close: Toddick had only 6% health left. Level up your heroes, then try again."),
        (Battle(0.06f) with { Squad = [Cranley, Cranley] }, "Very close: Toddick had only 6% health left. Level up your heroes, then try again."),

        (Battle(0.06f) with { Room = 2 }, "only 6% health left. Your squad has room for 2 more, so take somebody along."),

        // A hero far below the others is named first.
        (Battle(0.06f) with { Levels = new Dictionary<int, int> { [Cinder] = 125, [Brindle] = 59 } }, "only 6% health left. Brindle is only Lv.60. Level up Brindle, or take somebody stronger."),

        // A step that the player can take at once comes before all other growth.
        (Battle(0.94f) with { Ascending = Cinder }, "Toddick still had 94% health. You have all that Cinder needs to ascend."),
        (Duel(0.6f) with { StayDown = 0, Ascending = Cinder }, "did 40% of the damage to your squad. You have all that Cinder needs to ascend."),

        // Nobody is told to buy levels that can't be bought.
        (Duel(0.6f) with { StayDown = 0, Upgrade = null, NeedsPromotion = true }, "did 40% of the damage to your squad. Your heroes can't reach a higher level yet. Promote them"),

        // A raid has no end that could have been close.
        (Battle(0) with { Left = null, Worst = default }, "Dawn heroes hit Toddick harder."),

        (Duel(0.9f) with { RivalPower = 13_000, Threat = 3 }, "Their power was 13,000 and yours 10,000, so make your heroes stronger first."),
        (Duel(0.9f) with { RivalPower = 13_000, Threat = 3, BestPower = 15_000 }, "Your squad had Power 10,000, and the five strongest you can send have 15,000. Let them fight."),

        // Whoever read before that power leaves out skills doesn't read after the defeat that power was the reason.
        (Duel(0.6f) with { RivalPower = 13_000, Threat = 1, StayDown = 0, Upgrade = null }, "did 40% of the damage to your squad. Level up your heroes and upgrade"),

        (Duel(0.07f) with { RivalPower = 13_000, Threat = 3 }, "Very close: they had only 7% of their health left. Heroes you beat stay down until their ship is sunk, so attack again: 3 fewer will fight."),

        // Nobody much weaker should lead. In other fights than duels, who leads has shown no clear effect.
        (Duel(0.6f) with { StayDown = 0, Squad = ArcherFirst }, "did 40% of the damage to your squad. Try Albrook in the first slot instead of Hanbit."),
        (Duel(0.6f) with { StayDown = 0, Squad = ArcherFirst, Levels = new Dictionary<int, int> { [Hanbit] = 99, [Albrook] = 79 } }, "Buy the upgrade “Early Cue”"),
        (Battle(0.5f) with { Squad = ArcherFirst, Reserves = [] }, "did 40% of the damage to your squad. Level up your heroes, then try again."),

        (Duel(0.6f) with { StayDown = 0, Squad = [Cinder, Toddick] }, "Their Toddick's skill “Sentence: a Swim” did 40% of the damage to your squad."),
        (Duel(0.6f) with { StayDown = 0, Worst = default }, "They still had 60% of their health. Buy the upgrade “Early Cue” with your fame"),
        (Duel(0.6f) with { StayDown = 0, Upgrade = null }, "did 40% of the damage to your squad. Level up your heroes and upgrade their equipment."),
        (Duel(0.07f) with { StayDown = 0, Upgrade = null, RivalPower = 10_000 }, "You had no less power than they did, so the next fight may well go your way."),
        (Duel(0.6f) with { StayDown = 0, Upgrade = null, RivalPower = 10_000, Reserves = [], Worst = default, Hindering = (Silence, 24) },
            "Toddick's skill “Vow of Silence” kept each of your heroes from fighting for about 5 seconds. Their skills did more. Against another opponent you may well win."),
        (Duel(0.6f) with { StayDown = 0, Upgrade = null, RivalPower = 10_000, Squad = [Brindle], Reserves = [Cinder, Hanbit] }, "Hanbit does more than Brindle in such fights: power leaves out skills."),
    ];

    /// <summary>
    /// Each row is checked by Contains, so its words may begin or end in the middle of the advice,
    /// and a row proves nothing about the text around them. Neighbouring rows fix the order of
    /// reasons and their limits: with three unused skills, a Power of 9,000 against 45,000 makes
    /// power the reason, but 40,000 against 45,000 leaves it to the skills.
    /// </summary>
    [Fact]
    public void The_advice_names_the_first_reason_that_was_true_and_what_the_player_can_do()
    {
        // The rows hold only ids and keys such as skill_5030, while the expected words hold names,
        // which have to be looked up. The battle is never read here, but it stays open until the
        // last row is checked. Line breaks in the advice become spaces, so that expected words can
        // run across them.
        using var battle = new RunningBattle();
        Assert.All(Cases, static one => Assert.Contains(one.Words, DefeatAdvice.For(one.Fight).Replace('\n', ' ')));
    }

    /// <summary>
    /// The same deaths are told in two ways. If the blow counts as a skill, that skill is the
    /// reason although the boss has half its health left. If it doesn't, there is no skill to name,
    /// and the 5% that the boss has left become the reason.
    /// </summary>
    [Theory]
    [InlineData(true, 0.5f, "skill “Second Sketch” did 90% of the damage to your squad.")]
    [InlineData(false, 0.05f, "had only 5% health left.")]
    public void A_lost_battle_tells_what_was_counted_in_it(bool bySkill, float left, string words)
    {
        // The boss has to be brought in before GetBossUnit is asked for it. Its health is then set
        // as a part of MaxHp, so 0.05 is what the advice shows as 5%.
        using var battle = new RunningBattle();
        Tov_UnitManager units = Tov_UnitManager.Instance;
        units.ReadyUnitByDropBoss();
        Tov_Soldier_Hero boss = units.GetBossUnit()!;
        boss.status.health = boss.MaxHp() * left;

        // Poison takes a tenth, and then a blow that is far harder than it needs to be takes the rest.
        Tov_Soldier[] squad = units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
        // The record has to count the health that was lost, not the size of the blow. Of 1,000
        // health the poison takes 100 and the blow the other 900, which makes the expected 90%;
        // counted at its full 1e6, the blow would come to nearly 100%. The poison must come first,
        // as it takes a tenth of the health at that moment and names no attacker.
        var blow = new Tov_DamageInfo { soldier = boss, skillDamage = bySkill, bHero = true, damage = 1e6f };
        Array.ForEach(squad, static hero => hero.GetDamage(hero.status.health / 10));
        Array.ForEach(squad, hero => hero.GetDamage(blow, force: true));

        // The screen isn't shown at the moment the squad falls, so the battle runs on until its
        // node is active, and only then is the advice read.
        Tov_GameOverUI result = battle.Screen.gameOverUI!.Get<Tov_GameOverUI>()!;
        battle.RunUntil(() => result.Node.IsActive);
        Assert.Contains(words, result.advice.Value);
    }

    /// <summary>
    /// One slot is filled and four are 0, which means empty. Room depends on who could fill them as
    /// well: with everybody away it drops to 0 although the same four slots are still empty. A
    /// Hinderer of 0 means that nobody can stun or silence.
    /// </summary>
    [Fact]
    public void A_hero_on_an_expedition_could_not_have_helped()
    {
        // The heroes are read after the new one is added, so that the loop below sends it away,
        // too. Without that it would still be found as the Hinderer in the second LostFight.
        using var battle = new RunningBattle();
        const int WhoStuns = 1005;
        Tov_UserInfo.Instance.heroInven.AddItem(new Tov_InvenHeroData { invenKey = 901, heroId = WhoStuns }, countup: false);
        Tov_InvenHeroData[] heroes = Tov_UserInfo.Instance.heroInven.GetItems();
        int[] squad = [heroes[0].heroId, 0, 0, 0, 0];
        FightRecord record = battle.Conductor.ResultInfo.record;
        LostFight fight = LostFight.Of(record, squad);
        Assert.InRange(fight.Room, 1, 4);
        Assert.Equal(WhoStuns, fight.Hinderer);
        Array.ForEach(heroes, static hero => hero.isExplore = true);
        fight = LostFight.Of(record, squad);
        Assert.Equal((0, 0), (fight.Room, fight.Hinderer));
    }

    /// <summary>
    /// The tower of an element has the number of that element plus one. The added hero is of FIRE,
    /// so the normal tower and the FIRE tower admit it and the WATER tower doesn't. Hinderer,
    /// Reserves and BestPower must all agree on that.
    /// </summary>
    [Theory]
    [InlineData(Tov_TopManager.NormalTower, true)]
    [InlineData((int)Tov_Element.FIRE + 1, true)]
    [InlineData((int)Tov_Element.WATER + 1, false)]
    public void Only_heroes_whom_the_tower_admits_could_have_helped(int tower, bool isAdmitted)
    {
        // The scene is replaced by a tower scene before LostFight.Of is called, after the tower
        // has been selected. The battlePoint of 1,000,000 shows whether the new hero was counted:
        // this works only while the other heroes together stay below it.
        using var battle = new RunningBattle();
        const int WhoStuns = 1005;
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = 901, heroId = WhoStuns, element = (int)Tov_Element.FIRE, battlePoint = 1_000_000 }, countup: false);
        player.topManager.Init();
        player.topManager.SelectTowerType = tower;
        battle.Conductor.gameScene = new Tov_TopGameScene(battle.Conductor);
        LostFight fight = LostFight.Of(battle.Conductor.ResultInfo.record, [player.heroInven.GetItems()[0].heroId, 0, 0, 0, 0]);
        Assert.Equal((isAdmitted, isAdmitted, isAdmitted), (fight.Hinderer == WhoStuns, fight.Reserves.Contains(WhoStuns), fight.BestPower >= 1_000_000));
    }

    /// <summary>
    /// The hero who fights has taken one step already. Two spare copies without a step fit each
    /// other but not that hero, so nobody is named; copies with one step fit it, and its id is
    /// expected.
    /// </summary>
    [Theory]
    [InlineData(0, false, Label = "only the spare copies could take a step")]
    [InlineData(1, true, Label = "the spare copies fit the hero who has fought")]
    public void A_hero_can_ascend_only_with_copies_that_fit_the_strongest_one(int stepsOfSpares, bool canAscend)
    {
        // The hero gets far more stones than a step should cost, so that only the copies decide
        // the result.
        using var battle = new RunningBattle();
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_InvenHeroData hero = player.heroInven.GetItems()[0];
        hero.overpower = 1;
        player.SetAmount(hero.Stone, 1_000_000);
        foreach (int key in (int[])[901, 902])
        {
            // Both copies share the hero's id and element but have keys of their own, so they are
            // separate entries in the inventory.
            player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = key, heroId = hero.heroId, element = hero.element, overpower = stepsOfSpares }, countup: false);
        }

        // Ascending holds the id of the hero, not its inventory key, and 0 if nobody can ascend.
        int ascending = LostFight.Of(battle.Conductor.ResultInfo.record, [hero.heroId, 0, 0, 0, 0]).Ascending;
        Assert.Equal(canAscend ? hero.heroId : 0, ascending);
    }

    /// <summary>
    /// A skill is counted as unused when its hero falls. All must therefore live until their skills
    /// are charged, and then fall together by DoDie, which makes the expected count the size of the
    /// squad.
    /// </summary>
    [Fact]
    public void The_record_counts_skills_that_nobody_pressed_and_who_healed_the_boss()
    {
        // The squad doesn't cast by itself, and after this time all skills have long been charged. Heroes without attack leave the boss alive.
        using var battle = new RunningBattle();
        // Attack and invincibility are set before the 40 seconds run, or heroes could fall too
        // early and be counted without a charged skill, or the boss could be beaten.
        Tov_UnitManager units = Tov_UnitManager.Instance;
        Tov_Soldier[] squad = units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
        Array.ForEach(squad, static hero => hero.status.attack = 0);
        Array.ForEach(squad, static hero => hero.conditionManager.AddCondition(Tov_Condition.Invincible, endTime: 0));
        battle.Stage.RunSeconds(40);
        units.ReadyUnitByDropBoss();
        Tov_Soldier_Hero boss = units.GetBossUnit()!;
        boss.status.health = boss.MaxHp() / 2;

        // The first one only stands for a second healer, whom the record must tell apart.
        boss.SetHealRatio(0.2f, healer: squad[0]);
        // Both heals are equal and fit into the missing half of the health: 50% becomes 70%, then
        // 90%. The record must name squad[0] with a fifth of MaxHp; two fifths would mean that the
        // boss's own healing was added to it.
        boss.SetHealRatio(0.2f, healer: boss);
        Array.ForEach(squad, static hero => hero.DoDie());

        // A hero who is raised and falls again is counted once.
        FightRecord record = battle.Conductor.ResultInfo.record;
        // DoDie has already reported this hero, so a record that didn't compare ids would now hold
        // one more than squad.Length.
        record.AddUnusedSkill(squad[0].unit.id);

        Assert.Equal(squad.Length, record.UnusedSkills);
        Assert.Equal(squad[0].unit.id, record.Healer.Hero);
        Assert.Equal(boss.MaxHp() / 5, record.Healer.Health, tolerance: 1);
    }

    /// <summary>
    /// With 1004 the squad is mostly Ember. Without it, 1001 and 1003 are only two of four heroes,
    /// and half isn't enough for a main element. The 0 is an empty slot, and the answer is then an
    /// empty text, not null.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1001, 1003, 1004, 3001, 2005 }, "Their squad is mostly Ember. Tide heroes do 10% more damage to it.")]
    [InlineData(new[] { 1001, 1003, 3001, 2005, 0 }, "")]
    public void A_squad_with_a_main_element_has_a_weakness(int[] squad, string words)
    {
        // Unlike the rows of Cases, the whole text is compared here, so any change of wording or
        // of the 10% breaks this test.
        using var battle = new RunningBattle();
        Assert.Equal(words, SquadElements.Weakness(squad));
    }

    /// <summary>A fight against a Tide boss, whose near skill did much of the damage.</summary>
    private static LostFight Battle(float left) =>
        new() { Boss = Toddick, Left = left, Squad = [Cinder, Brindle], Reserves = [Albrook], Worst = (new FightRecord.Cause(Toddick, "skill_5030", IsNear: true), 0.4f) };

    /// <summary>
    /// Squad, Reserves and Worst come from Battle, and a Boss of 0 means that there is none. The
    /// values set here are reasons themselves, so a row for a later reason has to switch off the
    /// earlier ones: StayDown = 0 leads on to the upgrade, and Upgrade = null to what follows it.
    /// The rival is slightly stronger by default, so rows about equal power set RivalPower to
    /// 10,000.
    /// </summary>
    private static LostFight Duel(float left) => Battle(left) with
    {
        IsDuel = true,
        Boss = 0,
        Power = 10_000,
        RivalPower = 11_000,
        Threat = 2,
        StayDown = 3,
        Upgrade = "Early Cue",
    };
}
