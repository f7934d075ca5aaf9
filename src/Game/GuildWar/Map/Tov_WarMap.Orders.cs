using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The orders for the player's own ship: selecting it, and choosing a cell or an enemy.
public sealed partial class Tov_WarMap
{
    /// <summary>The zoom at which the whole range of a move can be seen between the panels.</summary>
    private const float MoveZoom = 4.7f;

    public Tov_MoveTile moveTiles, attackTiles;

    /// <summary>The marks on the selected ship, on the chosen enemy and on the chosen cell.</summary>
    public Node selectShipPanel, selectPointerPanel, selectTilePanel;

    /// <summary>The cell to which the player wants to sail, or on which the chosen enemy lies.</summary>
    [State]
    public Tov_MapCell? targetCell;

    /// <summary>The enemy that the player has chosen.</summary>
    public Tov_GuildWarUser? TargetUser => War.battleEnemyInfo;

    /// <summary>Whether the player has selected something or is looking at a range.</summary>
    public bool HasOrders => HasSelection || moveTiles.Node.IsActive || attackTiles.Node.IsActive;

    /// <summary>Whether the player has selected the ship, a cell or an enemy, so that the buttons for it show.</summary>
    private bool HasSelection => mapUI.IsActionButton;

    /// <summary>Whether an enemy lies in the range of an attack, while that range shows.</summary>
    public bool HasTargets => War.enemyGuild.members.Any(enemy => IsInSight(enemy) && attackTiles.Covers(cellManager.Cell(enemy.cellIndex)));

    /// <summary>Whether the present view shows a ship on the cell below that of a member.</summary>
    public bool HasShipBelow(Tov_GuildWarUser member)
    {
        Tov_MapCell? below = cellManager.cells.ElementAtOrDefault(member.cellIndex + Tov_MapCellManager.maxSizeX);
        return below != null && ShowsShipOn(below);
    }

    /// <summary>Acts on a tap on the sea.</summary>
    public void GetMouseTouch()
    {
        if (isGliding || cellManager.CellAt(Stage.Input.PointerInWorld) is not { } cell)
        {
            return;
        }

        if (viewEnemyField)
        {
            TapInEnemyView(cell);
        }
        else
        {
            Tap(cell);
        }
    }

    /// <summary>Tells that no ship takes orders in the enemy's view.</summary>
    private void TapInEnemyView(Tov_MapCell cell)
    {
        if (ShowsShipOn(cell))
        {
            Popups.Toast(Tov_Language.STR("value_Guild_war_only_looking"));
        }
    }

    private void Tap(Tov_MapCell cell)
    {
        Tov_GuildWarUser? enemy = MemberOn(cell, War.enemyGuild);
        if (cell == shipCell)
        {
            SelectShip();
        }
        else if (moveTiles.Covers(cell))
        {
            SelectMoveTile(cell);
        }
        else if (enemy != null && attackTiles.Covers(cell))
        {
            SelectAttack(enemy);
        }
        else if ((MemberOn(cell, War.ourGuild) ?? enemy) is { } member)
        {
            mapUI.RequestUserInfo(member);
        }
        else
        {
            TapOpenSea(cell);
        }
    }

    /// <summary>Tells why the ship doesn't sail to the cell, or how it gets the card that floats there, and takes back what the player has selected.</summary>
    private void TapOpenSea(Tov_MapCell cell)
    {
        if (moveTiles.Node.IsActive)
        {
            bool isIsle = cell.type >= GuildWarMapData.FirstIsle;
            bool isTooFar = !isIsle && cell.DistanceTo(shipCell) > moveTiles.reach;
            Popups.Toast(Tov_Language.STR(isTooFar ? "value_Guild_war_move_far" : "value_Guild_war_move_invalid"));
        }
        else if (Array.Exists(War.eventList, card => card.IsFloating && card.cellIndex == cell.index))
        {
            Popups.Toast(Tov_Language.STR("value_Guild_war_pick_up"));
        }

        ClearOrders();
    }

    /// <summary>Selects the player's ship, so that its buttons show. If something is selected already, this changes nothing.</summary>
    private void SelectShip()
    {
        if (Me.state != MemberState.stand)
        {
            // The ship takes no orders yet, so the player reads what it is doing.
            Popups.Refuse(WarTexts.Action(Me));
        }
        else if (!HasSelection)
        {
            ClearOrders();

            // The arrow that points at the ship has done its work.
            isGuiding = false;
            UpdateGuideArrow();
            Mark(selectShipPanel, shipCell, WarPanel.Ship);
        }
    }

    private void SelectMoveTile(Tov_MapCell cell)
    {
        Tov_GuildWarUser? other = MemberOn(cell, War.enemyGuild) ?? MemberOn(cell, War.ourGuild);
        if (other != null)
        {
            Popups.Refuse(Tov_Language.STR("value_Guild_war_move_other"));
            if (other.enemy)
            {
                return;
            }

            // An ally may sail away at any moment. So for its cell this was only a warning: the player can still choose it, and the server decides.
        }

        targetCell = cell;

        // For a cell straight above or below, the ship looks to the left.
        ship.SetShipDirection(cell.axis.X > shipCell.axis.X ? MapSide.Right : MapSide.Left);

        // The screen shows the price, which depends on the distance. The nearest cells are in ring 0.
        mapUI.SelectMoveCell(cell.DistanceTo(shipCell) - 1);
        Mark(selectTilePanel, cell, WarPanel.Move);
    }

