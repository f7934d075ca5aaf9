using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Skills;

public sealed class CastQueueTests
{
    private const Tov_SideLayer Player = Tov_SideLayer.Player;
    private const Tov_SideLayer Enemy = Tov_SideLayer.Enemy;
    private const int FramesInSecond = 60;

    /// <param name="events">
    /// What happens, one after the other. A capital letter is a hero who joins the queue. "f" before it freezes the hero, "t" thaws it, and "x" tells the queue
    /// that it has died.
    /// </param>
    /// <param name="queue">The queue after that. A small letter is a hero who can't cast.</param>
    [Theory]
    [InlineData("A B C", "ABC", Label = "Heroes cast in the order in which they have joined")]
    [InlineData("A fS S B", "ABs", Label = "A frozen hero stands behind those who come later")]
    [InlineData("A fS S B fZ Z", "ABsz", Label = "Frozen heroes keep their order")]
    [InlineData("A B C fB", "ACb", Label = "A hero who is frozen in the queue goes back to its end")]
    [InlineData("A B C fB tB", "ACB", Label = "A thawed hero stays where it is")]
    [InlineData("A fS S fT T fH H tH", "AHst", Label = "A thawed hero passes those who are still frozen")]
    [InlineData("A B C B xB", "AC", Label = "A dead hero leaves the queue, however often it has joined")]
    [InlineData("fA A", "a", Label = "A frozen hero may stand alone")]
    public void Duels_queue_those_who_can_cast_before_those_who_cannot(string events, string queue)
    {
        using var battle = new CastBattle(Tov_SceneGameType.PVP);
        foreach (string e in events.Split(' '))
        {
            Tov_Soldier_Hero hero = battle.Hero(e[^1..], Player);
            switch (e[0])
            {
                case 'f':
                    hero.conditionManager.AddCondition(Tov_Condition.Freezing, 9);
                    break;
                case 't':
                    hero.conditionManager.RemoveCondition(Tov_Condition.Freezing);
                    break;
                case 'x':
                    battle.Queue.SkillHeroDead(hero);
                    break;
                default:
                    battle.Queue.PushSkill(hero, player: true);
                    break;
            }
        }

        Assert.Equal(queue, string.Concat(battle.Queue.QueueList.Select(Letter)));
        battle.CheckScreen();

        static string Letter(Tov_SkillCastManager.CastSkill entry) => entry.isStiff ? entry.hero!.Node.Name.ToLower() : entry.hero!.Node.Name;
    }

    [Fact]
    public void The_players_heroes_cast_at_once_or_one_after_the_other()
    {
        using var battle = new CastBattle(Tov_SceneGameType.Scenario);
        var ended = new List<string?>();
        battle.Queue.actionSkillEnd = hero => ended.Add(hero?.Node.Name);
        Tov_Soldier_Hero a = battle.Hero("A", Player), b = battle.Hero("B", Player), c = battle.Hero("C", Player), e = battle.Hero("E", Enemy);

        battle.Queue.PushSkill(a, player: true);
        Assert.True(a.castSkill);
        battle.Queue.PushSkill(e, player: false);
        battle.Queue.PushSkill(b, player: true);
        battle.Queue.PushSkill(c, player: true);
        Assert.False(b.castSkill);

        // The end of a cast is told with its hero, but with none if the player's hero could cast at once. Only the player's heroes are shown as ready.
        battle.Stage.RunUntil(() => ended.Count == 4, frames: 20 * FramesInSecond);
        Assert.Equal([null, "B", "C", "E"], ended);
        Assert.Equal(["ready A", "cast A", "ready B", "ready C", "end", "cast B", "end", "cast C", "end", "cast E"], battle.Screen.Told);
    }

