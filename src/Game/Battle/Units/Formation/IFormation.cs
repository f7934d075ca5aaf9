using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A formation that a map knows nothing about but that it places units.</summary>
public interface IFormation
{
    /// <summary>Places units under the map's roots.</summary>
    void SetUnit(Node playerRoot, Node enemyRoot);
}
