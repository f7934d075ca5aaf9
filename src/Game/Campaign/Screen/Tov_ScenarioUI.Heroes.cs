using Stagecraft;

namespace Hollin.TovRPG;

// The squad's slots and its strength.
public sealed partial class Tov_ScenarioUI
{
    private const int MostHeroes = 5;

    /// <summary>Frames between two looks at the squad's strength.</summary>
    private const int LookEvery = 6;

    public Tov_InGameUI_HeroSlot[] heroSlots = [];

    /// <summary>Soldiers that the squad may have.</summary>
    public int maxSoldier;

    /// <summary>Slots in use.</summary>
    [State]
    public int heroCount;

    public override void SetHero(Tov_Soldier_Hero hero)
    {
        if (heroCount >= Math.Min(MostHeroes, heroSlots.Length) || hero.sideLayer != Tov_SideLayer.Player)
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

    /// <summary>A skill waits or plays: nobody else casts meanwhile.</summary>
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

    public override void SkillCast(Tov_Soldier_Hero hero) => Array.Find(heroSlots, slot => slot.hero == hero)?.SkillCast();

    public override void SkillEnd()
    {
        foreach (Tov_InGameUI_HeroSlot slot in heroSlots)
        {
            slot.ButtonEnable(true);
        }
    }

    public override void ReviveHero(int slotNum)
    {
        if (heroSlots.ElementAtOrDefault(slotNum) is { } slot)
        {
            slot.Reset();
            slot.ButtonEnable(true);
        }
    }

    public bool SoldierCount(int cnt) => maxSoldier >= cnt;

    private void InitForces()
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        float most = (int)units.GetTotalMaxHP(Tov_SideLayer.Player);
        playerGauge.SetInitData(most, most, units.GetTotalUnitCount(Tov_SideLayer.Player));
        foreach (int buff in units.playerBuffManager.GetBuffIdList())
        {
            playerGauge.SetBuffIcon(buff);
        }
    }

    private void ShowForces()
    {
        if (Stage.Clock.Frame % LookEvery == 0)
        {
            Tov_UnitManager units = Tov_UnitManager.Instance;
            playerGauge.ChangeCurHP(Math.Min(playerGauge.maxTotalHp, units.GetTotalCurHP(Tov_SideLayer.Player)));
            playerGauge.SetUnitCount(units.GetTotalUnitCount(Tov_SideLayer.Player));
        }
    }
}
