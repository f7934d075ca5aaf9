using System.Collections.Concurrent;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Skills;

/// <summary>The skills of the game's own heroes. The bench "promises" measures them all, and lets them cast in every stage too.</summary>
public sealed class HeroCastTests
{
    private const float Minute = 60;

    /// <summary>Who stands beside the hero, and who faces it. For one of them somebody else steps in while it has its own turn.</summary>
    private static readonly int[] Friends = [2017, 2005], Enemies = [1003, 2014, 3017];

    private const int Substitute = 2010;

    [Fact]
    public void Each_hero_casts_within_a_minute_of_fighting()
    {
        int[] heroes;
        using (new Stage(new StageSetup { ContentFolder = Playing.Content }))
        {
            heroes = [.. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id)];
        }

        var idle = new ConcurrentBag<int>();
        Parallel.ForEach(heroes, Playing.FewAtOnce, hero =>
        {
            int[] Others(int[] ids) => [.. ids.Select(id => id == hero ? Substitute : id)];
            using var duel = new Sparring(new DuelTrial([hero, .. Others(Friends)], Others(Enemies), Level: 50, Grade: 2));
            duel.AllowAttacks(duel.Everybody);
            duel.AllowSkills(duel.Squad[0]);
            duel.Run(Minute, until: () => duel.CastsOf(duel.Squad[0]).Length > 0);
            if (duel.CastsOf(duel.Squad[0]).Length == 0)
            {
                idle.Add(hero);
            }
        });
        Assert.Empty(idle);
    }

    [Fact]
    public void A_blow_waits_until_a_friends_waves_have_passed_the_enemies()
    {
        // The waves roll on after their hero's cast, and blow the enemies out of the other hero's reach.
        const int WithWaves = 3002, Striker = 4014;
        using var duel = new Sparring(new DuelTrial([WithWaves, Striker], Enemies, Level: 50, Grade: 2));
        duel.AllowAttacks(duel.Everybody);
        duel.AllowSkills(duel.Squad);
        duel.Run(Minute);
        Tov_Soldier_Hero striker = duel.Squad[1];
        float[] casts = duel.CastsOf(striker);
        Assert.True(casts.Length > 1);
        foreach ((float cast, float next) in casts.Zip(casts[1..]))
        {
            Assert.Contains(duel.Hits, hit => hit.By == striker && hit.Info.skillDamage && hit.Time > cast && hit.Time < next);
        }
    }

    [Theory]
    [InlineData(1004)] // shoots
    [InlineData(2012)] // summons
    public void A_hero_shows_no_hit_before_a_shot_or_a_summon_has_hit(int id)
    {
        // In the second cast the hero still knows whom it has hit in the first one.
        using var duel = new Sparring(new DuelTrial([id], Enemies, Level: 50, Grade: 2));
        Tov_Soldier_Hero hero = duel.Squad[0];
        duel.AllowSkills(hero);
        duel.Run(Minute, until: () => duel.CastsOf(hero).Length > 1);
        bool ShowsHit() => hero.Stage.Roots.Any(static root => root.Name.StartsWith("hit-"));
        Assert.False(ShowsHit());
        duel.Run(Minute, until: ShowsHit);
        Assert.True(ShowsHit());
        Assert.NotEqual(0, hero.skillMan!.ActiveSkill()!.landed);
    }

    [Fact]
    public void A_quick_hero_who_turns_back_no_longer_stands_before_everybody()
    {
        // With a speed potion the hero becomes a bear before its cut-in is over, in which it is drawn before all others.
        const int Bear = 1014;
        using var duel = new Sparring(new DuelTrial([Bear], Enemies, Level: 50, Grade: 2));
        Tov_Soldier_Hero hero = duel.Squad[0];
        Animator own = hero.anim;
        hero.SetSpeedChange(seconds: 3, factor: 2);
        duel.AllowSkills(hero);
        duel.Run(Minute, until: () => hero.anim != own);
        Assert.NotEqual(own, hero.anim);
        duel.Run(Minute, until: () => hero.anim == own);
        Assert.False(own.Get<Tov_ObjectSorting>()!.setOrder);
    }
}
