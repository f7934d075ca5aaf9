using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The rules of one mode of battle. The conductor and the units call each method at the moment that it names.</summary>
public class Tov_GameScene(Tov_SceneController controller)
{
    /// <summary>The clock's scale while the player has speeded the battle up.</summary>
    public const float FastSpeed = 1.5f;

    protected readonly Tov_SceneController sceneController = controller;

    /// <summary>Makes the map, for a scene that has none.</summary>
    public virtual Node? Load() => null;

    /// <summary>Runs when map and camera are there.</summary>
    public virtual void Init()
    {
    }

    /// <summary>Runs when the squad stands on its places.</summary>
    public virtual void Ready()
    {
    }

    /// <summary>Runs when the fight begins.</summary>
    public virtual void GameStart()
    {
    }

    /// <summary>
    /// Runs when the fight is decided. The mode fills in the result, reports it, and then calls the conductor's <see
    /// cref="Tov_SceneController.SetResultUI"/>.
    /// </summary>
    public virtual void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
    }

    /// <summary>Runs in each frame, so that the mode can end the battle.</summary>
    public virtual void CheckGameEnd()
    {
    }

    /// <summary>
    /// Runs when a unit has fallen but still lies on the field, even if it will come back to life. It doesn't run for a boss who is thrown away and so ends the
    /// battle.
    /// </summary>
    public virtual void CountFall(Tov_Soldier soldier)
    {
    }

    /// <summary>Runs when a unit has left the field, because it has fled or some time after it fell. A hero who comes back to life stays there.</summary>
    /// <param name="side">Its side.</param>
    /// <param name="isHero">Whether it was a hero.</param>
    /// <param name="invenKey">The inventory key of a player's hero, the unit id of an enemy's, 0 for soldiers.</param>
    public virtual void killUnit(Tov_SideLayer side, bool isHero, int invenKey)
    {
    }

    /// <summary>
    /// Casts the skill of one of the player's heroes, who is near enough to its target now. Either the hero casts by itself, or the player has pressed its
    /// slot earlier, when the skill couldn't reach anybody yet.
    /// </summary>
    public virtual void AutoSkill(Tov_Soldier_Hero hero) => sceneController.gameUI?.AutoSkill(hero);

    /// <summary>
    /// What the player loses by leaving before the end, or null for nothing. Screens ask <see cref="Tov_SceneController.LeavingCosts"/> instead, which also
    /// knows whether the battle is already reported.
    /// </summary>
    public virtual Loss? LeavingCosts() => null;

    /// <summary>
    /// Whether the server owes the player the price of this battle if the program ends in the middle of it. The next login then gives it back, if it comes
    /// within a day.
    /// </summary>
    public virtual bool IsOwed => false;

    /// <summary>The text that tells a player who closes the game that the battle is owed.</summary>
    public virtual string OwedText => Tov_Language.STR("value_close_owed");

    /// <summary>Whether one of the player's heroes may fight here. The advice after a defeat doesn't suggest anybody who may not.</summary>
    public virtual bool Admits(Tov_InvenHeroData hero) => true;

    /// <summary>
    /// Adds what only the mode knows of a lost fight, such as the power of both squads. Without the powers, the advice never says that the squad was too weak.
    /// </summary>
    public virtual LostFight Describe(LostFight fight) => fight;

    /// <summary>Skips what comes between the end of the fight and its report, for a player who wants to close the game.</summary>
    public virtual void HurryReport()
    {
    }

    /// <summary>Leaves the battle for the scene and the menu of the mode.</summary>
    public virtual void Leave()
    {
    }
}
