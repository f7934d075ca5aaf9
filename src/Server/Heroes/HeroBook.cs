namespace Hollin.TovRPG.Server;

/// <summary>One copy of a hero, with what only this copy knows.</summary>
internal sealed class HeroCopy
{
    public int key;
    public int hero;

    /// <summary>From 0.</summary>
    public int level;

    /// <summary>All of it, since the beginning.</summary>
    public int exp;

    public int grade;
    public int overpower;
    public bool isLocked;
    public bool isNew = true;
}

/// <summary>The player's heroes.</summary>
[Stored("heroes")]
internal sealed class HeroBook : IPlayerState, IBegins
{
    /// <summary>The best rarity there is, from 0.</summary>
    public const int TopWorth = 5;

    /// <summary>From this rarity on a hero makes a special entrance.</summary>
    private const int SpecialWorth = 4;

    /// <summary>Joins at the beginning as long as there are no guides, who would bring the hero along.</summary>
    private const int HeroOfTheGuides = 2017;

    public int lastKey;

    public int room = 60;

    public List<HeroCopy> list = [];

    /// <summary>The hero's rarity, from 0.</summary>
    public static int WorthOf(HeroCopy copy, Call call) => (call.Data.GetHeroParam(copy.hero)?.worth ?? 1) - 1;

    public HeroCopy? Of(int key) => list.Find(copy => copy.key == key);

    public HeroCopy Add(int hero)
    {
        var copy = new HeroCopy { key = ++lastKey, hero = hero };
        list.Add(copy);
        return copy;
    }

    /// <summary>To be called by whatever adds heroes: with too many of them the request is refused.</summary>
    public void RequireRoom()
    {
        if (list.Count > room)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, $"there is room for {room} heroes");
        }
    }

    public void Begin(Call call, int owner)
    {
        foreach (StartGift.Param gift in call.Table<StartGift>().Rows(0).Where(static gift => gift.heroId > 0))
        {
            Add(gift.heroId);
        }

        Add(HeroOfTheGuides);
    }

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        answer.UserGeneral = [.. list.Select(copy => Row(call.UserKey, copy, call))];
        user.max_general_inven = room;
    }

    /// <summary>A copy as clients read it, with the squads it stands in and the equipment it wears.</summary>
    public static UserGeneralData Row(int owner, HeroCopy copy, Call call)
    {
        SquadBook squads = call.Of<SquadBook>(owner);
        int[] worn = call.Of<EquipBook>(owner).WornBy(copy.key, call);
        int worth = WorthOf(copy, call);
        return new UserGeneralData
        {
            general_key = copy.hero,
            user_general_idx = copy.key,
            user_general_rare = worth,
            user_general_grade = copy.grade,
            user_general_lv = copy.level + 1,
            user_general_lv_exp = copy.exp,
            user_general_skill_lv = copy.grade,
            user_general_passive_lv = 1,
            user_general_overpower = copy.overpower,
            is_lock = copy.isLocked ? 1 : 0,
            is_new = copy.isNew ? 1 : 0,
            is_hot = worth >= SpecialWorth ? 1 : 0,
            is_slot = squads.Has(copy.key, SquadBook.Campaign1, SquadBook.Campaign3),
            is_pvp_slot = squads.Has(copy.key, SquadBook.Arena),
            is_limit_pvp_slot = squads.Has(copy.key, SquadBook.LimitBattle),
            is_daily_dungeon_slot = squads.Has(copy.key, SquadBook.WeekDungeon),
            is_force_dungeon_slot = squads.Has(copy.key, SquadBook.GuildRaid),
            is_top_slot = squads.Has(copy.key, SquadBook.Tower),
            is_top_fire_slot = squads.Has(copy.key, SquadBook.FireTower),
            is_top_light_slot = squads.Has(copy.key, SquadBook.LightTower),
            is_top_water_slot = squads.Has(copy.key, SquadBook.WaterTower),
            is_top_dark_slot = squads.Has(copy.key, SquadBook.DarkTower),
            is_guild_war_slot = squads.Has(copy.key, SquadBook.GuildWar),
            item_slot_01 = worn[0],
            item_slot_02 = worn[1],
            item_slot_03 = worn[2],
            item_slot_04 = worn[3],
            battle_point = HeroPower.Of(copy, call),
            relation = [],
        };
    }
}
