using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// What lies on the sea: cards, ships, their routes and their labels.
public sealed partial class Tov_WarMap
{
    /// <summary>The player's own ship.</summary>
    public Tov_WarShip ship;

    /// <summary>The ships of the player's guild and those of the enemy's, in either view.</summary>
    public List<Tov_WarShip> bluePoint = [], redPoint = [];

    /// <summary>The floating cards.</summary>
    public List<Animator> eventPoint = [];

    /// <summary>
    /// The pieces of the player's route, and those of all other routes that can be seen. The player's has none, as long as the server puts that ship on its new
    /// cell at once.
    /// </summary>
    public List<Tov_MovingLine> moveLineList = [], moveLineMember = [];

    /// <summary>The cell on which the player's ship lies.</summary>
    [State]
    public Tov_MapCell shipCell;

    /// <summary>The cells of a route, from the one that the ship has reached.</summary>
    /// <param name="path">The cells of the whole way, without the one from which the ship set out.</param>
    /// <param name="startCell">The cell that the ship has reached.</param>
    /// <param name="index">The number of cells of the path that the ship has passed.</param>
    public IEnumerable<Tov_MapRoute> GetRoute(Vector2[] path, Tov_MapCell startCell, int index)
    {
        Tov_MapCell[] cells = [startCell, .. path[index..].Select(cellManager.Cell)];
        int last = cells.Length - 1;
        return cells.Select(Piece);

        Tov_MapRoute Piece(Tov_MapCell cell, int i)
        {
            Tov_MapCell before = cells[Math.Max(i - 1, 0)], after = cells[Math.Min(i + 1, last)];
            return new(cell, cell.SideOf(before), cell.SideOf(after), start: i == 0, end: i == last);
        }
    }

    /// <summary>The place of a member's ship on the screen.</summary>
    public Vector2 PointOf(Tov_GuildWarUser member) => mapCamera.mapCamera.WorldToScreen(PositionOf(member));

    /// <summary>Shows the player's ship after a shortcut has changed its times.</summary>
    public void ResetMyInfo()
    {
        SetMap();
        RefreshSoon();
    }

    /// <summary>Shows what the player's ship is doing, and where it faces.</summary>
    public void ShipState()
    {
        ship.ShipRepair(Me.state == MemberState.dead);
        ship.SetSavedDirection();
        UpdateGuideArrow();
        if (Me.state != MemberState.move)
        {
            FaceNeighbour();
        }
    }

    /// <summary>Whether the map shows a member's ship. An enemy who was sunk is hidden.</summary>
    private static bool IsInSight(Tov_GuildWarUser member) => !member.enemy || member.state != MemberState.dead;

    /// <summary>Puts everything on the sea where it is by now: the cards, all ships and their routes, and the dots of the minimap.</summary>
    private void SetMap()
    {
        GuildWarField field = Shown;
        PlaceCards(field.eventList);
        foreach (Tov_GuildWarUser member in field.ourGuild.members.Concat(field.enemyGuild.members))
        {
            member.cellIndex = cellManager.Cell(member.CellAt(Stage.Clock.Now)).index;
        }

        // The viewers are the guild from whose side the war is seen. In the enemy's view that is the enemy's guild.
        Tov_GuildWarUser[] viewers = [.. field.ourGuild.members.Where(static member => member != Me)];
        Tov_GuildWarUser[] opponents = [.. field.enemyGuild.members.Where(IsInSight)];
        PlaceShips(viewers, opponents);
        ship.Node.SetActive(!viewEnemyField);
        if (!viewEnemyField)
        {
            PlaceOwnShip();
            ShowDots(allies: viewers, enemies: opponents);
        }
    }

    private void PlaceCards(Tov_GuildWarEvent[] cards)
    {
        Array.ForEach(cards, card => card.cellIndex = cellManager.Cell(card.axis).index);
        IEnumerable<Tov_GuildWarEvent> floating = cards.Where(static card => card.IsFloating);
        eventPoint.ShowEach(floating, (mark, card) => mark.Node.LocalPosition = cellManager.CellPosition(card.cellIndex));
    }

