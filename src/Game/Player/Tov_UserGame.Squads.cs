namespace Hollin.TovRPG;

// Takes over the squads of all modes.
public sealed partial class Tov_UserGame
{
    private void SetSquads(Tov_UserInfo player)
    {
        SetCampaignSquads(player.scenarioHeroSlot);
        foreach (UserGeneralSlotData row in resultInfo.UserGeneralSlot)
        {
            switch (row.group_no)
            {
                case SquadNumber.Arena:
                    SetSquad(player.pvpHeroSlot, row);
                    break;
                case SquadNumber.LimitBattle:
                    SetSquad(player.pvp2HeroSlot, row);
                    break;
                case SquadNumber.WeekDungeon:
                    SetSquad(player.weekDungeonSlot, row);
                    break;
                case SquadNumber.GuildRaid:
                    SetSquad(player.raidSlot, row);
                    break;
                case >= SquadNumber.Tower and <= SquadNumber.DarkTower:
                    SetTowerSquad(player.topSlot, row);
                    break;
                case SquadNumber.GuildWar:
                    SetSquad(player.warSlot, row);

                    // In the war all slots are open, even those without a hero.
                    player.warSlot.SlotOpen(player.warSlot.slotCount);
                    break;
            }
        }
    }

    /// <summary>The campaign's squads are the first three rows, whatever their numbers.</summary>
    private void SetCampaignSquads(Tov_HeroSlotManager squads)
    {
        squads.Init();
        foreach ((int squad, UserGeneralSlotData row) in resultInfo.UserGeneralSlot.Take(squads.groupCount).Index())
        {
            foreach ((int slot, int key) in Filled(row))
            {
                squads.SetSlot(squad, slot, key);

                // The first squad is also copied into the slots that other modes have for their only squad. Nothing of the campaign reads them.
                if (squad == 0)
                {
                    squads.SetSlot(slot, key);
                }
            }

            squads.battlePoint[squad] = row.battle_point;
        }
    }

    /// <summary>Takes over the squad of a mode that has only one. It also opens a slot for each hero, but no such mode asks which slots are open.</summary>
    private static void SetSquad(Tov_HeroSlotManager squad, UserGeneralSlotData row)
    {
        squad.Init();
        foreach ((int slot, int key) in Filled(row))
        {
            // A count of 0 opens one more slot.
            squad.SlotOpen(count: 0);
            squad.SetSlot(slot, key);
        }

        squad.battlePoint[0] = row.battle_point;
    }

    /// <summary>Takes over the squad of a tower. The rows must begin with the normal tower, because that one empties the squads of all towers.</summary>
    private static void SetTowerSquad(Tov_HeroSlotManager squads, UserGeneralSlotData row)
    {
        int tower = row.group_no - SquadNumber.Tower;
        if (tower == 0)
        {
            squads.Init();
        }

        if (tower < squads.slotGroup.Count)
        {
            foreach ((int slot, int key) in Filled(row))
            {
                squads.SetSlot(tower, slot, key);
            }

            squads.battlePoint[tower] = row.battle_point;
        }
    }

    /// <summary>The slots of a row that have a hero, with the hero's key. The key of an empty slot is below 0.</summary>
    private static IEnumerable<(int Slot, int Key)> Filled(UserGeneralSlotData row)
    {
        int[] keys = [row.slot_1, row.slot_2, row.slot_3, row.slot_4, row.slot_5];
        foreach ((int slot, int key) in keys.Index())
        {
            if (key >= 0)
            {
                yield return (slot, key);
            }
        }
    }
}
