using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The whole sea in small, with a dot for each ship.</summary>
public sealed class Tov_WarUIMiniMap : Component
{
    private const float UnitsForCell = 10;

    /// <summary>The dots of the allies and of the enemies.</summary>
    public List<Picture> myPos = [], enemyPos = [];

    public Picture shipPos;

    /// <summary>Takes places in the world.</summary>
    public void Show(IEnumerable<Vector2> allies, IEnumerable<Vector2> enemies, Vector2 ship)
    {
        myPos.ShowEach(allies, Put);
        enemyPos.ShowEach(enemies, Put);
        Put(shipPos, ship);
    }

    private static void Put(Picture dot, Vector2 place) => dot.Node.Place!.Position = place * UnitsForCell;
}
