using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The square of cells around the player's ship that it can sail to, or attack. Land, and what lies behind it, is left out.</summary>
public sealed class Tov_MoveTile : Component
{
    /// <summary>How far the range reaches in each direction, in cells.</summary>
    public int reach;

    /// <summary>The cells of the range. The template has the first one.</summary>
    public List<Tov_RangeCell> tiles = [];

    private Tov_MapCell[] covered = [];

    public bool Covers(Tov_MapCell cell) => Node.IsActive && covered.Contains(cell);

    /// <summary>Whether a cell lies in the range of a ship, also while the range doesn't show.</summary>
    public bool Reaches(Tov_MapCell ship, Tov_MapCell cell, Tov_MapCellManager sea) =>
        cell != ship && cell.DistanceTo(ship) <= reach && sea.IsClear(ship, cell);

    /// <param name="ship">The cell of the player's ship.</param>
    /// <param name="sea">All cells.</param>
    /// <param name="hasShip">Says whether a ship lies on a cell, which then has another colour. For an attack only enemies count.</param>
    public void Show(Tov_MapCell ship, Tov_MapCellManager sea, Func<Tov_MapCell, bool> hasShip)
    {
        covered = [.. sea.cells.Where(cell => Reaches(ship, cell, sea))];
        Node.SetActive(true);
        tiles.ShowEach(covered, (tile, cell) => tile.Show(cell, ship, hasShip(cell)));
    }

    /// <summary>Hides the cells of the range that are too far from the ship. Reserved: no screen calls it.</summary>
    /// <param name="ring">The ring from which on they are hidden.</param>
    public void SetTitleRange(int ring) => tiles.FindAll(tile => tile.rangeIndex >= ring).ForEach(static tile => tile.Node.SetActive(false));

    /// <summary>Hides the range.</summary>
    public void InitTiles() => Node.SetActive(false);
}

/// <summary>One cell of a range.</summary>
public sealed class Tov_RangeCell : Component
{
    /// <summary>By how much each ring is paler than the one inside it, which shows the steps of a move's price.</summary>
    private const float Fading = 0.1f;

    public SpriteView spTile;
    public Colour free, occupied;

    /// <summary>The ring of the range in which the cell lies. The one around the ship is 0.</summary>
    [State]
    public int rangeIndex;

    public void Show(Tov_MapCell cell, Tov_MapCell ship, bool isOccupied)
    {
        rangeIndex = cell.DistanceTo(ship) - 1;

        // Tours and tests find the cells by their names, such as "cell+1-2".
        Node.Name = isOccupied ? "takenCell" : $"cell{cell.axis.X - ship.axis.X:+0;-0}{cell.axis.Y - ship.axis.Y:+0;-0}";
        Node.LocalPosition = cell.Position;
        spTile.Colour = isOccupied ? occupied : free.WithAlpha(free.A - (Fading * rangeIndex));
    }
}
