namespace Hollin.TovRPG;

/// <summary>The running war: both sides on the map, the player's cards and fuel, and the times that bound it.</summary>
public sealed class Tov_GuildWarManager : GuildWarField
{
    /// <summary>The phases of a war, as the server sets them.</summary>
    public enum WarState
    {
        /// <summary>What the server answers to a player without a guild. Screens treat it like <see cref="off"/>.</summary>
        NONE = -1,

        /// <summary>There is no war now.</summary>
        off = 0,

        /// <summary>Members set their squads.</summary>
        setting = 1,

        /// <summary>The squads are set, and the guilds wait for the beginning.</summary>
        ready = 2,
        war = 3,

        /// <summary>The war is over, and its result is worked out.</summary>
        result = 4,
    }

    /// <summary>The player on the map.</summary>
    public Tov_GuildWarUser? myInfo;

    /// <summary>The enemy whom the player attacks next.</summary>
    public Tov_GuildWarUser? battleEnemyInfo;

    /// <summary>The player's cards.</summary>
    public List<Tov_GuildWarEvent> myEvent = [];

    public List<Tov_GuildWarLog> logList = [];

    /// <summary>The phase that the player's guild is in.</summary>
    public WarState warState;

    /// <summary>
    /// The item that the last move has found, as an id in <see cref="GuildWarMoveEventData"/>, where 1 stands for nothing. It is 0 before the first move,
    /// after a move to a card, and once the player has seen the item.
    /// </summary>
    public int fieldEventId;

    /// <summary>The id of the card that the last move has found; 0 for none.</summary>
    public int warCardEventId;

    /// <summary>The numbers of times that a shorter move, a shorter repair and fuel were bought. The prices depend on them.</summary>
    public int reduceMoveCount, reduceRepairCount, fuelUseCount;

    /// <summary>The fuel of the player's ship, which moves cost, and the most that it can have.</summary>
    public int fuelCount = 10, maxFuelCount = 10;

    /// <summary>The time at which the next fuel comes.</summary>
    public DateTime fuelChargeTime;

    /// <summary>Whether the player has been told that the war is near.</summary>
    public bool readyPopup;

    /// <summary>Whether the player has been told that the war has begun.</summary>
    public bool startPoppup;

    /// <summary>Whether the player hasn't seen the result of the last war yet.</summary>
    public bool isWarEndReward;

    /// <summary>The beginning and the end of the present phase.</summary>
    public DateTime startTime, endTime;

    /// <summary>The end of the war on the map.</summary>
    public DateTime seasonEndTime;

    /// <summary>Takes over the phase that the guild's information names. While the player has no guild, the last phase stays, and nothing reads it.</summary>
    public void SetPhase(Tov_NetGuildInfo.ResultInfo answer)
    {
        if (answer.guild != null)
        {
            warState = (WarState)answer.guild_war_status;
            startTime = Wire.ReadTime(answer.guild_war_start_dt);
            endTime = Wire.ReadTime(answer.guild_war_end_dt);
            bool hasSeenResult = answer.guild_war_reward > 0;
            isWarEndReward = !hasSeenResult;
            seasonIndex = answer.guild_war_season_idx;
        }
    }

    /// <summary>Takes over both sides as they stand before the war.</summary>
    public void SetStandby(Tov_NetGuildWarMatchInfo.ResultInfo answer)
    {
        SetSides(answer.match, enemies: [], players: [], afresh: true, withRoutes: false);
        warState = (WarState)answer.guild_war_status;
        readyPopup = answer.pop_confirm1 > 0;
        startTime = Wire.ReadTime(answer.guild_war_start_dt);
        endTime = Wire.ReadTime(answer.guild_war_end_dt);
        enemyGuild.battlePoint = answer.match?.enemy_bp ?? 0;
        enemyGuild.remainMeber = answer.enemy_cnt;
        ourGuild.battlePoint = answer.match?.my_bp ?? 0;
        ourGuild.remainMeber = answer.member_list.Length;
        ourGuild.SetMembers(answer.member_list, static row => row.user_key, static (member, row) => member.SetStandby(row));
        myInfo = Array.Find(ourGuild.members, static member => member.userKey == Tov_UserInfo.Instance.userKey);
    }

