using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class FightTests
{
    [Fact]
    public void Two_groups_meet_fight_die_and_leave()
    {
        using var battle = new BattleStage();
        for (int i = 0; i < 3; i++)
        {
            battle.Add(Tov_SideLayer.Player, -10, i, numbers: static status => status.attack = 30);
            battle.Add(Tov_SideLayer.Enemy, 10, i);
        }

        battle.Fight();
        bool over = battle.Stage.RunUntil(() => battle.Units.GetActiveUnitCount(Tov_SideLayer.Enemy) == 0, 60 * 60);
        Assert.True(over);
        Assert.Equal(3, battle.Units.GetActiveUnitCount(Tov_SideLayer.Player));
    }
}
