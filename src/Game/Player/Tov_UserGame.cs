namespace Hollin.TovRPG;

/// <summary>Fetches the whole player and copies it into <see cref="Tov_UserInfo"/> before anybody hears of it. Sent on every entry to the lobby.</summary>
public sealed partial class Tov_UserGame() : Tov_NetRequest<Tov_UserGame.userData, Tov_UserGame.ResultInfo>("user/game", OnFailure.Nothing)
{
    protected override bool TakeAnswer()
    {
        if (resultInfo is not { User: { } user, UserCharacter: { } character })
        {
            return false;
        }

        SetUserInfo(Tov_UserInfo.Instance, user, character);
        return true;
    }

    private void SetUserInfo(Tov_UserInfo player, UserData user, UserCharacterData character)
    {
        SetAccount(player, user);
        SetCharacter(player, character);
        SetProgress(player);
        SetHeroes(player, user);

        // The squads mark their heroes, so these must be there.
        SetSquads(player);
        player.itemInven.SetItems(resultInfo.UserItem);
        SetEquipment(player, user);
        SetSmith(player.blacksmith, character);
        SetGuild(player, user, character);
        SetMissions(player, user);
        Tov_GameManager.Instance.serverTime = Wire.ReadTime(user.ticket_current_time);
    }

    private static void SetAccount(Tov_UserInfo player, UserData user)
    {
        player.nickName = user.nickname;
        player.cash = user.cash_count;
        player.gold = user.money_count;
        player.ticket = user.ticket_count;
        player.maxTicket = user.ticket_max_count;
        player.lastTicketTime = Wire.ReadTime(user.ticket_last_time);
        Tov_TutorialManager.Instance.LoadWord(user.tutorial);
        player.heart = user.friendship_point;
        player.friendManager.maxSendHeart = user.friendship_max_count;
        player.mileage = user.mileage;
    }

    private static void SetCharacter(Tov_UserInfo player, UserCharacterData character)
    {
        player.profile = character.profile_num;

        // The server counts levels from 1, and the game from 0.
        player.level = character.lv - 1;
        player.exp = character.lv_exp;
        player.heroComposeMileage =
        [
            character.general_compose_d_mileage, character.general_compose_c_mileage,
            character.general_compose_b_mileage, character.general_compose_a_mileage,
        ];
        player.equipComposeMileage =
        [
            character.equip_compose_d_mileage, character.equip_compose_c_mileage,
            character.equip_compose_b_mileage, character.equip_compose_a_mileage,
        ];
        player.skillPoint = [character.fire_point, character.light_point, character.water_point, character.dark_point];
        player.skillResetCount = character.element_init_cnt;
    }

    /// <summary>How far the player has come in the campaign, the tower and the arenas.</summary>
    private void SetProgress(Tov_UserInfo player)
    {
        // Ids of stages count from 1 and their places from 0. So the id of the last stage cleared is the place of the next one.
        player.scenarioManager.scenarioInfos.openStage = resultInfo.LastStageTid;
        player.scenarioManager.scenarioInfos.openChapter = resultInfo.LastStageTid / Tov_Data.StagesInChapter;
        if (player.topManager.towerInfo is [{ } normalTower, ..])
        {
            normalTower.floor = resultInfo.LastNomalTopFloor;
        }

        // Both ranks are 0 at present. The menu of each arena asks for the rank before it shows it.
        player.pvpManager.pvpInfo.rank = resultInfo.UserBattleRank;
        player.pvp2Manager.pvpInfo.rank = resultInfo.UserLimitBattleRank;
    }

    /// <summary>
    /// Heroes that the client knows keep their entries, which screens may hold, and take over how far they have grown. Those who have left aren't looked for:
    /// they were dropped when they left, and each login begins with an empty list.
    /// </summary>
    private void SetHeroes(Tov_UserInfo player, UserData user)
    {
        // A damaged account may have a hero twice. Then the first row counts, as it does for new heroes.
        foreach (UserGeneralData row in resultInfo.UserGeneral.DistinctBy(static row => row.user_general_idx))
        {
            player.heroInven.GetItem(row.user_general_idx)?.TakeGrowth(row);
        }

        player.heroInven.AddHeroes(resultInfo.UserGeneral, static hero =>
        {
            // The active skill has the level of the grade, and nothing uses that of the passive one. So an answer may leave both out.
            hero.activeSkillLevel = hero.grade;
            hero.passiveSkillLevel = 1;
        });
        player.heroInven.SetRelationInfo();
        player.heroInven.MaxCount = user.max_general_inven;
    }

    private void SetEquipment(Tov_UserInfo player, UserData user)
    {
        player.equipInven.Clear();
        foreach (UserEquipData row in resultInfo.UserEquip)
        {
            player.equipInven.SetItem(Tov_InvenEquipData.From(row));
        }

        player.equipInven.MaxCount = user.max_treasure_inven;
    }

    /// <summary>Nothing shows the smith's experience. No table has the number for the next level, so 300 stands for it.</summary>
    private static void SetSmith(Tov_Blacksmith smith, UserCharacterData character)
    {
        smith.exp = character.blacksmith_exp;
        smith.nextExp = 300;
    }

    private void SetGuild(Tov_UserInfo player, UserData user, UserCharacterData character)
    {
        player.guildManager.guildCoin = user.guild_money;
        player.guildManager.SetBuff(character.guild_buff_tid, character.guild_buff_end_dt);
        player.guildManager.SetGuild(resultInfo.guild);
        if (player.guildManager.isGuild)
        {
            // The rest of the player's own record comes with the list of members.
            player.guildManager.myInfo.userKey = player.userKey;
            player.guildManager.myInfo.nickName = player.nickName;
        }
    }

    private void SetMissions(Tov_UserInfo player, UserData user)
    {
        Tov_MissionManager missions = player.missionManager;
        if (resultInfo.UserMissionGuideContinue is { } guide)
        {
            missions.guideMissionData = Tov_MissionData.From(MissionSheet.Guide, guide);
        }

        missions.SetMissions(MissionSheet.Daily, resultInfo.UserMissionDaily);
        missions.SetMissions(MissionSheet.Weekly, resultInfo.UserMissionWeekly);
        player.newbieMission.SetNewbieMissionManager(user.scenario_star_event_cnt, user.scenario_star_event_time);
    }
}
