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
        var troupe = Troupe.Of(call.UserKey, call);
        answer.UserGeneral = Rows(list, troupe, call);
        answer.UserGeneralSlot = call.Get<SquadBook>().Rows(troupe);
        user.max_general_inven = room;
    }

    /// <summary>Copies of the player who asks as clients read them, with the squads they stand in and the equipment they wear.</summary>
    public static UserGeneralData[] Rows(IEnumerable<HeroCopy> copies, Call call) => Rows(copies, Troupe.Of(call.UserKey, call), call);

    public static UserGeneralData Row(HeroCopy copy, Call call) => Rows([copy], call)[0];

    private static UserGeneralData[] Rows(IEnumerable<HeroCopy> copies, Troupe troupe, Call call)
    {
        UserGeneralData[] rows = [.. copies.Select(copy => Row(copy, troupe, call))];
        call.Get<SquadBook>().Mark(rows);
        return rows;
    }

    /// <summary>A copy of anybody's.</summary>
    public static UserGeneralData Row(HeroCopy copy, Troupe troupe, Call call)
    {
        int[] worn = troupe.WornBy(copy);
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
            item_slot_01 = worn[0],
            item_slot_02 = worn[1],
            item_slot_03 = worn[2],
            item_slot_04 = worn[3],
            battle_point = troupe.Power(copy),
            relation = [],
        };
    }
}
