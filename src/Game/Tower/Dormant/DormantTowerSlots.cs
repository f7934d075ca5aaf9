using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Slots that show what a skill costs and how hurt a hero is. Reserved: no screen of the game has them. DormantTowerPopups.cs says why they are kept.

/// <summary>A hero's slot in battle that shows what the skill costs.</summary>
public sealed class Tov_TopInGameHeroSlot : Tov_InGameUI_HeroSlot
{
    public Text skillCost;

    /// <summary>What the skill costs.</summary>
    [State]
    public int rice;

    public void SetSkillCost(int cost)
    {
        rice = cost;
        skillCost.Value = $"-{cost}";
    }

    /// <summary>
    /// Casts the skill at once. The ordinary slot plays an animation, and lets a hero whose skill would reach nobody walk up to the enemy first.
    /// </summary>
    public void ButtonEventTop()
    {
        if (hero.Exists() && hero.waitSkill && bActive)
        {
            heroButton.SetEnable(false);
            slot.LocalScale = Vector2.One;
            Tov_UnitManager.Instance.skillCastManager.PushSkill(hero, player: true);
        }
    }
}

/// <summary>A squad's slot with room for its hero's health. Nothing fills that in: it is only cleared with the slot.</summary>
public sealed class Tov_TopSlotUI : Tov_SlotUI
{
    public Node dieIcon;
    public Picture healthGauge;
    public Text healthNum;

    /// <summary>Shows a hero, always with the sound.</summary>
    public override void SetSlot(Tov_InvenHeroData? hero, bool sound) => base.SetSlot(hero, sound: true);

    public override void UnsetSlot()
    {
        base.UnsetSlot();
        dieIcon.SetActive(false);
        healthNum.Value = "";
        healthGauge.Fill = 0;
    }
}

/// <summary>Says of a tower whether it is locked, and whether it is closed this week.</summary>
public sealed class Tov_TowerModeInfo : Component
{
    public Node openLock, weekLock;

    public void SetModeInfo(bool isLocked, bool isClosedThisWeek)
    {
        openLock.SetActive(isLocked);
        weekLock.SetActive(isClosedThisWeek);
    }
}
