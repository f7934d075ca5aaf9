using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A small map of the whole sea with a dot for each ship. A press on it, or a drag, moves the view there.</summary>
public sealed class Tov_WarUIMiniMap : Component
{
    /// <summary>The width of a cell on this map, in screen units.</summary>
    private const float UnitsForCell = 10;

    /// <summary>The dots of the allies, of the enemies, and of sunk allies.</summary>
    public List<Picture> myPos = [], enemyPos = [], deadPos = [];

    public Picture shipPos;
    public List<Picture> isles = [];

    /// <summary>The place of the sea at which the player holds the pointer on this map, or null.</summary>
    public Vector2? PointedAt => IsPressed ? shipPos.Node.Parent!.ToLocal(Stage.Input.Pointer) / UnitsForCell : null;

    /// <summary>Whether the pointer went down on this map and is still held.</summary>
    private bool IsPressed => Stage.Input.IsHeld && Stage.Input.Selected?.GetAbove<Tov_WarUIMiniMap>() == this;

    public void ShowIsles(Tov_MapCellManager sea) => isles.ShowEach(sea.Isles(), static (dot, isle) =>
    {
        Put(dot, isle.Middle);
        dot.Node.Place!.Size = new Vector2(isle.Width * UnitsForCell);
    });

    public void SetMyPos(IEnumerable<Vector2> places) => myPos.ShowEach(places, Put);

    public void SetEnemyPos(IEnumerable<Vector2> places) => enemyPos.ShowEach(places, Put);

    public void SetDeadPos(IEnumerable<Vector2> places) => deadPos.ShowEach(places, Put);

    public void SetShipPos(Vector2 place) => Put(shipPos, place);

    private static void Put(Picture dot, Vector2 place) => dot.Node.Place!.Position = place * UnitsForCell;
}
