namespace Hollin.TovRPG.Server;

/// <summary>
/// The residents: the other players of this server. Each lives in one of the town's houses, moves away after some months, and is followed by a newcomer.
/// The house says when its people begin to play and how much they do. So there are always people of every age and strength, however long nobody has used
/// the server.
/// </summary>
[Stored("town")]
internal sealed class Town : IInitializable
{
    /// <summary>The days after which a resident moves away. A real player's friends stay, and so does the master of the player's guild.</summary>
    public const int Oldest = 90;

    private const int People = 200;

    /// <summary>The days between two newcomers in the same house.</summary>
    private const int Tenancy = Oldest + 1;

    /// <summary>
    /// What the laziest and the keenest residents play, as a part of an hour a day, and the exponent on the numbers between. Above 1 more of them play little.
    /// With this one about as many residents are near in power to a player of the third day as to one of the fiftieth.
    /// </summary>
    private const double Laziest = 0.06, Keenest = 1, Leisure = 1.3;

    /// <summary>
    /// How many residents without a house move away on a day. They come from an earlier version, in which all played an hour a day. Whoever knows a real
    /// player stays.
    /// </summary>
    private const int MovesADay = 10;

    // A picture is a hero's id: the element from 1 in thousands, and the hero's number within the element.
    private const int HeroesOfElement = 20;

    /// <summary>Residents have keys above this one, and real accounts, which count from 1, those below.</summary>
    private const int Border = 1_000_000;

    private static readonly string[] Beginnings =
    [
        "Al", "Bra", "Cor", "Del", "El", "Fen", "Gil", "Hol", "Ir", "Jun", "Kel", "Lo",
        "Mar", "Nor", "Ol", "Per", "Quin", "Ros", "Sil", "Tam", "Ul", "Ven", "Wil", "Yar",
    ];

    private static readonly string[] Ends = ["a", "bin", "da", "el", "fri", "go", "ia", "ka", "len", "mi", "na", "ro", "sse", "ta", "vi", "wyn"];

    // The same for residents who move in while a Korean plays: "potato", "walnut" and so on, then "pedlar", "captain" and so on.
    private static readonly string[] KoreanBeginnings =
    [
        "감자", "호두", "밤톨", "달빛", "별빛", "솔잎", "단무지", "만두", "도토리", "참새", "고양이", "구름",
        "바람", "은하", "초코", "딸기", "수박", "찹쌀", "두부", "보리", "노을", "이슬", "쪽빛", "연필",
    ];

    private static readonly string[] KoreanEnds =
        ["장수", "대장", "왕", "도령", "선비", "요정", "박사", "나그네", "지기", "공주", "사냥꾼", "주인", "탐정", "아씨", "친구", "형"];

    public int lastKey = Border;

    /// <summary>The day on which <see cref="UpToDate"/> last let residents move.</summary>
    public DateTime renewed;

    public List<Resident> residents = [];

    /// <summary>The residents who have moved away, but are among the champions of a season.</summary>
    public List<Resident> champions = [];

    /// <summary>The town, after it was brought up to date: once a day residents move in and out.</summary>
    public static Town UpToDate(Call call)
    {
        Town town = call.Shared<Town>();
        if (town.renewed == call.Today)
        {
            return town;
        }

        // Even a request that only reads must store this. Otherwise other newcomers could come after a restart on the same day.
        call.MustStore();
        bool isNew = town.renewed == default;

        // The season is closed before anybody moves, so that its ranking has all who took part.
        if (!isNew && ArenaSeasons.Number(town.renewed) < ArenaSeasons.Number(call.Today))
        {
            call.Shared<ArenaSeasons>().Close(ArenaSeasons.Number(town.renewed), town);
        }

        int days = isNew ? 0 : (call.Today - town.renewed).Days;
        town.renewed = call.Today;
        IEnumerable<Resident> old = town.residents.Where(resident => MovesAway(resident, call.Today, call));
        IEnumerable<Resident> homeless = town.residents
            .Where(resident => resident.house == 0 && resident.friends == 0 && GuildWithPlayers(resident, call) == null)
            .Take(days * MovesADay);
        Resident[] leaving = [.. old.Union(homeless)];
        town.champions.AddRange(leaving.Where(resident => call.Shared<ArenaSeasons>().IsChampion(resident.key)));
        town.residents.RemoveAll(leaving.Contains);
        town.FillHouses(call);
        return town;
    }

    public static bool IsResident(int key) => key > Border;

    /// <summary>Whether a resident will have moved away by a day.</summary>
    public static bool MovesAway(Resident resident, DateTime day, Call call) => (day - resident.born).Days > Oldest && !IsNeeded(resident, call);

    public Resident? Find(int key) => residents.Find(resident => resident.key == key);

    public IEnumerable<RankedPlayer> ArenaScores(DateTime day) => ArenaLadder.Scores(residents, day);

    public void Initialize(Call call, int owner) => FillHouses(call);

    /// <summary>Whether a resident is a real player's friend or leads a real player's guild, which would otherwise be left to the player one day.</summary>
    private static bool IsNeeded(Resident resident, Call call) =>
        resident.friends > 0 || GuildWithPlayers(resident, call)?.Master.key == resident.key;

    /// <summary>The resident's guild, if real players belong to it. The guilds aren't brought up to date here, since that needs the town.</summary>
    private static Guild? GuildWithPlayers(Resident resident, Call call) =>
        call.Shared<GuildHall>().GuildOf(resident.key) is { HasRealPlayers: true } guild ? guild : null;

    /// <summary>Lets newcomers move into free houses, in any order, until the town has all its people.</summary>
    private void FillHouses(Call call)
    {
        int[] free = [.. Enumerable.Range(1, People).Except(residents.Select(static resident => resident.house))];
        call.Random.Shuffle(free);
        foreach (int house in free.Take(People - residents.Count))
        {
            Settle(house, call);
        }
    }

    /// <summary>Adds a resident who has played since the day on which the house was last free.</summary>
    /// <param name="house">The number of the house, from 1.</param>
    private void Settle(int house, Call call)
    {
        int age = (Cycles.Number(days: 1, call.Today) + (house * Tenancy / People)) % Tenancy;

        // Neighbours in number are of the same age, so their diligence must differ. Multiples of the golden ratio are spread evenly over all parts.
        const double GoldenRatio = 1.618033988749895;
        double share = house * GoldenRatio % 1;
        double diligence = double.Lerp(Laziest, Keenest, Math.Pow(share, Leisure));

        bool isKorean = call.Get<PlayerProgress>().language == Tov_UserInfo.Korean;
        (string[] beginnings, string[] ends) = isKorean ? (KoreanBeginnings, KoreanEnds) : (Beginnings, Ends);
        string name;
        do
        {
            string beginning = beginnings[call.Random.Next(beginnings.Length)], end = ends[call.Random.Next(ends.Length)];

            // "Ros" and "sse" make "Rosse".
            name = (beginning + end).Replace("sss", "ss", StringComparison.Ordinal);
        }
        while (residents.Exists(resident => resident.name == name) || call.Accounts.IsTaken(name));

        int seed = call.Random.Next();
        (int element, int hero) = Math.DivRem(call.Random.Next(HeroBook.Elements * HeroesOfElement), HeroesOfElement);
        residents.Add(new Resident
        {
            key = ++lastKey,
            name = name,
            house = house,
            born = call.Today.AddDays(-age),
            diligence = (float)diligence,
            seed = seed,
            profile = (1000 * (element + 1)) + hero + 1,
        });
    }
}
