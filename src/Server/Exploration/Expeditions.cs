namespace Hollin.TovRPG.Server;

/// <summary>Three heroes whom the player sends through a chapter. What they bring is fixed when they leave.</summary>
internal sealed class Expedition
{
    /// <summary>The mode that clients are told. There is no other.</summary>
    private const int OnlyMode = 1;

    /// <summary>The chapter, counted from 1. It is also the expedition's key, since there is one for each chapter.</summary>
    public int chapter;

    /// <summary>Which of the expeditions that the chapter offers it is, counted from 1. They differ in length and reward.</summary>
    public int type;

    /// <summary>The keys of the heroes; 0 for nobody.</summary>
    public int[] heroes = new int[ExpeditionRules.TeamSize];

    /// <summary>The items that the heroes bring.</summary>
    public int[] rewards = [];

    /// <summary>How many there are of each.</summary>
    public int[] counts = [];

    /// <summary>The time at which the heroes are back.</summary>
    public DateTime end;

    /// <summary>Whether the expedition is away, or back with a reward that wasn't taken yet.</summary>
    public bool isRunning;

    /// <summary>
    /// Empties the places of heroes who have left the player or joined a battle squad since they were chosen. Heroes who are already away stay.
    /// </summary>
    public void DropUnavailable(Call call)
    {
        if (!isRunning)
        {
            heroes = [.. heroes.Select(key => IsAvailable(key) ? key : 0)];
        }

        bool IsAvailable(int key) => call.Get<HeroBook>().Of(key) != null && !call.Get<SquadBook>().Has(key);
    }

    /// <summary>Ends the expedition. Its heroes stay chosen for the next time.</summary>
    public void Finish(Call call)
    {
        isRunning = false;
        DropUnavailable(call);
    }

    public UserExploreInfo Row(Call call) => new()
    {
        idx = chapter,
        chapter_no = chapter,
        mode = OnlyMode,
        type = type,
        general_key_1 = heroes[0],
        general_key_2 = heroes[1],
        general_key_3 = heroes[2],
        reward_type_1 = rewards.ElementAtOrDefault(0),
        reward_type_2 = rewards.ElementAtOrDefault(1),
        reward_type_3 = rewards.ElementAtOrDefault(2),
        reward_cnt_1 = counts.ElementAtOrDefault(0),
        reward_cnt_2 = counts.ElementAtOrDefault(1),
        reward_cnt_3 = counts.ElementAtOrDefault(2),
        reward_date = Wire.WriteTime(Wire.WholeSecondAfter(end)),
        reward_status = Status(call),
    };

    private int Status(Call call)
    {
        if (!isRunning)
        {
            return Tov_ExploreInfo.AtHome;
        }

        return end > call.Now ? Tov_ExploreInfo.Away : Tov_ExploreInfo.Back;
    }
}

/// <summary>The player's expeditions, of which each chapter can have one.</summary>
[Stored("expeditions")]
internal sealed class Expeditions
{
    /// <summary>The sheet of the table in which all expeditions stand.</summary>
    private const int Sheet = 0;

    public List<Expedition> list = [];

    public bool IsAway(int hero) => list.Exists(expedition => expedition.isRunning && expedition.heroes.Contains(hero));

    /// <summary>Marks the heroes who are away.</summary>
    public void Mark(UserGeneralData[] heroes)
    {
        foreach (int key in list.Where(static expedition => expedition.isRunning).SelectMany(static expedition => expedition.heroes))
        {
            if (Array.Find(heroes, hero => hero.user_general_idx == key) is { } hero)
            {
                hero.is_explore = 1;
            }
        }
    }

    /// <summary>One of the player's expeditions, running or at home as asked. The request is refused if there is none.</summary>
    public Expedition Require(int key, bool isRunning) => list.Find(expedition => expedition.chapter == key && expedition.isRunning == isRunning)
        ?? throw Refusal.NotPossible($"expedition {key} is not there");

    /// <summary>Chooses the heroes of a chapter's next expedition.</summary>
    public Expedition Choose(int chapter, int[] heroes, Call call)
    {
        ExploreData.Param? kind = Kinds(chapter, call).FirstOrDefault();
        if (kind == null || call.Get<CampaignBook>().Won < ExpeditionRules.OpeningStage(chapter))
        {
            throw Refusal.NotPossible($"chapter {chapter} has no expedition yet");
        }

        // In an empty place clients send -1 or 0.
        int[] chosen = [.. heroes.Select(static key => Math.Max(key, 0))];
        HeroCopy[] placed = [.. chosen.Where(static key => key > 0).Select(call.Get<HeroBook>().Require)];
        bool isHeroTwice = placed.DistinctBy(static copy => copy.hero).Count() < placed.Length;
        if (isHeroTwice || !placed.All(copy => MayGo(copy, kind, call)))
        {
            throw Refusal.NotPossible($"{string.Join(' ', chosen)} can't go through chapter {chapter}");
        }

        Expedition? expedition = list.Find(expedition => expedition.chapter == chapter);
        if (expedition == null)
        {
            list.Add(expedition = new Expedition { chapter = chapter });
        }
        else if (expedition.isRunning)
        {
            throw Refusal.NotPossible($"chapter {chapter} has its expedition");
        }

        expedition.heroes = chosen;
        return expedition;
    }

    /// <summary>Takes the tickets, and lets the chosen heroes leave. The request is refused if one of them can't, or if too many are away.</summary>
    /// <param name="type">Which of the chapter's expeditions it is, from 1.</param>
    public void Send(Expedition expedition, int type, Call call)
    {
        expedition.DropUnavailable(call);
        ExploreData.Param? kind = Kinds(expedition.chapter, call).Find(row => row.type == type);
        bool hasRoom = list.Count(static other => other.isRunning) < Tov_ExploreManager.maxCount;
        bool isReady = !expedition.heroes.Any(key => key == 0 || IsAway(key));
        if (kind == null || !hasRoom || !isReady)
        {
            throw Refusal.NotPossible($"expedition {expedition.chapter}/{type} can't leave");
        }

        call.Get<Tickets>().Take(kind.ticket, call);
        expedition.type = type;
        expedition.rewards = kind.reward;
        expedition.counts = kind.rewardCount;
        expedition.end = call.Now.AddMinutes(kind.totalTime);
        expedition.isRunning = true;
        call.Count(MissionEvent.ExpeditionSent);
    }

    /// <summary>Whether the player has a team for one of the chapters that are open.</summary>
    public bool HasTeam(Call call) => call.Data.GetExploreData(Sheet)
        .Where(kind => ExpeditionRules.OpeningStage(kind.chapter) <= call.Get<CampaignBook>().Won)
        .DistinctBy(static kind => kind.chapter)
        .Any(kind => call.Get<HeroBook>().list.Where(copy => MayGo(copy, kind, call)).DistinctBy(static copy => copy.hero).Count() >= ExpeditionRules.TeamSize);

    /// <summary>The expeditions that a chapter offers. All have the same conditions for heroes, so any of them can tell who may go.</summary>
    private static List<ExploreData.Param> Kinds(int chapter, Call call) => call.Data.GetExploreData(Sheet).FindAll(row => row.chapter == chapter);

    private bool MayGo(HeroCopy copy, ExploreData.Param kind, Call call)
    {
        bool isFree = !IsAway(copy.key) && !call.Get<SquadBook>().Has(copy.key);
        return isFree && call.Data.GetHeroParam(copy.hero) is { } hero && ExpeditionRules.Admits(kind, hero, HeroBook.WorthOf(copy, call), copy.grade);
    }
}
