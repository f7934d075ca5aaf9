using Stagecraft;

namespace Hollin.TovRPG;

// Removes units and their skills from the field.
public sealed partial class Tov_UnitManager
{
    /// <summary>Removes a unit from the field, and tells the rules of the battle's mode about it.</summary>
    public void KillUnit(Node unit, bool hero)
    {
        // Only the tag still tells the side: a dead unit is on a layer of its own.
        Tov_SideLayer side = unit.Tag == "Player" ? Tov_SideLayer.Player : Tov_SideLayer.Enemy;
        InPlay(side, hero).Remove(unit);
        if (!unit.Exists())
        {
            return;
        }

        int key = 0;
        if (hero)
        {
            // The player's heroes are known by their inventory keys, and the enemy's by their ids.
            int? known = side == Tov_SideLayer.Player ? unit.Get<Tov_Soldier>()?.invenKey : unit.Get<Tov_Unit>()?.id;
            key = known ?? 0;
        }

        Tov_SceneController.Instance.gameScene?.killUnit(side, hero, key);
        unit.Get<Tov_Soldier>()?.DestroyNavi();
        unit.Destroy();
    }

    /// <summary>Empties the field for another battle.</summary>
    public void ClearUnit()
    {
        foreach (List<Node> units in (ReadOnlySpan<List<Node>>)[playerHeros, playerSoldiers, enemyHeros, enemySoldiers])
        {
            foreach (Node unit in units)
            {
                if (unit.Exists())
                {
                    unit.Get<Tov_Soldier>()?.DestroyNavi();
                    unit.Destroy();
                }
            }

            units.Clear();
        }

        unitGroup.Clear();
        groupsInPlay.Clear();
        playerBuffManager.Clear();
        enemyBuffManager.Clear();
        skillCastManager.SkillClear();
        Log.Info("ClearUnit");
    }

    /// <summary>Forgets all waiting skills, and gives the units their colours back.</summary>
    public void SkillClear()
    {
        skillCastManager.SkillClear();

        // A fade that still runs would change the colours again.
        colorRoutine?.Stop();
        shade = Colour.White;
        foreach (List<Node> units in (ReadOnlySpan<List<Node>>)[playerSoldiers, playerHeros, enemySoldiers, enemyHeros])
        {
            foreach (Node unit in units)
            {
                if (unit.Exists() && unit.Get<Tov_Soldier>() is { } soldier)
                {
                    soldier.anim.Get<Tov_SpriteColor>()?.SetSpriteColor(Colour.White);
                }
            }
        }
    }
}
