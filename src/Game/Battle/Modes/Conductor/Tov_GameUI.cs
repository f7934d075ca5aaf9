using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a battle: what all modes share, and what the battle tells each of them.</summary>
public partial class Tov_GameUI : Component
{
    /// <summary>In <see cref="ReviveHero"/> the slots of the enemy count from this number on.</summary>
    public const int FirstEnemySlot = 10;

    /// <summary>The effect that covers the screen for a moment when a boss falls.</summary>
    public Node? finishEffect;

    /// <summary>The size of this screen against the sizes in its template. Reserved: nothing asks for it.</summary>
    public Vector2 Scaler => Node.LocalScale;

    /// <summary>The widget to which gathered coins fly, or null on a screen that counts no gold.</summary>
    public virtual Node? GoldTarget => null;

    /// <summary>Whether a boss is being announced.</summary>
    public virtual bool IsBossAlarmOn => false;

    // The course of a battle

    /// <summary>Runs when the battle is being set up, before its map is there.</summary>
    public virtual void Init() => PrepareOverhead();

    /// <summary>Gives a hero its slot on the screen.</summary>
    public virtual void SetHero(Tov_Soldier_Hero hero)
    {
    }

    /// <summary>Runs when both sides stand on the field.</summary>
    public virtual void GameReady()
    {
    }

    /// <summary>Runs when the fight begins.</summary>
    public virtual void GameStart()
    {
    }

    /// <summary>Runs when the squad has set off.</summary>
    public virtual void StartRush()
    {
    }

    /// <summary>Pauses the battle, if this screen can.</summary>
    public virtual void PauseGame()
    {
    }

    /// <summary>Runs when a boss has got the last blow of the battle.</summary>
    public virtual void ShowBossFall() => finishEffect?.SetActive(true);

    /// <summary>Shows the result, after the report was answered.</summary>
    public virtual void GameEnd(Tov_ResultInfo result)
    {
    }

    /// <summary>Makes the screen ready for another battle.</summary>
    public virtual void Reset()
    {
    }

    // Heroes and their slots

    /// <summary>Runs when the hero of a slot was hit.</summary>
    public virtual void HitHero(int slot, Tov_SideLayer side)
    {
    }

    /// <summary>Runs when the hero of a slot has fallen.</summary>
    public virtual void DeadHero(int slot, Tov_SideLayer side)
    {
    }

    /// <summary>Runs when a hero comes back to life. The enemy's slots count from <see cref="FirstEnemySlot"/>.</summary>
    public virtual void ReviveHero(int slotNum)
    {
    }

    /// <summary>Presses the slot of a hero who casts by itself, if this screen has such slots.</summary>
    public virtual void AutoSkill(Tov_Soldier_Hero hero)
    {
    }

    // The casts of heroes. A hero first asks to cast (SkillReady), then casts (SkillCast), and is done when its skill is over (SkillEnd). Only one hero casts
    // at a time. In a duel all who have asked wait in a queue, and SkillRemove and SkillBack tell how it changes. In other battles only the player's heroes
    // ask, and only enemies queue. So there these two methods are about enemies, and the screen isn't told when an enemy's skill is over.

    /// <summary>Runs when a hero asks to cast.</summary>
    public virtual void SkillReady(Tov_Soldier_Hero hero)
    {
    }

    /// <summary>Runs when a hero begins to cast.</summary>
    public virtual void SkillCast(Tov_Soldier_Hero hero)
    {
    }

    /// <summary>Runs when the hero who asked first is done: its skill is over, or it has died before it could cast.</summary>
    public virtual void SkillEnd()
    {
    }

    /// <summary>Runs when a dead hero leaves the queue. The index is its place there.</summary>
    public virtual void SkillRemove(int index)
    {
    }

    /// <summary>Runs when a condition such as a stun sends a hero back to the end of the queue. The index is its place until then.</summary>
    public virtual void SkillBack(Tov_Soldier_Hero hero, int index)
    {
    }

    // Enemies, and what they bring

    /// <summary>Shows the health of the enemy that was hit last.</summary>
    public virtual void SetEnemyGauge(Tov_Soldier unit)
    {
    }

    /// <summary>Shows or hides the announcement of a boss.</summary>
    public virtual void SetBossAlarm(bool enable)
    {
    }

    /// <summary>Makes room for the boss's gauge.</summary>
    public virtual void GaugeDown()
    {
    }

    /// <summary>Runs when an enemy in a raid takes damage.</summary>
    /// <param name="slot">The slot of the hero who has struck, or -1 for damage by anything else, such as poison.</param>
    /// <param name="damage">The damage. A blow counts whole, before the enemy's defence.</param>
    public virtual void SetDamage(int slot, int damage)
    {
    }

    /// <summary>Counts a coin that has reached the <see cref="GoldTarget"/>.</summary>
    public virtual void CountGold()
    {
    }

    // No battle has these: marks of units out of view, groups in reserve, and soldiers whom the player recruits.

    /// <summary>Makes a mark that points to a unit out of view, or gives null on a screen without such marks.</summary>
    public virtual Node? SetNaviActive(bool isEnemy, bool isHero, int heroId) => null;

    /// <summary>Shows on a hero's slot how long a group in reserve still waits, as a part of its whole time.</summary>
    public virtual void ReserveCool(Tov_SideLayer side, int slot, float amount)
    {
    }

    /// <summary>Runs when a recruited soldier has come.</summary>
    public virtual void SoldierAdd()
    {
    }

    /// <summary>Shows how long the next soldier still takes, as a part of the whole time.</summary>
    public virtual void SoldierCool(float amount)
    {
    }

    /// <summary>Runs when the next soldier may come.</summary>
    public virtual void SoldierCoolEnd()
    {
    }
}
