/*
 * Gives a battle one type to report to: heroes that are set, hit, fall or revive, skills, pauses
 * and the soldiers' charge. The virtual methods have empty bodies, so a derived screen overrides
 * only those it shows and needn't call the base.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a battle.</summary>
public class Tov_GameUI : Component
{
    /// <summary>Numbers, labels and bubbles hang here.</summary>
    public Node? uiPosition;

    public Node? finishEffect;

    public virtual void Init()
    {
    }

    /// <summary>
    /// Returns null unless a derived screen overrides it, so callers must allow for no node.
    /// </summary>
    public virtual Node? SetNaviActive(bool isEnemy, bool isHero, int heroId) => null;

    public virtual void SetHero(Tov_Soldier_Hero hero)
    {
    }

    public virtual void DeadHero(int slot, Tov_SideLayer side)
    {
    }

    public virtual void HitHero(int slot, Tov_SideLayer side)
    {
    }

    public virtual void SkillReady(Tov_Soldier_Hero hero)
    {
    }

    public virtual void SkillCast(Tov_Soldier_Hero hero)
    {
    }

    public virtual void SkillEnd()
    {
    }

    public virtual void SkillRemove(int index)
    {
    }

    public virtual void SkillBack(Tov_Soldier_Hero hero, int index)
    {
    }

    /// <summary>
    /// Takes no side, unlike DeadHero, so the slot number alone must identify the hero.
    /// </summary>
    public virtual void ReviveHero(int slotNum)
    {
    }

    public virtual void Reset()
    {
    }

    public virtual void GameReady()
    {
    }

    public virtual void GameStart()
    {
    }

    public virtual void PauseGame()
    {
    }

    public virtual void SoldierAdd()
    {
    }

    public virtual void SoldierCool(float amount)
    {
    }

    public virtual void SoldierCoolEnd()
    {
    }

    /// <summary>
    /// Not virtual, so a call through this type runs this body, whatever the derived screen.
    /// </summary>
    public void CreateDamageNumber(Node target, int dmg, bool bHero)
    {
    }

    public void SetSoldierKill(Node target)
    {
    }

    public void SetEnemyEventPanel(Tov_Soldier soldier, int type)
    {
    }

    public void SetPlayerEventPanel(Tov_Soldier soldier, int type)
    {
    }
}