    [Fact]
    public void A_hero_that_falls_while_it_waits_gives_the_others_way()
    {
        using var battle = new CastBattle(Tov_SceneGameType.Scenario);
        Tov_Soldier_Hero a = battle.Hero("A", Player), b = battle.Hero("B", Player), c = battle.Hero("C", Player), e = battle.Hero("E", Enemy);
        battle.Queue.PushSkill(e, player: false);
        battle.Stage.RunFrame();
        battle.Queue.PushSkill(a, player: true);
        battle.Queue.PushSkill(b, player: true);
        a.GetDamage(1e6f);
        Assert.True(battle.Stage.RunUntil(() => b.castSkill, frames: 10 * FramesInSecond));

        battle.Queue.PushSkill(c, player: true);
        c.Node.Destroy();
        Assert.True(battle.Stage.RunUntil(() => !battle.Queue.IsCasting && !battle.Queue.playerSkill, frames: 10 * FramesInSecond));
        Assert.Equal("end", battle.Screen.Told[^1]);
    }

    [Fact]
    public void A_charged_hero_whom_a_friend_brings_back_still_casts()
    {
        using var battle = new CastBattle(Tov_SceneGameType.PVP);
        battle.Hero("A", Player);
        Tov_Soldier_Hero e = battle.Hero("E", Enemy);
        e.conditionManager.AddCondition(Tov_Condition.Freezing, 9);
        e.skillCool = e.maxCool;
        Assert.True(battle.Stage.RunUntil(() => e.waitSkill, frames: FramesInSecond));

        // The friend has acted in this frame already, and so saves the hero only in the next one. The queue is looked through in between.
        e.DoDie();
        battle.Queue.CheckSkillQueue();
        e.revivalHealth = 500;
        e.isRevive = e.conditionManager.AddCondition(Tov_Condition.revival, 0);
        Assert.True(battle.Stage.RunUntil(() => e.castSkill, frames: 20 * FramesInSecond));
    }

    /// <summary>Heroes die, freeze, vanish and lose their targets at any moment, and some clips never come to their end.</summary>
    [Theory]
    [InlineData(Tov_SceneGameType.PVP, 1)]
    [InlineData(Tov_SceneGameType.PVP, 2)]
    [InlineData(Tov_SceneGameType.Scenario, 3)]
    [InlineData(Tov_SceneGameType.Scenario, 4)]
    public void No_cast_ever_blocks_the_queue(Tov_SceneGameType mode, int seed)
    {
        const int Seconds = 90, HeroesOfSide = 4;
        using var battle = new CastBattle(mode, seed);
        var chance = new Random(seed);
        int casts = 0;
        battle.Queue.actionSkillEnd = _ => casts++;
        for (int frame = 0, born = 0; frame < Seconds * FramesInSecond; frame++)
        {
            // A new hero takes the place of whoever has gone. While both sides are full, somebody is disturbed about five times a second.
            Tov_Soldier_Hero[] heroes = [.. battle.Living(Player), .. battle.Living(Enemy)];
            if (heroes.Length < 2 * HeroesOfSide)
            {
                Tov_SideLayer side = battle.Living(Player).Count() < HeroesOfSide ? Player : Enemy;
                battle.Hero($"H{born++}", side).skillCool = chance.Next(3);
            }
            else if (chance.Next(12) == 0)
            {
                battle.Disturb(heroes[chance.Next(heroes.Length)], chance);
            }

            battle.PressButtons();
            battle.Stage.RunFrame();
            Assert.True(heroes.Count(static hero => hero.Exists() && hero is { castSkill: true, isDead: false }) <= 1, "Two heroes cast at once");
            battle.CheckScreen();
        }

        // Whatever has happened, the next one gets its turn.
        Assert.True(casts > 15, $"Only {casts} casts in {Seconds} s");
        Tov_Soldier_Hero last = battle.Hero("Last", Player);
        battle.Queue.PushSkill(last, player: true);
        Assert.True(battle.Stage.RunUntil(() => last.castSkill, frames: 60 * FramesInSecond));
    }
}
