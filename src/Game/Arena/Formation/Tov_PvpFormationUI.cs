using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The arena's squad and its soldiers at a glance.</summary>
public sealed class Tov_PvpFormationUI : Component
{
    public Tov_SlotUI[] heroSlot = [];
    public Text swordCount, rangerCount, spearCount;

    /// <summary>The heroes in the squad.</summary>
    [State]
    public int equipCount;

    public void SetFormationInfo()
    {
        int[] soldiers = Tov_UserInfo.Instance.PvpManager.pvpInfo.soldierCount;
        swordCount.Value = Format.Count(soldiers[0]);
        spearCount.Value = Format.Count(soldiers[1]);
        rangerCount.Value = Format.Count(soldiers[2]);
        Tov_InvenHeroData?[] heroes = PlayerSquad.Arena.Heroes;
        equipCount = heroes.Count(static hero => hero != null);
        foreach ((Tov_SlotUI slot, Tov_InvenHeroData? hero) in heroSlot.Zip(heroes))
        {
            slot.SetSlot(hero, sound: false);
            slot.SelectSlot(false);
        }
    }

    public void Reset() => Array.ForEach(heroSlot, static slot => slot.select?.SetActive(false));
}