    private void SelectAttack(Tov_GuildWarUser enemy)
    {
        if (enemy.state == MemberState.battle)
        {
            Popups.Refuse(Tov_Language.STR("value_Guild_war_battle_enemy_battle"));
        }
        else
        {
            ChooseEnemy(enemy);
        }
    }

    /// <summary>Whether the player's ship can attack a member now, so that no order has to come first.</summary>
    public bool CanAttack(Tov_GuildWarUser member) => IsInReach(member) && Me.state == MemberState.stand && !isGliding;

    /// <summary>Whether a member is an enemy whom the player's ship can attack from where it lies, as soon as it is ready.</summary>
    public bool IsInReach(Tov_GuildWarUser member) =>
        member is { enemy: true, state: not (MemberState.battle or MemberState.dead) }
        && !viewEnemyField
        && attackTiles.Reaches(shipCell, cellManager.Cell(member.cellIndex), cellManager);

    /// <summary>Marks an enemy as the one whom the player wants to attack, and opens the buttons for it.</summary>
    public void ChooseEnemy(Tov_GuildWarUser enemy)
    {
        Tov_MapCell cell = cellManager.Cell(enemy.cellIndex);
        targetCell = cell;
        War.battleEnemyInfo = enemy;
        SelectShipClear();
        FaceTowards(cell);
        Mark(selectPointerPanel, cell, WarPanel.Attack);
    }

    /// <summary>Puts a mark on a cell and opens the buttons for what the player has selected there.</summary>
    private void Mark(Node mark, Tov_MapCell cell, WarPanel panel)
    {
        mark.LocalPosition = cell.Position;
        mark.SetActive(true);
        mapUI.OpenButtonPanel(panel);
        Tov_SoundManager.Play(SoundId.Tap);
    }

    /// <summary>Shows or hides the cells to which the ship can sail, and moves the view so that all of them can be seen.</summary>
    public void SetMoveTile(bool show)
    {
        ShowRange(moveTiles, show);
        if (show)
        {
            mapCamera.GlideTo(shipCell.Position, leastZoom: MoveZoom);
        }
    }

    public void SetAttackTile(bool show) => ShowRange(attackTiles, show);

    /// <summary>Hides the mark on the selected ship.</summary>
    public void SelectShipClear() => selectShipPanel.SetActive(false);

    /// <summary>Hides the mark on the cell that was chosen for a move.</summary>
    public void ClearMoveRoute() => selectTilePanel.SetActive(false);

    /// <summary>Hides the mark on the chosen enemy.</summary>
    public void ClearAttack() => selectPointerPanel.SetActive(false);

    /// <summary>
    /// Takes back whatever the player has selected, and closes its buttons. <see cref="targetCell"/> and <see cref="TargetUser"/> stay, for a move or an
    /// attack that begins now.
    /// </summary>
    public void ClearOrders()
    {
        SetMoveTile(show: false);
        SetAttackTile(show: false);
        SelectShipClear();
        ClearMoveRoute();
        ClearAttack();
        mapUI.OpenButtonPanel(WarPanel.None);
    }

    /// <summary>Whether the present view shows a ship of either guild on a cell.</summary>
    private bool ShowsShipOn(Tov_MapCell cell) => (MemberOn(cell, Shown.ourGuild) ?? MemberOn(cell, Shown.enemyGuild)) != null;

    private static Tov_GuildWarUser? MemberOn(Tov_MapCell cell, Tov_GuildWarGuild side) =>
        Array.Find(side.members, member => member.cellIndex == cell.index && IsInSight(member));

    private void ShowRange(Tov_MoveTile range, bool show)
    {
        if (show)
        {
            // Allies are in the way of a move, but can't be attacked.
            Tov_GuildWarGuild[] sides = range == moveTiles ? [War.enemyGuild, War.ourGuild] : [War.enemyGuild];
            range.Show(shipCell, cellManager, cell => Array.Exists(sides, side => MemberOn(cell, side) != null));
        }
        else
        {
            range.InitTiles();
        }
    }

    /// <summary>
    /// Brings the ranges up to date after news of the enemies' places. The orders are taken back if the ship was sunk meanwhile, or if the chosen enemy has left
    /// its cell.
    /// </summary>
    private void RenewOrders()
    {
        ShowRange(moveTiles, moveTiles.Node.IsActive);
        ShowRange(attackTiles, attackTiles.Node.IsActive);
        bool hasLostTarget = mapUI.btnType == WarPanel.Attack && MemberOn(targetCell!, War.enemyGuild) == null;
        if (Me.state != MemberState.stand || hasLostTarget)
        {
            ClearOrders();
        }
    }
}
