using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class ShotTests
{
    [Fact]
    public void Arrows_land_where_the_target_stands_and_each_deals_its_own_hit()
    {
        using var battle = new BattleStage();
        Tov_Soldier archer = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Archer, numbers: static status => status.criticalChance = 1);

        // Nothing pushes the target out of the second arrow's way.
        Tov_Soldier target = battle.Add(Tov_SideLayer.Enemy, 7, numbers: static status => status.regKnockBack = 100);
        Tov_Soldier friend = battle.Add(Tov_SideLayer.Player, 3);
        archer.targetObject = target.Node;
        archer.MakeDamageInfo();
        archer.Strike();
        archer.Strike();
        Assert.Equal(100, target.status.health);
        battle.Stage.RunSeconds(1.5f);

        // Two critical hits of 20. Both arrows are back among the 50 of the archer's pool.
        Assert.Equal((100 - (2 * 20), 100), (target.status.health, friend.status.health));
        Assert.Equal(50, kObjectPool.Instance.GetPoolItem($"{Tov_Arrow.Pool}{BattleStage.Archer}")!.poolList.Count);
    }

    [Fact]
    public void An_arrow_that_hits_nobody_sticks_in_the_ground_until_it_fades()
    {
        using var battle = new BattleStage();
        Tov_Soldier archer = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Archer);
        Tov_Soldier target = battle.Add(Tov_SideLayer.Enemy, 7);
        archer.targetObject = target.Node;
        archer.MakeDamageInfo();
        archer.Strike();
        target.Node.Position = new Vector2(-7, 0);
        battle.Stage.RunSeconds(1);
        Node arrow = battle.Stage.Find<Tov_Arrow>()!.Node;
        Assert.Equal(Vector2.Zero, arrow.Get<Body>()!.Velocity);
        battle.Stage.RunSeconds(1.5f);
        Assert.False(arrow.IsActive);
        Assert.Equal(100, target.status.health);
    }

    [Fact]
    public void Each_kind_of_archer_shoots_its_own_arrows()
    {
        using var battle = new BattleStage();
        Tov_Soldier target = battle.Add(Tov_SideLayer.Enemy, 7);
        var archer = (Tov_Ranger)battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Archer);

        // The small content of these tests has one kind of archer. A copy with another id and other arrows is a second kind.
        Tov_Ranger crossbowman = battle.Stage.Copy(archer.Node).Get<Tov_Ranger>()!;
        crossbowman.unit.id = 20;
        crossbowman.projectileTemplate = battle.Stage.Copy(archer.projectileTemplate);
        crossbowman.projectileTemplate.Tag = "bolt";
        crossbowman.SetSoldier();
        Assert.Equal(["", "bolt"], new[] { archer, crossbowman }.Select(Shoot));

        string Shoot(Tov_Ranger shooter)
        {
            shooter.targetObject = target.Node;
            shooter.MakeDamageInfo();
            shooter.Strike();
            return battle.Stage.Roots.SelectMany(static root => root.GetAllBelow<Tov_Arrow>()).Single(arrow => arrow.host == shooter.Node).Node.Tag;
        }
    }

    /// <summary>The bow is so high up that an arrow which flew straight on would pass over a hero close by.</summary>
    /// <param name="depth">The hero's place on the floor: 0 beside the archer, and below 0 further to the front.</param>
    /// <param name="isBoss">Whether the archer is a boss, or only as tall as one.</param>
    [Theory]
    [InlineData(0, true)]
    [InlineData(-2, true)]
    [InlineData(-2, false)]
    public void Arrows_from_high_up_hit_heroes_who_stand_close(float depth, bool isBoss)
    {
        using var battle = new BattleStage();
        Tov_Soldier hero = battle.Add(Tov_SideLayer.Player, 0, depth);
        var giant = (Tov_Ranger_Hero)battle.Add(Tov_SideLayer.Enemy, 6, kind: BattleStage.HeroArcher);
        giant.isBoss = isBoss;
        giant.bossScale = 1;
        giant.unit.height = 3;
        giant.targetObject = hero.Node;
        giant.projectilePos = battle.Stage.Create("bow");
        giant.projectilePos.Position = giant.Node.Position + new Vector2(0, 1.7f);
        giant.MakeDamageInfo();
        giant.Strike();
        battle.Stage.RunSeconds(1.5f);
        Assert.True(hero.status.health < 100, "The arrow flew over the hero.");
    }

    [Fact]
    public void A_skills_bullet_flies_through_and_tells_whom_it_strikes()
    {
        using var battle = new BattleStage();
        battle.UseField(width: 30);
        battle.Add(Tov_SideLayer.Player, 2);

        // A wave that still waits for its turn stands in the way.
        battle.Prepare("P_Later", 1).Node.SetActive(true);
        for (int x = 3; x <= 12; x += 3)
        {
            battle.Add(Tov_SideLayer.Enemy, x);
        }

        battle.Stage.RunSeconds(1);
        var struck = new List<float>();
        Node shot = battle.Stage.Create("Bullet");
        shot.Position = new Vector2(0, 0.5f);
        shot.Add<CircleCollider>().Radius = 0.1f;
        shot.Add<Body>().GravityScale = 0;
        Tov_Bullet bullet = shot.Add<Tov_Bullet>();
        (bullet.through, bullet.targetTag) = (true, "EnemyBody");
        bullet.skillShot = unit => struck.Add(unit.Position.X);
        battle.Stage.RunSeconds(1);
        Assert.False(shot.IsDestroyed);

        // The bullet flies 12 units in a second, and can't hit again within 0.3 seconds. So it passes the second and the fourth enemy.
        battle.Stage.RunSeconds(1);
        Assert.Equal([3, 9], struck);
        Assert.True(shot.IsDestroyed);
    }
}
