/*
 * Ties heroes to their portraits and passes changes in the skill queue on to the column of cards.
 * SetHero gives a hero the next slot of its side, and the later calls find the portrait again by
 * number and side.
 */
using Stagecraft;

namespace Hollin.TovRPG;

// The portraits of both squads, and the cards of their skills.
public abstract partial class DuelUI
{
    public Tov_PvpHeroSlot[] playerSlot = [], enemySlot = [];
    public Tov_PvpSkillOrder skillOrder;

    /// <summary>The numbers of slots that are taken on each side.</summary>
    [State]
    public int playerCount, enemyCount;

    public override void SetHero(Tov_Soldier_Hero hero)
    {
        bool isPlayers = hero.sideLayer == Tov_SideLayer.Player;
        int number = isPlayers ? playerCount : enemyCount;
        // A hero for whom no portrait is left changes neither the count nor its own uiSlotNumber.
        if (Slot(number, hero.sideLayer) is not { } slot)
        {
            return;
        }

        slot.Node.SetActive(true);
        slot.SetHero(hero);
        // Each side counts from 0, so this number finds a portrait only together with the side.
        hero.uiSlotNumber = number;
        if (isPlayers)
        {
            playerCount++;
        }
        else
        {
            enemyCount++;
        }
    }

    public override void DeadHero(int slot, Tov_SideLayer side) => Slot(slot, side)?.SetDead();

    public override void HitHero(int slot, Tov_SideLayer side) => Slot(slot, side)?.SetHit();

    public override void ReviveHero(int slotNum)
    {
        // Here the number tells the side too, since the enemy's slots count from FirstEnemySlot.
        bool isEnemy = slotNum >= FirstEnemySlot;
        // For example, FirstEnemySlot + 2 becomes the enemy's slot 2.
        Tov_PvpHeroSlot? slot = isEnemy ? Slot(slotNum - FirstEnemySlot, Tov_SideLayer.Enemy) : Slot(slotNum, Tov_SideLayer.Player);
        slot?.Reset();
    }

    public override void ReserveCool(Tov_SideLayer side, int slot, float amount) => Slot(slot, side)?.SetGaugeCool(amount);

    public override void SkillReady(Tov_Soldier_Hero hero) => skillOrder.AddSkill(hero, hero.sideLayer == Tov_SideLayer.Player);

    /// <summary>Removes the first card, whose hero is done.</summary>
    public override void SkillEnd() => skillOrder.RemoveSkill(0);

    public override void SkillRemove(int index) => skillOrder.RemoveSkill(index);

    /// <summary>
    /// The index must have a card: MoveBackSkill doesn't check it, while RemoveSkill ignores one
    /// past the end.
    /// </summary>
    public override void SkillBack(Tov_Soldier_Hero hero, int index) => skillOrder.MoveBackSkill(hero, index);

    private Tov_PvpHeroSlot? Slot(int number, Tov_SideLayer side)
    {
        Tov_PvpHeroSlot[] slots = side == Tov_SideLayer.Player ? playerSlot : enemySlot;
        // Gives null for a number outside the array, which the callers pass over.
        return slots.ElementAtOrDefault(number);
    }

    private void HideSlots()
    {
        // Init hides them all, and SetHero shows those that are taken. The counts stay as they
        // are.
        foreach (Tov_PvpHeroSlot slot in playerSlot.Concat(enemySlot))
        {
            slot.Node.SetActive(false);
        }
    }
}
