using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A formation of the first battle, of duels or of the guild war. The other modes have <see cref="Tov_StartFomation"/> and <see
/// cref="Tov_RaidStartFormation"/>, which place only the player's squad.
/// </summary>
public interface IFormation
{
    /// <summary>Places units under the map's roots.</summary>
    void SetUnit(Node playerRoot, Node enemyRoot);
}
