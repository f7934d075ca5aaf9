using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The rules of one mode of battle. The conductor calls the methods in the order in which they stand here, at the moment that each one names.</summary>
public class Tov_GameScene(Tov_SceneController controller)
{
    /// <summary>The clock's scale while the player has speeded the battle up.</summary>
    public const float FastSpeed = 1.5f;

    protected readonly Tov_SceneController sceneController = controller;

    /// <summary>Makes the map. Called only when the scene has none.</summary>
    public virtual Node? Load() => null;

    /// <summary>Map and camera are there.</summary>
    public virtual void Init()
    {
    }

    /// <summary>The squad stands on its places.</summary>
    public virtual void Ready()
    {
    }

    /// <summary>The fight begins.</summary>
    public virtual void GameStart()
    {
    }

    /// <summary>The fight is decided. The mode fills in the result, reports it, and then calls the conductor's <see cref="Tov_SceneController.SetResultUI"/>.</summary>
    public virtual void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
    }

    /// <summary>Called in each frame, so that the mode can end the battle.</summary>
    public virtual void CheckGameEnd()
    {
    }

    /// <summary>Somebody has fallen, but still lies on the field.</summary>
    public virtual void CountFall(Tov_Soldier soldier)
    {
    }

    /// <summary>A unit left the field.</summary>
    /// <param name="side">Its side.</param>
    /// <param name="isHero">It was a hero.</param>
    /// <param name="invenKey">The inventory key of a player's hero, the unit id of an enemy's, 0 for soldiers.</param>
    public virtual void killUnit(Tov_SideLayer side, bool isHero, int invenKey)
    {
    }

    /// <summary>A hero of the player is ready and near enough: an automatic one, or one whose slot was pressed before its skill reached anybody.</summary>
    public virtual void AutoSkill(Tov_Soldier_Hero hero) => (sceneController.gameUI as HeroSlotsUI)?.AutoSkill(hero);

    /// <summary>What the player loses by leaving before the end; null when that costs nothing. Ask <see cref="Tov_SceneController.LeavingCosts"/>.</summary>
    public virtual Loss? LeavingCosts() => null;

    /// <summary>Whether a battle that breaks off because the program ends can begin again within the hour without being paid twice.</summary>
    public virtual bool IsOwed => false;

    /// <summary>The player leaves the battle: changes to the scene and menu of the mode.</summary>
    public virtual void Leave()
    {
    }
}