    /// <summary>Shows the ships of both sides, and the routes of the player's guild. In the enemy's view no ship has one.</summary>
    private void PlaceShips(Tov_GuildWarUser[] viewers, Tov_GuildWarUser[] opponents)
    {
        // The player's guild is blue in either view.
        (Tov_GuildWarUser[] blue, Tov_GuildWarUser[] red) = viewEnemyField ? (opponents, viewers) : (viewers, opponents);
        bluePoint.ShowEach(blue, PlaceShip);
        redPoint.ShowEach(red, PlaceShip);
        moveLineMember.ShowEach(viewers.SelectMany(RouteOf), static (line, piece) => line.SetLine(piece));
        moveLineList.ShowEach(viewEnemyField ? [] : RouteOf(Me), static (line, piece) => line.SetLine(piece));
    }

    private void PlaceOwnShip()
    {
        shipCell = cellManager.Cell(Me.cellIndex);
        ship.Node.LocalPosition = shipCell.Position;
        ShipState();
        RenewOrders();
    }

    /// <summary>Shows the ships on the minimap.</summary>
    private void ShowDots(Tov_GuildWarUser[] allies, Tov_GuildWarUser[] enemies)
    {
        mapUI.miniMap.SetMyPos(allies.Where(static ally => ally.state != MemberState.dead).Select(PositionOf));
        mapUI.miniMap.SetDeadPos(allies.Where(static ally => ally.state == MemberState.dead).Select(PositionOf));
        mapUI.miniMap.SetEnemyPos(enemies.Select(PositionOf));
        mapUI.miniMap.SetShipPos(shipCell.Position);
    }

    private void PlaceShip(Tov_WarShip shown, Tov_GuildWarUser member)
    {
        shown.Node.LocalPosition = PositionOf(member);

        // A resting ship faces left or right by its captain's key, so that it doesn't turn with every piece of news.
        MapSide atRest = int.IsEvenInteger(member.userKey) ? MapSide.Left : MapSide.Right;
        shown.SetShipDirection(RouteOf(member).FirstOrDefault()?.nextState ?? atRest);
        shown.ShipRepair(member.state == MemberState.dead);
        shown.ShipDamage(member.dieSlotCount > 0);
    }

    private Vector2 PositionOf(Tov_GuildWarUser member) => cellManager.CellPosition(member.cellIndex);

    /// <summary>The rest of a ship's way, or nothing for a ship that doesn't sail.</summary>
    private IEnumerable<Tov_MapRoute> RouteOf(Tov_GuildWarUser member)
    {
        if (member.state != MemberState.move || member.route == null)
        {
            return [];
        }

        int passed = member.CellsPassed(Stage.Clock.Now);
        return passed < member.route.Length ? GetRoute(member.route, cellManager.Cell(member.cellIndex), passed) : [];
    }

    /// <summary>
    /// Turns the player's ship to an enemy on one of the four cells beside it. If there are several, the last one in the list counts. Sunk enemies count
    /// too, although the map hides them.
    /// </summary>
    private void FaceNeighbour()
    {
        // The server doesn't tell where enemies sail, so an enemy's start cell is always the one on which it lies.
        Tov_GuildWarUser? neighbour =
            Array.FindLast(War.enemyGuild.members, enemy => Vector2.DistanceSquared(enemy.startCell, shipCell.axis) == 1);
        if (neighbour != null)
        {
            FaceTowards(cellManager.Cell(neighbour.startCell));
        }
    }

    /// <summary>
    /// Turns the player's ship to a cell. At rest it only looks to the left or to the right: to the left for a cell straight above, to the right for one below.
    /// </summary>
    private void FaceTowards(Tov_MapCell cell)
    {
        MapSide side = shipCell.SideOf(cell);
        ship.SetShipDirection(side is MapSide.Right or MapSide.Down ? MapSide.Right : MapSide.Left);
    }

    /// <summary>Moves the labels with their ships.</summary>
    private void PlaceLabels()
    {
        if (viewEnemyField)
        {
            mapUI.SetPlayerUserInfo_EnemyView(enemyField.ourGuild.members);
            mapUI.SetEnemyUserInfo_EnemyView(enemyField.enemyGuild.members.Where(IsInSight));
        }
        else
        {
            mapUI.SetPlayerUserInfo(War.ourGuild.members);
            mapUI.SetEnemyUserInfo(War.enemyGuild.members.Where(IsInSight));
        }
    }
}
