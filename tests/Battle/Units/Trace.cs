/*
 * Prints a small battle as text for reading by eye and asserts nothing, so it fails only if
 * something throws.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class Trace
{
    [Fact]
    public void Show()
    {
        using var battle = new BattleStage();
        for (int i = 0; i < 2; i++)
        {
            battle.Add(Tov_SideLayer.Player, -6, i, numbers: static status => status.attack = 30);
            battle.Add(Tov_SideLayer.Enemy, 6, i);
        }

        battle.Add(Tov_SideLayer.Player, -8, 0, kind: BattleStage.Archer);
        // Subscribed after the units are added, so messages logged before that are not printed.
        battle.Stage.Logged += (k, m, t) => Console.WriteLine($"LOG {k} {m} {t}");
        battle.Fight();
        // At 60 frames a second this covers 15 seconds, printed four times a second.
        for (int f = 0; f < 900; f++)
        {
            battle.Stage.RunFrame();
            if (f % 15 == 0)
            {
                // After the health, + marks a dead unit and j a jumping one.
                Console.WriteLine($"{f,4} " + string.Join(" | ", battle.Units.GetUnits(Tov_SideLayer.Player).Concat(battle.Units.GetUnits(Tov_SideLayer.Enemy)).Select(s => $"{s.Node.Position.X:0.0},{s.Node.Position.Y:0.0} {s.sfsm.curStateName} {s.anim.State} {s.status.health:0}{(s.isDead ? "+" : "")}{(s.isJump ? "j" : "")}")));
            }
        }
    }
}
