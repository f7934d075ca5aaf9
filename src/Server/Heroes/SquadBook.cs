namespace Hollin.TovRPG.Server;

/// <summary>The player's squads in all modes of play.</summary>
[Stored("squads")]
internal sealed class SquadBook : IInitializable
{
    /// <summary>The key in an empty slot.</summary>
    private const int Empty = -1;

    private static readonly int[] Numbers =
    [
        SquadNumber.Campaign1, SquadNumber.Campaign2, SquadNumber.Campaign3,
        SquadNumber.Arena, SquadNumber.LimitBattle, SquadNumber.WeekDungeon, SquadNumber.GuildRaid,
        SquadNumber.Tower, SquadNumber.FireTower, SquadNumber.LightTower, SquadNumber.WaterTower, SquadNumber.DarkTower,
        SquadNumber.GuildWar,
    ];

    /// <summary>By <see cref="SquadNumber"/>, the keys of the heroes by slot. A squad that was never saved is missing, and counts as empty.</summary>
    public Dictionary<int, int[]> squads = [];

    public static bool IsSquad(int number) => Numbers.Contains(number);

    public int[] Of(int number) => squads.GetValueOrDefault(number) ?? [.. Enumerable.Repeat(Empty, SquadRules.Size)];

    /// <summary>Whether the hero is in any of the squads.</summary>
    public bool Has(int hero) => squads.Values.Any(squad => squad.Contains(hero));

    /// <summary>Marks each hero with the squads that it is in.</summary>
    public void Mark(UserGeneralData[] heroes)
    {
        foreach ((int number, int[] squad) in squads)
        {
            foreach (int key in squad.Where(static key => key > 0))
            {
                if (Array.Find(heroes, hero => hero.user_general_idx == key) is { } hero)
                {
                    Flag(hero, number) = 1;
                }
            }
        }
    }

    /// <summary>Saves a squad. The request is refused if the player doesn't have one of the heroes, or if one is named twice.</summary>
    /// <param name="heroes">The keys of the heroes for all five slots. 0 or less leaves a slot empty.</param>
    public void Set(int number, int[] heroes, Call call)
    {
        HeroBook book = call.Get<HeroBook>();
        int[] placed = [.. heroes.Where(static key => key > 0)];
        if (!IsSquad(number) || placed.Distinct().Count() < placed.Length || placed.Any(key => book.Of(key) == null))
        {
            throw Refusal.NotPossible($"squad {number} can't be {string.Join(' ', heroes)}");
        }

        squads[number] = [.. heroes.Select(static key => key > 0 ? key : Empty)];
    }

    public int Power(int number, Call call) => PowerCalculator.Of(call.UserKey, call).Power(Of(number));

    /// <summary>The power of a player's strongest squad in any mode. It says what the player can field, whatever weak heroes stand in another squad.</summary>
    public static int BestPower(int player, Call call) => call.Of<SquadBook>(player).squads.Values.Max(PowerCalculator.Of(player, call).Power);

    /// <summary>Puts the heroes of a new player into the first squad.</summary>
    public void Initialize(Call call, int owner)
    {
        IEnumerable<int> heroes = call.Of<HeroBook>(owner).list.Select(static copy => copy.key);
        IEnumerable<int> emptySlots = Enumerable.Repeat(Empty, SquadRules.Size);
        squads[SquadNumber.Campaign1] = [.. heroes.Concat(emptySlots).Take(SquadRules.Size)];
    }

    /// <summary>All squads as clients read them.</summary>
    public UserGeneralSlotData[] Rows(PowerCalculator calculator) => [.. Numbers.Select(number => Row(number, calculator))];

    /// <summary>The field that says of a hero whether it is in a squad.</summary>
    private static ref int Flag(UserGeneralData hero, int number)
    {
        switch (number)
        {
            case SquadNumber.Arena:
                return ref hero.is_pvp_slot;
            case SquadNumber.LimitBattle:
                return ref hero.is_limit_pvp_slot;
            case SquadNumber.WeekDungeon:
                return ref hero.is_daily_dungeon_slot;
            case SquadNumber.GuildRaid:
                return ref hero.is_force_dungeon_slot;
            case SquadNumber.Tower:
                return ref hero.is_top_slot;
            case SquadNumber.FireTower:
                return ref hero.is_top_fire_slot;
            case SquadNumber.LightTower:
                return ref hero.is_top_light_slot;
            case SquadNumber.WaterTower:
                return ref hero.is_top_water_slot;
            case SquadNumber.DarkTower:
                return ref hero.is_top_dark_slot;
            case SquadNumber.GuildWar:
                return ref hero.is_guild_war_slot;
            default:
                // The three squads of the campaign share one.
                return ref hero.is_slot;
        }
    }

    private UserGeneralSlotData Row(int number, PowerCalculator calculator)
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
            battle_point = calculator.Power(heroes),
        };
    }
}
