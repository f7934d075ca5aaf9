using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A battle's screen on which the player casts skills by pressing the heroes' slots.</summary>
public abstract partial class HeroSlotsUI : PausableUI
{
    public Tov_InGameUI_HeroSlot[] heroSlots = [];

    /// <summary>The number of slots in use.</summary>
    [State]
    public int heroCount;

    public override void SetHero(Tov_Soldier_Hero hero)
    {
        bool isFull = heroCount >= Math.Min(SquadRules.Size, heroSlots.Length);
        if (isFull || hero.sideLayer != Tov_SideLayer.Player)
        {
            return;
        }

        Tov_InGameUI_HeroSlot slot = heroSlots[heroCount];
        slot.Node.SetActive(true);
        slot.hero = hero;
        slot.SetHero(hero.unit.id, hero.grade, hero.level, hero.enhancement);
        hero.uiSlotNumber = heroCount++;
    }

    public override void DeadHero(int slot, Tov_SideLayer side)
    {
        if (side == Tov_SideLayer.Player)
        {
            heroSlots.ElementAtOrDefault(slot)?.HeroDead();
        }
    }

    /// <summary>Closes the other heroes' slots while a skill waits or plays.</summary>
    public override void SkillReady(Tov_Soldier_Hero hero)
    {
        foreach (Tov_InGameUI_HeroSlot slot in heroSlots)
        {
            if (slot.hero != hero)
            {
                slot.ButtonEnable(false);
            }
        }
    }

    public override void SkillCast(Tov_Soldier_Hero hero) => SlotOf(hero)?.SkillCast();

    public override void SkillEnd() => EnableSlots(true);

    /// <summary>Opens the slot of a hero who comes back to life, by the rules of the game even while another hero's skill waits or plays.</summary>
    public override void ReviveHero(int slotNum)
    {
        if (heroSlots.ElementAtOrDefault(slotNum) is { } slot)
        {
            slot.Reset();
            slot.ButtonEnable(true);
        }
    }

    /// <summary>Presses the slot of a hero who casts by itself. While another skill waits or plays, the hero tries again later.</summary>
    public override void AutoSkill(Tov_Soldier_Hero hero)
    {
        Tov_InGameUI_HeroSlot? slot = SlotOf(hero);
        if (Tov_UnitManager.Instance.skillCastManager.IsCasting || slot is { bActive: false })
        {
            // The mark lets the hero call this again in each frame.
            hero.autoSkillReady = true;
        }
        else
        {
            slot?.ButtonEvent();
        }
    }

    /// <summary>Sets whether presses on the slots count.</summary>
    protected void EnableSlots(bool enable) => Array.ForEach(heroSlots, slot => slot.ButtonEnable(enable));

    /// <summary>The slot of a hero, or null for one who came when all were taken.</summary>
    private Tov_InGameUI_HeroSlot? SlotOf(Tov_Soldier_Hero hero) => Array.Find(heroSlots, slot => slot.hero == hero);
}