    /// <summary>Takes over the map.</summary>
    /// <param name="answer">The map as the server sends it.</param>
    /// <param name="afresh">
    /// Whether to make new records for all members, as for a map that has just opened. Otherwise members keep the records to which the map refers.
    /// </param>
    public void SetField(Tov_NetGuildWarFieldInfo.ResultInfo answer, bool afresh)
    {
        seasonEndTime = Wire.ReadTime(answer.end_date);
        fieldEventId = answer.item_event_tid;
        reduceMoveCount = answer.move_use_cnt;
        reduceRepairCount = answer.revival_use_cnt;
        fuelCount = answer.ticket_cnt;
        maxFuelCount = answer.max_ticket;
        fuelUseCount = answer.ticket_use_cnt;
        fuelChargeTime = Wire.ReadTime(answer.ticket_dt);
        SetSides(answer.match, answer.enemy_list, answer.player_list, afresh, withRoutes: true);

        // If an answer didn't name the player, the last record would stay.
        int userKey = Tov_UserInfo.Instance.userKey;
        myInfo = Array.Find(ourGuild.members, member => member.userKey == userKey) ?? myInfo;
        SetEventData(answer.event_pos_list);
        foreach (int id in answer.my_event_list)
        {
            AddMyEvent(id);
        }

        logList = [.. answer.log_list.Select(Tov_GuildWarLog.From)];
        startPoppup = answer.pop_confirm2 > 0;
    }

    /// <summary>
    /// Takes over a move. The server has already credited the item that the ship has found, but its answer doesn't name the new total. So it is added here.
    /// </summary>
    public void TakeMove(Tov_NetGuildWarMove2.ResultInfo answer)
    {
        if (Tov_Data.Instance.GetGuildWarMoveEventData(answer.item_event_tid) is { type: > 0 } found)
        {
            Tov_UserInfo.Instance.Add((Tov_Property)found.type, (int)found.count);
        }

        fuelCount = answer.now_ticket;
        fieldEventId = answer.item_event_tid;
        warCardEventId = answer.card_event_tid;
    }

    /// <summary>Takes over what gems have bought.</summary>
    public void TakeShortcut(Tov_NetGuildWarReduceItem.ResultInfo answer)
    {
        reduceMoveCount = answer.move_use_cnt;
        reduceRepairCount = answer.revival_use_cnt;
        fuelCount = answer.now_ticket;
        fuelUseCount = answer.ticket_use_cnt;
        myInfo?.actionStartTime = Wire.ReadTime(answer.action_start_dt);
        myInfo?.actionEndTime = Wire.ReadTime(answer.action_end_dt);
        Tov_UserInfo.Instance.SetAmount(Tov_Property.Gem, answer.now_money);
    }

    /// <summary>Takes over the cards on the map, and forgets those of the player, which <see cref="SetField"/> adds anew afterwards.</summary>
    public override void SetEventData(IEnumerable<Tov_NetGuildWarFieldInfo.EventData> rows)
    {
        base.SetEventData(rows);
        RemoveMyEvent();
    }

    /// <summary>Adds a card, unless the player has it already.</summary>
    public void AddMyEvent(int id)
    {
        if (!myEvent.Exists(card => card.id == id) && Tov_GuildWarEvent.From(id) is { } card)
        {
            myEvent.Add(card);
        }
    }

    /// <summary>Takes all cards from the player.</summary>
    public void RemoveMyEvent() => myEvent = [];

    /// <summary>Makes a card from its row of the tables, or null for an unknown one.</summary>
    public Tov_GuildWarEvent? GetEventData(int id) => Tov_GuildWarEvent.From(id);

    /// <summary>The place in <see cref="GuildWarField.eventList"/> of the card that lies on a cell, or -1. Reserved: nothing calls it.</summary>
    public int CheckEvent(int cellIndex) => Array.FindIndex(eventList, found => found.cellIndex == cellIndex);
}

/// <summary>The war as the other guild sees it.</summary>
public sealed class Tov_GuildWarEnemyField : GuildWarField
{
    public void SetField(Tov_NetGuildWarEnemyFieldInfo.ResultInfo answer)
    {
        SetSides(answer.match, answer.enemy_list, answer.player_list, afresh: false, withRoutes: false);
        SetEventData(answer.event_pos_list);
    }
}
