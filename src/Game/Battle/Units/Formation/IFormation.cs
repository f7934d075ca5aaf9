using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A formation that places units for a map.</summary>
public interface IFormation
{
    /// <summary>Places units under the map's roots.</summary>
    void SetUnit(Node playerRoot, Node enemyRoot);
}
