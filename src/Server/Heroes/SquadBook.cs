namespace Hollin.TovRPG.Server;

/// <summary>The player's squads in all modes of play, by their number on the wire.</summary>
[Stored("squads")]
internal sealed class SquadBook : IPlayerState, IBegins
{
    public const int Campaign1 = 1;
    public const int Campaign3 = 3;
    public const int Arena = 10;
    public const int LimitBattle = 11;
    public const int WeekDungeon = 12;
    public const int GuildRaid = 13;
    public const int Tower = 14;
    public const int FireTower = 15;
    public const int LightTower = 16;
    public const int WaterTower = 17;
    public const int DarkTower = 18;
    public const int GuildWar = 19;

    private const int Empty = -1;
    private const int Slots = 5;

    private static readonly int[] Numbers =
    [
        Campaign1, 2, Campaign3, Arena, LimitBattle, WeekDungeon, GuildRaid, Tower, FireTower, LightTower, WaterTower, DarkTower, GuildWar,
    ];

    /// <summary>Hero keys by slot. A squad that was never saved is empty.</summary>
    public Dictionary<int, int[]> squads = [];

    public static bool IsSquad(int number) => Numbers.Contains(number);

    public int[] Of(int number) => squads.GetValueOrDefault(number) ?? [.. Enumerable.Repeat(Empty, Slots)];

    /// <summary>1 if the hero stands in one of these squads, else 0.</summary>
    public int Has(int hero, int first, int? last = null) =>
        Enumerable.Range(first, (last ?? first) - first + 1).Any(number => Of(number).Contains(hero)) ? 1 : 0;

    /// <summary>Saves a squad of heroes whom the player has, each once; anything else is refused.</summary>
    public void Set(int number, int[] heroes, Call call)
    {
        HeroBook book = call.Get<HeroBook>();
        int[] placed = [.. heroes.Where(static key => key > 0)];
        if (!IsSquad(number) || placed.Distinct().Count() < placed.Length || placed.Any(key => book.Of(key) == null))
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NOT_DATA, $"squad {number} can't be {string.Join(' ', heroes)}");
        }

        squads[number] = [.. heroes.Select(static key => key > 0 ? key : Empty)];
    }

    public int Power(int number, Call call) =>
        Of(number).Sum(key => call.Get<HeroBook>().Of(key) is { } copy ? HeroPower.Of(copy, call) : 0);

    public void Begin(Call call, int owner) => squads[Campaign1] =
        [.. call.Of<HeroBook>(owner).list.Select(static copy => copy.key).Concat(Enumerable.Repeat(Empty, Slots)).Take(Slots)];

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) =>
        answer.UserGeneralSlot = [.. Numbers.Select(number => Row(number, call))];

    private UserGeneralSlotData Row(int number, Call call)
    {
        int[] heroes = Of(number);
        return new UserGeneralSlotData
        {
            group_no = number,
            slot_1 = heroes[0],
            slot_2 = heroes[1],
            slot_3 = heroes[2],
            slot_4 = heroes[3],
            slot_5 = heroes[4],
            battle_point = Power(number, call),
        };
    }
}

[Page("user/slot/setup")]
internal sealed class SlotSetup : Handler<Tov_NetSlotSetup.userData, Tov_NetSlotSetup.ResultInfo>
{
    protected override Tov_NetSlotSetup.ResultInfo Answer(Tov_NetSlotSetup.userData body, Call call)
    {
        SquadBook squads = call.Get<SquadBook>();
        squads.Set(body.group_no, [body.slot_1, body.slot_2, body.slot_3, body.slot_4, body.slot_5], call);
        return new()
        {
            group_no = body.group_no,
            slot_1 = body.slot_1,
            slot_2 = body.slot_2,
            slot_3 = body.slot_3,
            slot_4 = body.slot_4,
            slot_5 = body.slot_5,
            battle_point = squads.Power(body.group_no, call),
        };
    }
}

/// <summary>The limit battle saves its squads in one go.</summary>
[Page("user/limit/pvp/slot/setup")]
internal sealed class LimitSlotSetup : Handler<Tov_NetPvpSlotSetting.userData, NoData>
{
    protected override NoData Answer(Tov_NetPvpSlotSetting.userData body, Call call)
    {
        foreach (SlotGroupData squad in body.group_list)
        {
            call.Get<SquadBook>().Set(squad.group_no, [squad.slot_1, squad.slot_2, squad.slot_3, squad.slot_4, squad.slot_5], call);
        }

        return new();
    }
}
