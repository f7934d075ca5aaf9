namespace Hollin.TovRPG.Server;

/// <summary>
/// The residents: the other players of this server. Every day some move away who have played to the end, and newcomers take their places.
/// </summary>
[Stored("town")]
internal sealed class Town : IInitializable
{
    /// <summary>The days after which a resident moves away. Those who are friends with a real player stay.</summary>
    public const int Oldest = 90;

    private const int People = 200;

    /// <summary>
    /// The exponent on the first residents' ages. With 1 they would be spread evenly. Above 1 more of them are new, like the first real players.
    /// </summary>
    private const double Youth = 1.4;

    // A picture is a hero's id: the element from 1 in thousands, and the hero's number within the element.
    private const int Elements = 4, HeroesOfElement = 20;

    /// <summary>Residents have keys above this one, and real accounts, which count from 1, those below.</summary>
    private const int Border = 1_000_000;

    private static readonly string[] Beginnings =
    [
        "Al", "Bra", "Cor", "Del", "El", "Fen", "Gil", "Hol", "Ir", "Jun", "Kel", "Lo",
        "Mar", "Nor", "Ol", "Per", "Quin", "Ros", "Sil", "Tam", "Ul", "Ven", "Wil", "Yar",
    ];

    private static readonly string[] Ends = ["a", "bin", "da", "el", "fri", "go", "ia", "ka", "len", "mo", "na", "ro", "sse", "ta", "vi", "wyn"];

    // The same for residents who move in while a Korean plays: "potato", "walnut" and so on, then "pedlar", "captain" and so on.
    private static readonly string[] KoreanBeginnings =
    [
        "감자", "호두", "밤톨", "달빛", "별빛", "솔잎", "단무지", "만두", "도토리", "참새", "고양이", "구름",
        "바람", "은하", "초코", "딸기", "수박", "찹쌀", "두부", "보리", "노을", "이슬", "쪽빛", "연필",
    ];

    private static readonly string[] KoreanEnds =
        ["장수", "대장", "왕", "도령", "선비", "요정", "박사", "나그네", "지기", "공주", "사냥꾼", "주인", "탐정", "아씨", "친구", "형"];

    public int lastKey = Border;

    /// <summary>The last day on which somebody moved in or out.</summary>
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

        town.renewed = call.Today;
        Resident[] leaving = [.. town.residents.Where(resident => resident.Days(call) > Oldest && resident.friends == 0)];
        town.champions.AddRange(leaving.Where(resident => call.Shared<ArenaSeasons>().IsChampion(resident.key)));
        town.residents.RemoveAll(leaving.Contains);
        while (town.residents.Count < People)
        {
            town.Settle(call.Today, call);
        }

        return town;
    }

    public static bool IsResident(int key) => key > Border;

    public Resident? Find(int key) => residents.Find(resident => resident.key == key);

    public IEnumerable<RankedPlayer> ArenaScores(DateTime day) => ArenaLadder.Scores(residents, day);

    public void Initialize(Call call, int owner)
    {
        for (int i = 0; i < People; i++)
        {
            double age = Math.Floor(Oldest * Math.Pow(call.Random.NextDouble(), Youth));
            Settle(call.Today.AddDays(-age), call);
        }
    }

    /// <summary>Adds a resident who has played since the given day.</summary>
    private void Settle(DateTime born, Call call)
    {
        bool isKorean = call.Get<PlayerProgress>().language == Tov_UserInfo.Korean;
        (string[] beginnings, string[] ends) = isKorean ? (KoreanBeginnings, KoreanEnds) : (Beginnings, Ends);
        string name;
        do
        {
            string beginning = beginnings[call.Random.Next(beginnings.Length)], end = ends[call.Random.Next(ends.Length)];

            // "Ros" and "sse" make "Rosse".
            name = (beginning + end).Replace("sss", "ss", StringComparison.Ordinal);
        }
        while (residents.Exists(resident => resident.name == name));

        int seed = call.Random.Next();
        (int element, int hero) = Math.DivRem(call.Random.Next(Elements * HeroesOfElement), HeroesOfElement);
        residents.Add(new Resident { key = ++lastKey, name = name, born = born, seed = seed, profile = (1000 * (element + 1)) + hero + 1 });
    }
}
