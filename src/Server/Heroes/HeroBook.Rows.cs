namespace Hollin.TovRPG.Server;

// Heroes as clients read them.
internal sealed partial class HeroBook
{
    /// <summary>From this rarity on a hero has a special entrance.</summary>
    public const int SpecialWorth = RankLook.S;

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        var calculator = PowerCalculator.Of(call.UserKey, call);
        answer.UserGeneral = Rows(list, calculator, call);
        answer.UserGeneralSlot = call.Get<SquadBook>().Rows(calculator);
        user.max_general_inven = room;
    }

    /// <summary>The rows of heroes of the player who asks, with the squads in which they stand and the equipment that they wear.</summary>
    public static UserGeneralData[] Rows(IEnumerable<HeroCopy> copies, Call call) => Rows(copies, PowerCalculator.Of(call.UserKey, call), call);

    /// <summary>The row of one hero of the player who asks.</summary>
    public static UserGeneralData Row(HeroCopy copy, Call call) => Rows([copy], call)[0];

    /// <summary>The row of a hero whom any player may own. It doesn't say in which squads the hero stands.</summary>
    public static UserGeneralData PublicRow(HeroCopy copy, PowerCalculator calculator, Call call)
    {
        int[] worn = calculator.WornBy(copy);
        int worth = WorthOf(copy, call);
        return new UserGeneralData
        {
            general_key = copy.hero,
            user_general_idx = copy.key,
            user_general_rare = worth,
            user_general_grade = copy.grade,
            user_general_lv = copy.level + 1,
            user_general_lv_exp = copy.exp,

            // The grade is the level of all skills. Clients read the level of the hero's own skill from here, and take the grade itself for the passive ones.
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
            battle_point = calculator.Power(copy),
            relation = [],
        };
    }

    private static UserGeneralData[] Rows(IEnumerable<HeroCopy> copies, PowerCalculator calculator, Call call)
    {
        UserGeneralData[] rows = [.. copies.Select(copy => PublicRow(copy, calculator, call))];
        call.Get<SquadBook>().Mark(rows);
        call.Get<Expeditions>().Mark(rows);
        return rows;
    }
}
