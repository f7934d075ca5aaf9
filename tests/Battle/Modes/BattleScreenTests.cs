/*
 * Plays battles through their screen, as a player would, and checks buttons, messages, hero cards,
 * gauges and remarks. Each test starts a RunningBattle, acts on it with short scripts of taps or
 * by calling the game's objects directly, and runs frames until a condition holds. Many tests turn
 * on the queue of skills: a card or the automatic mode asks for a cast, and the cast manager lets
 * one hero cast at a time. CallCaptain brings an enemy hero into play and needs a battle of stage
 * 55.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

public class BattleScreenTests
{
    [Fact]
    public void A_pause_holds_the_battle_and_its_switches_are_kept()
    {
        using var battle = new RunningBattle();
        // The speed is raised before the pause, so that the test can see below whether the pause
        // gives the fast speed back.
        battle.Play("""
            tap speed
            tap pause
            tap vibration
            # All the way to the left, which is silence.
            drag music/handle -400 0
            """);
        Preferences kept = battle.Stage.Preferences;
        Assert.Equal(0, battle.Stage.Clock.Scale);
        // The default passed here is 1, so a switch that was never stored would read as 1 and
        // fail. The volume below is read in the same way.
        Assert.Equal(0, kept.GetInt(PreferenceKey.Vibration, 1));
        Assert.Equal(0, kept.GetFloat(PreferenceKey.MusicVolume, 1));

        battle.Play("key back");
        // Closing the pause must bring back the speed from before it, not the normal one.
        Assert.Equal(Tov_GameScene.FastSpeed, battle.Stage.Clock.Scale);
        Assert.Equal(1, kept.GetInt(PreferenceKey.AutoSpeed));
    }

    [Fact]
    public void A_player_who_leaves_has_lost_and_sees_no_result()
    {
        using var battle = new RunningBattle();
        Tov_SceneController first = battle.Conductor;
        // Held from the first battle, because its report is read when the next battle has already
        // replaced the conductor.
        Tov_ScenarioScene rules = battle.Rules;
        battle.Play("""
            tap pause
            tap "Leave"
            tap ok
            """);

        // Once the player is out of this battle, the next one begins.
        battle.RunUntil(() => Tov_SceneController.InstanceOrNone is { bStart: true } next && next != first);
        // Leaving is reported like a defeat, with no star and no time.
        Assert.Equal(0, rules.Report!.data.clear_status);
        Assert.Equal(0, rules.Report.data.time);
    }

    [Fact]
    public void A_press_on_a_hero_without_a_full_charge_says_so_once()
    {
        using var battle = new RunningBattle();
        battle.Play("""
            tap slot1
            wait "This skill is still charging."
            """);
        Assert.Single(Tov_MessageManager.Instance.toastList);

        // A press that just misses the card's upper edge counts like one on the card.
        Tov_MessageManager.Instance.ClearToasts();
        Node card = battle.Screen.heroSlots[1].Node;
        // Two units above the card's upper edge, reckoned in the card's own coordinates and then
        // turned into a place in the world for the pointer.
        Vector2 beside = card.ToWorld(new Vector2(0, card.Place!.Area.Max.Y + 2));
        battle.Stage.Input.PointerDown(beside);
        battle.Stage.RunSeconds(0.1f);
        battle.Stage.Input.PointerUp(beside);
        battle.Stage.RunSeconds(0.1f);
        // One message means that the press was neither lost nor counted twice.
        Assert.Single(Tov_MessageManager.Instance.toastList);
    }

    [Fact]
    public void A_charged_hero_whose_enemies_are_far_away_walks_up_to_them_and_then_casts()
    {
        using var battle = new RunningBattle();
        Tov_InGameUI_HeroSlot slot = battle.Screen.heroSlots[0];
        Tov_Soldier_Hero hero = slot.hero!;
        // Shortens the charging, and the wait then goes by the slot's own flag instead of a
        // guessed number of frames.
        slot.SetCoolCurTime(1);
        battle.RunUntil(() => !slot.bSkillCool);
        // Nine units further away puts the enemies out of the skill's reach, so the hero can't
        // cast on the spot.
        Array.ForEach(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy), static enemy => enemy.Node.Position += new Vector2(9, 0));
        battle.Play("tap slot0");
        Assert.False(hero.castSkill);
        // No cast and no message together mean that the press was accepted and the hero is on its
        // way.
        Assert.Empty(Tov_MessageManager.Instance.toastList);
        battle.RunUntil(() => hero.castSkill);
        battle.RunUntil(() => !hero.castSkill);
        // A cast that ended without hitting anyone would leave this at 0, so the hero must have
        // walked close enough.
        Assert.NotEqual(0, hero.skillMan!.ActiveSkill()!.landed);
    }

    [Fact]
    public void Once_the_automatic_skills_are_off_only_a_hero_whom_the_player_has_pressed_still_casts()
    {
        using var battle = new RunningBattle(new BattleTrial { Stage = 55, Auto = false });
        Tov_Soldier_Hero[] heroes = [.. battle.Screen.heroSlots.Select(static slot => slot.hero!)];
        Array.ForEach(battle.Screen.heroSlots, static slot => slot.SetCoolCurTime(1));
        Array.ForEach(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy), static enemy => enemy.Node.Position += new Vector2(9, 0));
        battle.RunUntil(() => Array.TrueForAll(battle.Screen.heroSlots, static slot => !slot.bSkillCool));
        battle.Play("""
            tap slot0
            tap auto
            """);
        // With the automatic mode on, the unpressed heroes ask to cast as well. Turning it off
        // must take that back for them but not for the first hero.
        Assert.All(heroes, static hero => Assert.True(hero.autoSkillReady));
        battle.Play("tap auto");
        battle.RunUntil(() => heroes[0].castSkill);
        // RunUntil tells whether the condition came true within its frames. Here it must not, for
        // 5 * 60 = 300 frames after the first hero has begun.
        Assert.False(battle.Stage.RunUntil(() => heroes[1..].Any(static hero => hero.castSkill), frames: 5 * 60));
    }

    [Fact]
    public void While_a_hero_casts_a_press_on_another_one_asks_to_wait()
    {
        using var battle = new RunningBattle();
        // Pushed straight into the queue, so the first hero casts without having to charge.
        Tov_UnitManager.Instance.skillCastManager.PushSkill(battle.Screen.heroSlots[0].hero!, player: true);
        // There is no assertion, because waiting for the message is the check.
        battle.Play("""
            tap slot1
            wait "Another hero is casting. Press again afterwards."
            """);
    }

    [Fact]
    public void A_hero_who_waits_for_its_turn_casts_once_even_if_the_player_turns_on_automatic_skills()
    {
        using var battle = new RunningBattle(new BattleTrial { Stage = 55, Auto = false });
        Tov_InGameUI_HeroSlot slot = battle.Screen.heroSlots[0];
        Tov_Soldier_Hero hero = slot.hero!;
        slot.SetCoolCurTime(1);
        battle.RunUntil(() => !slot.bSkillCool);

        // A captain casts beside the hero, who must survive it.
        hero.status.health = 1e6f;
        Tov_Soldier_Hero captain = CallCaptain();
        captain.Node.Position = hero.Node.Position + new Vector2(2, 0);
        Tov_UnitManager.Instance.skillCastManager.PushSkill(captain, player: false);
        // The captain must hold the queue before the card is tapped, or the hero would cast at
        // once and have nothing to wait for.
        battle.RunUntil(() => Tov_UnitManager.Instance.skillCastManager.IsCasting);
        // The tap puts the hero in line, and the automatic mode could then ask for the same hero a
        // second time.
        battle.Play("""
            tap slot0
            tap auto
            """);
        Assert.False(hero.castSkill);

        battle.RunUntil(() => hero.castSkill);
        battle.RunUntil(() => !hero.castSkill);
        // A second request left in the queue would start another cast within this time.
        battle.Stage.RunSeconds(0.1f);
        Assert.False(hero.castSkill);
    }

    [Fact]
    public void A_hero_can_cast_again_in_the_frame_after_its_cast()
    {
        using var battle = new RunningBattle();
        Tov_SkillCastManager queue = Tov_UnitManager.Instance.skillCastManager;
        for (int cast = 0; cast < 2; cast++)
        {
            // On the second round no frame passes between the end of the first cast and this push.
            // The queue must take it at once, as the next line checks before any frame has run.
            queue.PushSkill(battle.Screen.heroSlots[0].hero!, player: true);
            Assert.True(queue.IsCasting);
            battle.RunUntil(() => !queue.IsCasting);
        }
    }

    [Fact]
    public void An_automatic_hero_asks_again_while_another_is_about_to_cast()
    {
        using var battle = new RunningBattle();
        // A slot may have no hero, and OfType leaves those out.
        Tov_Soldier_Hero[] heroes = [.. battle.Screen.heroSlots.Select(static slot => slot.hero).OfType<Tov_Soldier_Hero>()];
        // The second hero is announced but not yet casting. The first must then keep its flag, or
        // its request would be lost instead of being made again.
        battle.Screen.SkillReady(heroes[1]);
        battle.Rules.AutoSkill(heroes[0]);
        Assert.True(heroes[0].autoSkillReady);
    }

    /// <summary>The third cleared stage unlocks the speed, and the sixth one the automatic skills and the repeating of stages.</summary>
    /// <param name="cleared">The number of stages that the player has cleared.</param>
    /// <param name="speed">Whether the button for the speed is there.</param>
    /// <param name="auto">Whether the other two buttons are there.</param>
    [Theory]
    [InlineData(2, false, false)]
    [InlineData(3, true, false)]
    [InlineData(5, true, false)]
    [InlineData(6, true, true)]
    public void Cleared_stages_unlock_first_the_speed_and_then_the_automatic_skills(int cleared, bool speed, bool auto)
    {
        using var battle = new RunningBattle();
        Tov_UserInfo.Instance.scenarioManager.scenarioInfos.openStage = cleared;
        Tov_ScenarioUI screen = battle.Screen;
        // The battle was set up before the number of stages was changed, so the screen has to work
        // out its buttons again.
        screen.Init();
        screen.GameReady();
        Assert.Equal(speed, screen.speedButton!.Node.ActiveSelf);
        Assert.Equal((auto, auto), (screen.autoButton!.Node.ActiveSelf, screen.loopButton!.Node.ActiveSelf));
    }

    [Fact]
    public void The_fallen_make_no_remarks()
    {
        using var battle = new RunningBattle();
        Tov_Soldier[] heroes = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
        // Shows that the living do speak. Without it the empty list below would prove nothing.
        Assert.NotEmpty(Remarks());
        // The flag alone is set, so the heroes stay on the field and could still be picked as
        // speakers.
        Array.ForEach(heroes, static hero => hero.isDead = true);
        Assert.Empty(Remarks());

        // Soldiers say nothing, so the moment comes often enough to meet a hero.
        Node[] Remarks()
        {
            for (int i = 0; i < 50; i++)
            {
                Tov_BubbleManager.Instance.PlayerHeroSkillBubble();
            }

            Node[] bubbles = [.. battle.Screen.Node.GetAllBelow<Tov_BubbleObject>().Select(static bubble => bubble.Node)];
            // Removed after they are collected, so the bubbles of the living aren't counted again
            // for the dead. The callers look at the number of bubbles, not at the destroyed nodes.
            Array.ForEach(bubbles, static bubble => bubble.Destroy());
            return bubbles;
        }
    }

    [Fact]
    public void A_captains_gauge_disappears_five_seconds_after_the_last_hit()
    {
        using var battle = new RunningBattle();
        Tov_EnemyGauge gauge = battle.Screen.enemyGauge!;
        Tov_Soldier enemy = Tov_UnitManager.Instance.GetUnits("P_Enemy3")![0].Get<Tov_Soldier>()!;
        gauge.SetGauge(enemy);
        battle.Stage.RunSeconds(3);
        // The second hit starts the five seconds afresh. The gauge is still there 4.9 seconds
        // later, which is 7.9 after the first hit, and gone at 5.1.
        gauge.SetGauge(enemy);
        battle.Stage.RunSeconds(4.9f);
        Assert.True(gauge.Node.IsActive);
        battle.Stage.RunSeconds(0.2f);
        Assert.False(gauge.Node.IsActive);
    }

    [Fact]
    public void The_gauge_follows_a_captain_who_comes_back_to_life()
    {
        // This captain has a skill that brings her back once.
        using var battle = new RunningBattle(new BattleTrial { Stage = 55, Auto = false });
        Tov_EnemyGauge gauge = battle.Screen.enemyGauge!;
        Tov_Soldier_Hero captain = CallCaptain();
        // Twice the full health is sure to exceed what she has left.
        captain.GetDamage(new Tov_DamageInfo { damage = 2 * captain.MaxHp() }, force: true);
        battle.RunUntil(() => gauge.deadSign.ActiveSelf);
        Assert.Equal(0, gauge.forGauge.Fill);

        battle.RunUntil(() => !captain.isDead);
        // One more frame lets the gauge catch up with the captain, who may have risen after it was
        // last drawn.
        battle.Stage.RunFrame();
        Assert.Equal((captain.status.health / captain.MaxHp(), false), (gauge.forGauge.Fill, gauge.deadSign.ActiveSelf));
    }

    /// <summary>Puts the second wave of stage 55 in play, and returns its captain.</summary>
    private static Tov_Soldier_Hero CallCaptain()
    {
        const string Wave = "P_Enemy2";
        Tov_UnitManager.Instance.SetActiveUnit(Wave);
        // Units of the wave that aren't heroes give null and are dropped. Single then fails unless
        // exactly one hero is left.
        return Tov_UnitManager.Instance.GetUnits(Wave)!.Select(static unit => unit.Get<Tov_Soldier_Hero>()).OfType<Tov_Soldier_Hero>().Single();
    }
}
