using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>A member of one of the guilds at war, with a ship on the map.</summary>
public sealed class Tov_GuildWarUser
{
    /// <summary>
    /// What a ship is doing. Many files give it a name of their own, since <see cref="Tov_GuildWarManager.WarState"/> is the phase of the whole war.
    /// </summary>
    public enum WarState
    {
        /// <summary>It was sunk and is being repaired.</summary>
        dead = -1,

        /// <summary>It waits for orders.</summary>
        stand = 0,

        /// <summary>It sails. The player's own ship is on its new cell at once, and rests there for the time of the move.</summary>
        move = 1,
        battle = 2,

        /// <summary>An enemy hides it under a false flag, which is one of the cards.</summary>
        unknown = 3,
    }

    /// <summary>The member's place in the list of its side.</summary>
    public int index;

    public int userKey;
    public int profile;
    public string name = "";

    /// <summary>The member's level, counted from 0. The war's requests count players' levels in this way too, but those of heroes and guilds from 1.</summary>
    public int level;

    /// <summary>The power of the member's squad.</summary>
    public int battlePoint;

    public WarState state;

    /// <summary>The number of an enemy's defeats. Each makes its heroes stronger. The server doesn't tell it of allies, so for them it stays 0.</summary>
    public int dieCount;

    /// <summary>The number of an enemy's heroes that have fallen. For allies it stays 0 too.</summary>
    public int dieSlotCount;

    /// <summary>
    /// Whether the member belongs to <see cref="GuildWarField.enemyGuild"/>. On the map as the enemy sees it, that is the player's own guild.
    /// </summary>
    public bool enemy;

    /// <summary>Whether the member has set a squad for the war.</summary>
    public bool isReady;

    /// <summary>The index of the ship's present cell in the grid of the sea.</summary>
    public int cellIndex;

    /// <summary>The column and the row of the cell where the ship rests, or from which it set out.</summary>
    public Vector2 startCell;

    /// <summary>The column and the row of the cell to which the ship sails. Reserved: nothing reads it.</summary>
    public Vector2 endCell;

    /// <summary>The cells of the ship's way without the first one. They count only while it sails.</summary>
    public Vector2[]? route;

    /// <summary>The squad by slot. The health is 1 for heroes who stand and 0 for those who have fallen.</summary>
    public Tov_InvenHeroData?[] heroData = [];

    /// <summary>What the heroes wear. Reserved: nothing reads it, since <see cref="Owner"/> has it too.</summary>
    public Tov_InvenEquipData[] equipData = [];

    /// <summary>The beginning and the end of the move or the repair that is under way.</summary>
    public DateTime actionStartTime, actionEndTime;

    /// <summary>The element that the squad shares, or -1.</summary>
    public int element = -1;

    /// <summary>The levels of the airship's four elements: fire, light, water, dark. Reserved: only <see cref="Owner"/> is made of them.</summary>
    public int[] skillPoint = new int[4];

    /// <summary>1 if the player wants to be reminded when the own ship is repaired. For everybody else it is 0.</summary>
    public int push_notice;

    /// <summary>Whether this is an enemy under a false flag, whose name, level, power and squad the player doesn't see.</summary>
    public bool IsHidden => enemy && state == WarState.unknown;

    /// <summary>All that strengthens an enemy's heroes. It comes with the squad.</summary>
    public HeroOwner? Owner { get; private set; }

    /// <summary>The number of cells of its route that the ship has sailed by a certain time.</summary>
    public int CellsPassed(DateTime now)
    {
        if (state != WarState.move || route == null)
        {
            return 0;
        }

        if (now >= actionEndTime)
        {
            return route.Length;
        }

        if (now <= actionStartTime)
        {
            return 0;
        }

        double partOfTime = (now - actionStartTime) / (actionEndTime - actionStartTime);
        return (int)(partOfTime * route.Length);
    }

    /// <summary>The column and the row of the ship at a certain time.</summary>
    public Vector2 CellAt(DateTime now)
    {
        int passed = CellsPassed(now);
        return passed > 0 ? route![passed - 1] : startCell;
    }

    /// <summary>Takes over what the server tells of an ally before the war.</summary>
    public void SetStandby(Tov_NetGuildWarMatchInfo.MemberData row)
    {
        userKey = row.user_key;
        name = row.name;
        level = row.lv;
        isReady = row.is_slot > 0;
    }

    /// <summary>Takes over an ally's squad.</summary>
    public void SetAllySquad(Tov_NetGuildWarPlayerInfo.ResultInfo answer)
    {
        var squad = new OtherSquad(answer.general_list);
        profile = answer.profile;
        battlePoint = answer.battle_point;
        heroData = squad.Heroes;
        element = squad.Element;
    }

    /// <summary>Takes over an enemy's squad, with all that it needs to fight.</summary>
    public void SetEnemySquad(Tov_NetGuildWarUserInfo.InfoData row)
    {
        int[] fallen = [row.is_dead_slot_1, row.is_dead_slot_2, row.is_dead_slot_3, row.is_dead_slot_4, row.is_dead_slot_5];
        var squad = new OtherSquad(row.general_list, row.equip_list, fallen);
        profile = row.profile;
        dieSlotCount = fallen.Sum();
        heroData = squad.Heroes;
        equipData = squad.Equipment;
        element = squad.Element;
        skillPoint = [row.fire_point, row.light_point, row.water_point, row.dark_point];
        Owner = squad.Owner(skillPoint);
    }

    /// <summary>Takes over an enemy's ship.</summary>
    public void SetEnemyShip(Tov_NetGuildWarFieldInfo.EnemyData row)
    {
        enemy = true;
        userKey = row.user_key;
        name = row.name;
        level = row.lv;
        battlePoint = row.battle_point;
        state = (WarState)row.state;
        startCell = endCell = new Vector2(row.pos_x, row.pos_y);
        dieCount = row.die_cnt;
        dieSlotCount = row.die_slot_cnt;
    }

    /// <summary>Takes over the ship of a member from whose side the map is seen.</summary>
    /// <param name="row">The member's row.</param>
    /// <param name="isComplete">Whether the row also has the route of a moving ship and the member's switch for notifications.</param>
    public void SetAllyShip(Tov_NetGuildWarFieldInfo.PlayerData row, bool isComplete)
    {
        // Only a new record takes over the switch. In a known one the player may have changed it since the server wrote this answer.
        bool isNewRecord = userKey == 0;
        if (isComplete && isNewRecord)
        {
            push_notice = row.push_notice;
        }

        userKey = row.user_key;
        name = row.name;
        level = row.lv;
        battlePoint = row.battle_point;
        state = (WarState)row.action_state;
        startCell = new Vector2(row.pos_x, row.pos_y);
        endCell = new Vector2(row.move_x, row.move_y);
        actionStartTime = Wire.ReadTime(row.action_start_dt);
        actionEndTime = Wire.ReadTime(row.action_end_dt);
        if (isComplete && row.move_path != null)
        {
            route = [.. row.move_path.Select(static cell => new Vector2(cell.x, cell.y))];
        }
    }
}
