using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Skills;

public sealed class RunnerTests
{
    [Fact]
    public void A_runner_hits_a_unit_again_only_after_it_has_left_the_whole_unit_behind()
    {
        using var battle = new BattleStage(mode: Tov_SceneGameType.Test);
        Tov_Soldier foe = battle.Add(Tov_SideLayer.Enemy, 0);
        Node skill = battle.Stage.Create("Skill");
        skill.Add<Tov_ActiveSkill>();
        Counter effect = skill.Add<Counter>();

        // It stands still, and the unit moves.
        Node weapon = battle.Stage.Create("Runner");
        weapon.Add<BoxCollider>().Size = new Vector2(4, 12);
        Tov_Summon_Pic runner = weapon.Add<Tov_Summon_Pic>();
        runner.speed = 0;
        runner.targetLayer = Tov_SideLayer.Enemy;
        runner.skillEffect = [effect];
        runner.SummonIn();
        battle.Stage.RunFrame();
        Assert.Equal(1, effect.Hits);

        // Somebody who is thrown high has the feet above the runner for a moment, while the body is still drawn inside it.
        foe.Node.Position = new Vector2(0, 8);
        foe.anim.Node.Position = Vector2.Zero;
        battle.Stage.RunFrame();
        foe.Node.Position = foe.anim.Node.LocalPosition = Vector2.Zero;
        battle.Stage.RunFrame();
        Assert.Equal(1, effect.Hits);

        // The second hit is for a unit that was thrown ahead and caught up with.
        foe.Node.Position = new Vector2(8, 0);
        battle.Stage.RunFrame();
        foe.Node.Position = Vector2.Zero;
        battle.Stage.RunFrame();
        Assert.Equal(2, effect.Hits);
    }

    private sealed class Counter : Tov_ActiveSkill_Effect
    {
        public int Hits { get; private set; }

        public override IEnumerator<Wait> EffectApply(Tov_Soldier target)
        {
            Hits++;
            yield break;
        }
    }
}
