/*
 * Adds two public counters, starting at 0, to Tov_GameScene's unchanged default rules.
 */
namespace Hollin.TovRPG;

/// <summary>The guild raid.</summary>
public sealed class Tov_RaidScene(Tov_SceneController controller) : Tov_GameScene(controller)
{
    public int killBoss;
    public int killSoldier;
}
