using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The rules of one mode of battle.</summary>
public class Tov_GameScene(Tov_SceneController controller)
{
    protected Tov_SceneController sceneController = controller;

    public virtual Node? Load() => null;

    public virtual void Init()
    {
    }

    public virtual void Ready()
    {
    }

    public virtual void GameStart()
    {
    }

    public virtual void CheckGameEnd()
    {
    }

    /// <summary>A unit left the field.</summary>
    /// <param name="side">Its side.</param>
    /// <param name="isHero">It was a hero.</param>
    /// <param name="invenKey">The inventory key of a player's hero, the unit id of an enemy's, 0 for soldiers.</param>
    public virtual void killUnit(Tov_SideLayer side, bool isHero, int invenKey)
    {
    }

    /// <summary>An automatic hero of the player is ready and near enough.</summary>
    public virtual void AutoSkill(Tov_Soldier_Hero hero)
    {
    }
}

/// <summary>The guild raid.</summary>
public sealed class Tov_RaidScene(Tov_SceneController controller) : Tov_GameScene(controller)
{
    public int killBoss;
    public int killSoldier;
}
