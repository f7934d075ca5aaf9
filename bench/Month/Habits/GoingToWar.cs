using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Month;

/// <summary>Names its squad before a guild war. During the war it sails towards the nearest enemy and attacks once.</summary>
internal sealed class GoingToWar(Visit visit) : GuildHabit(visit)
{
    private static Tov_GuildWarManager War => Player.guildWarManager;

    public override void Follow()
    {
        ToIsland();
        if (War.warState == Tov_GuildWarManager.WarState.setting && !PlayerSquad.War.Matches(Company.Squad))
        {
            Ways.Open<Tov_GuildWarMatch>("warDoor");
            Ways.Arrange(Ways.Open<Tov_Popup_GuildWarFomation>("setSquad").editor, Company.Squad);
            Hands.Confirm<Tov_Popup_GuildWarFomation>();
        }
        else if (War.warState == Tov_GuildWarManager.WarState.war && PlayerSquad.War.IsFull)
        {
            Sail(Ways.Open<Tov_WarMap>("warDoor"));
        }
    }

    private void Sail(Tov_WarMap sea)
    {
        Hands.Await("the sea", () => sea.bInit);
        while (War.myInfo is { state: Tov_GuildWarUser.WarState.stand } && NearestEnemy(sea) is { } enemy)
        {
            if (sea.shipCell.DistanceTo(enemy) <= sea.attackTiles.reach)
            {
                Order(sea, "attack", sea.attackTiles, enemy, "fight");
                Ways.Arrange(Hands.Popup<Tov_Popup_GuildWarSlot>().editor, Company.Squad);
                Fight("Popup_GuildWarSlot/ok");
                return;
            }

            if (StepTowards(sea, enemy) is not { } step)
            {
                return;
            }

            Order(sea, "move", sea.moveTiles, step, "setSail");
            Hands.Await("the ship to arrive", () => Hands.TopPopup != null);
            Hands.Dismiss();
            Hands.Settle();
        }
    }

    private static Tov_MapCell? NearestEnemy(Tov_WarMap sea) => War.enemyGuild.members
        .Where(static enemy => enemy.state is not (Tov_GuildWarUser.WarState.dead or Tov_GuildWarUser.WarState.battle))
        .Select(enemy => sea.cellManager.Cell(enemy.cellIndex)).MinBy(sea.shipCell.DistanceTo);

    /// <summary>The free cell nearest to the enemy that the fuel reaches. A move takes one more than its cells.</summary>
    private static Tov_MapCell? StepTowards(Tov_WarMap sea, Tov_MapCell enemy)
    {
        int reach = Math.Min(sea.moveTiles.reach, War.fuelCount - 1);
        int[] taken = [.. War.enemyGuild.members.Concat(War.ourGuild.members).Select(static member => member.cellIndex)];
        return sea.cellManager.cells
            .Where(cell => cell.DistanceTo(sea.shipCell) <= reach && cell.DistanceTo(enemy) < sea.shipCell.DistanceTo(enemy) && !taken.Contains(cell.index))
            .MinBy(cell => Vector2.Distance(cell.axis, enemy.axis));
    }

    private void Order(Tov_WarMap sea, string order, Tov_MoveTile range, Tov_MapCell cell, string confirmation)
    {
        Hands.TapUntil("myShip", () => sea.mapUI.btnType == WarPanel.Ship);
        Hands.Tap(order);
        Hands.TapUntil("a cell of the sea", () => range.tiles.Find(tile => tile.Node.IsActive && tile.Node.LocalPosition == cell.Position)?.Node, () => sea.mapUI.IsActionButton);
        Hands.Tap(confirmation);
    }
}
