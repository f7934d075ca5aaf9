using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Month;

/// <summary>Names its squad before a guild war. During the war it sails towards the nearest enemy who isn't clearly stronger, and attacks once.</summary>
internal sealed class GoingToWar(Visit visit) : GuildHabit(visit)
{
    /// <summary>The strength up to which an enemy is attacked, as a part of the own power.</summary>
    public const float MostStrength = 1.1f;

    private static Tov_GuildWarManager War => Player.guildWarManager;

    public override void Follow()
    {
        ToHub();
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

    /// <summary>Sails towards the nearest enemy, move by move, until it can be attacked or the fuel is used up.</summary>
    private void Sail(Tov_WarMap sea)
    {
        Hands.Await("the sea", () => sea.bInit);
        while (War.myInfo is { state: Tov_GuildWarUser.WarState.stand } && NearestEnemy(sea) is { } enemy)
        {
            // A touch on the ship shows its buttons, such as "attack" and "move".
            Hands.TapUntil("myShip", () => sea.mapUI.btnType == WarPanel.Ship);
            if (sea.shipCell.DistanceTo(enemy) <= sea.attackTiles.reach && sea.cellManager.IsClear(sea.shipCell, enemy))
            {
                Attack(sea, enemy);
                return;
            }

            Hands.Tap("move");
            if (StepTowards(sea, enemy) is not { } step)
            {
                return;
            }

            if (!TryChoose(sea, sea.moveTiles, step, WarPanel.Move))
            {
                return;
            }

            Hands.Tap("setSail");
            AwaitRest();
        }
    }

    private void AwaitRest()
    {
        Hands.Await("the news of the move", () => Hands.TopPopup != null);
        Hands.Dismiss();
        Hands.Settle();
        Hands.Pass((float)(War.myInfo!.actionEndTime - Hands.Stage.Clock.Now).TotalSeconds);
        Hands.Await("the ship to have rested", static () => War.myInfo.state != Tov_GuildWarUser.WarState.move);
    }

    /// <summary>Attacks an enemy within reach, and fights the battle.</summary>
    private void Attack(Tov_WarMap sea, Tov_MapCell enemy)
    {
        Hands.Tap("attack");
        if (!TryChoose(sea, sea.attackTiles, enemy, WarPanel.Attack))
        {
            return;
        }

        Ways.Arrange(Ways.Open<Tov_Popup_GuildWarSlot>("fight").editor, Company.Squad);

        Hands.Confirm<Tov_Popup_GuildWarSlot>();
        Hands.Pass(1);
        Hands.Settle();

        // If the enemy has sailed away or sunk meanwhile, the game says so, and there is no battle.
        if (Hands.Scene != Tov_GameManager.Scene.GuildWarMap)
        {
            Fight(home: Tov_GameManager.Scene.GuildWarMap);
        }
    }

    /// <summary>
    /// The cell of the nearest enemy who can be attacked and isn't clearly stronger, or null if there is none. Players see the power of each ship below it.
    /// </summary>
    private static Tov_MapCell? NearestEnemy(Tov_WarMap sea)
    {
        float most = SquadRules.Power(PlayerSquad.War.Heroes) * MostStrength;
        IEnumerable<Tov_GuildWarUser> enemies = War.enemyGuild.members
            .Where(enemy => enemy.state is not (Tov_GuildWarUser.WarState.dead or Tov_GuildWarUser.WarState.battle) && enemy.battlePoint <= most);
        return enemies.Select(enemy => sea.cellManager.Cell(enemy.cellIndex)).MinBy(sea.shipCell.DistanceTo);
    }

    /// <summary>The cell nearest to the enemy to which the ship can move now, or null if it can't move.</summary>
    private static Tov_MapCell? StepTowards(Tov_WarMap sea, Tov_MapCell enemy)
    {
        int[] taken = [.. War.enemyGuild.members.Concat(War.ourGuild.members).Select(static member => member.cellIndex)];

        // Each cell takes one unit of fuel.
        bool HasFuelFor(Tov_MapCell cell) => cell.DistanceTo(sea.shipCell) <= War.fuelCount;
        return sea.cellManager.cells
            .Where(cell => sea.moveTiles.Covers(cell) && HasFuelFor(cell) && !taken.Contains(cell.index))
            .MinBy(cell => Vector2.Distance(cell.axis, enemy.axis));
    }

    /// <summary>
    /// Touches a cell until the button for the chosen action shows. The cells that can be chosen are marked with tiles. News can come at any moment, and if
    /// the enemy has sailed away, a touch on the empty cell only hides the tiles. Then this returns false.
    /// </summary>
    private bool TryChoose(Tov_WarMap sea, Tov_MoveTile range, Tov_MapCell cell, WarPanel action)
    {
        Node? TileOnCell() => range.tiles.Find(tile => tile.Node.IsActive && tile.Node.LocalPosition == cell.Position)?.Node;
        Hands.TapUntil("a cell of the sea", TileOnCell, () => sea.mapUI.btnType == action || !range.Node.IsActive);
        return sea.mapUI.btnType == action;
    }
}
