using Stagecraft;

namespace Hollin.TovRPG;

// Brings units into play, a whole group at a time.
public sealed partial class Tov_UnitManager
{
    /// <summary>Registers a unit in a group. It waits there until <see cref="SetActiveUnit"/> puts the whole group in play.</summary>
    public void AddUnitInGroup(string group, Node unit)
    {
        if (!unitGroup.TryGetValue(group, out List<Node>? units))
        {
            unitGroup.Add(group, units = []);
        }

        units.Add(unit);
    }

    /// <summary>Puts a unit in play: from now on it acts in each frame, and others can fight it.</summary>
    public void AddUnit(Node unit, bool hero)
    {
        InPlay((Tov_SideLayer)unit.Layer, hero).Add(unit);
        if (unit.Get<Tov_Soldier>() is { } soldier)
        {
            soldier.isActive = true;
        }
    }

    /// <summary>The list of a side's heroes or soldiers in play. A unit that isn't the player's is the enemy's.</summary>
    private List<Node> InPlay(Tov_SideLayer side, bool hero) => (side == Tov_SideLayer.Player, hero) switch
    {
        (true, true) => playerHeros,
        (true, false) => playerSoldiers,
        (false, true) => enemyHeros,
        (false, false) => enemySoldiers,
    };

    /// <summary>Puts a group in play and gives its state machines to the conductor. That happens only once for each group.</summary>
    public void SetActiveUnit(string group)
    {
        if (!unitGroup.TryGetValue(group, out List<Node>? units))
        {
            Log.Error($"{group} not found");
            return;
        }

        if (!groupsInPlay.Add(group))
        {
            Log.Warn($"{group} is in play already");
            return;
        }

        List<Tov_Fsm> machines = MachinesOf(group);
        foreach (Node unit in units)
        {
            if (!unit.Exists())
            {
                continue;
            }

            AddUnit(unit, unit.Get<Tov_Unit>() is { unitType: Tov_UnitType.HERO });
            if (unit.Get<Tov_Fsm>() is { } machine)
            {
                machines.Add(machine);
            }

            BuffsOf((Tov_SideLayer)unit.Layer).CheckBuff(unit);
        }
    }

    /// <summary>The conductor's list of a group's state machines. If there is none yet, it is made.</summary>
    private static List<Tov_Fsm> MachinesOf(string group)
    {
        Dictionary<string, List<Tov_Fsm>> all = Tov_SceneController.Instance.activeSFsm;
        if (!all.TryGetValue(group, out List<Tov_Fsm>? machines))
        {
            all.Add(group, machines = []);
        }

        return machines;
    }

    /// <summary>
    /// Lets the units of a group begin to act. Unlike <see cref="Tov_SceneController.FSMPlay"/>, it doesn't ask whether the group is in play. Reserved: only
    /// the later steps of a <see cref="Tov_UnitMoveEvent"/> need it, and no map has any.
    /// </summary>
    public void PlayFsm(string group)
    {
        foreach (Node unit in unitGroup.GetValueOrDefault(group) ?? [])
        {
            if (unit.Exists())
            {
                unit.Get<Tov_Fsm>()?.SetCurState("Idle");
            }
        }
    }

    /// <summary>Sets whether the player's heroes cast by themselves.</summary>
    public void SetAutoSkill(bool bAuto)
    {
        foreach (Node unit in playerHeros)
        {
            if (unit.Exists() && unit.Get<Tov_Soldier_Hero>() is { } hero)
            {
                hero.autoSkill = bAuto;

                // So a skill that is charged already follows the new choice in the next frame.
                hero.waitSkill = false;
            }
        }
    }

    /// <summary>Adds a buff to a side. Units get it when they are put in play.</summary>
    public void AddBuff(Tov_BuffInfo buffInfo, Tov_SideLayer targetSide) => BuffsOf(targetSide).AddBuff(buffInfo);

    private Tov_BuffManager BuffsOf(Tov_SideLayer side) => side == Tov_SideLayer.Player ? playerBuffManager : enemyBuffManager;

    // The rest is reserved: the game doesn't call it.

    /// <summary>Gives all units of a side that are in play the side's buffs. Those that have them already get them a second time.</summary>
    public void CheckBuff(Tov_SideLayer targetSide)
    {
        foreach (Tov_Soldier soldier in GetUnits(targetSide))
        {
            BuffsOf(targetSide).CheckBuff(soldier.Node);
        }
    }
}
