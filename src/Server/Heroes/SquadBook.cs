namespace Hollin.TovRPG.Server;

/// <summary>The player's squads in all modes of play, by the numbers that requests use.</summary>
[Stored("squads")]
internal sealed class SquadBook : IBegins
{
    public const int Campaign1 = 1;
    public const int Campaign2 = 2;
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

    /// <summary>The number of heroes in a squad.</summary>
    public const int Slots = 5;

    private const int Empty = -1;

    private static readonly int[] Numbers =
    [
        Campaign1, Campaign2, Campaign3, Arena, LimitBattle, WeekDungeon, GuildRaid, Tower, FireTower, LightTower, WaterTower, DarkTower, GuildWar,
    ];

    /// <summary>The keys of each squad's heroes by slot. A squad that was never saved is empty.</summary>
    public Dictionary<int, int[]> squads = [];

    public static bool IsSquad(int number) => Numbers.Contains(number);

    public int[] Of(int number) => squads.GetValueOrDefault(number) ?? [.. Enumerable.Repeat(Empty, Slots)];

    /// <summary>Whether the hero stands in any of the squads.</summary>
    public bool Has(int hero) => squads.Values.Any(squad => squad.Contains(hero));

    /// <summary>Marks each hero with the squads in which it stands.</summary>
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

    public void Begin(Call call, int owner) => squads[Campaign1] =
        [.. call.Of<HeroBook>(owner).list.Select(static copy => copy.key).Concat(Enumerable.Repeat(Empty, Slots)).Take(Slots)];

    /// <summary>All squads as clients read them.</summary>
    public UserGeneralSlotData[] Rows(PowerCalculator calculator) => [.. Numbers.Select(number => Row(number, calculator))];

    private static ref int Flag(UserGeneralData hero, int number)
    {
        switch (number)
        {
            case Arena:
                return ref hero.is_pvp_slot;
            case LimitBattle:
                return ref hero.is_limit_pvp_slot;
            case WeekDungeon:
                return ref hero.is_daily_dungeon_slot;
            case GuildRaid:
                return ref hero.is_force_dungeon_slot;
            case Tower:
                return ref hero.is_top_slot;
            case FireTower:
                return ref hero.is_top_fire_slot;
            case LightTower:
                return ref hero.is_top_light_slot;
            case WaterTower:
                return ref hero.is_top_water_slot;
            case DarkTower:
                return ref hero.is_top_dark_slot;
            case GuildWar:
                return ref hero.is_guild_war_slot;
            default:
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
