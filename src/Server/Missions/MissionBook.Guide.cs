namespace Hollin.TovRPG.Server;

// The missions that lead a newcomer through the game, one after the other. One that needs heroes whom the player can't spare is put off until there are some.
internal sealed partial class MissionBook
{
    /// <summary>Whoever has more free heroes than this can do without one, even if there is no other copy.</summary>
    private const int ManyHeroes = 15;

    /// <summary>The number of the present guide mission, counted from 1. Once all are done, it is one above the last.</summary>
    public int guide = 1;

    /// <summary>The highest number that a guide mission has had so far. It is 0 until the first one has been paid or put off.</summary>
    public int newestGuide;

    /// <summary>The guide missions that have been put off.</summary>
    public List<int> postponed = [];

    /// <summary>How often the player has done what the present guide mission asks for, if it counts something.</summary>
    public int guideCount;

    /// <summary>How often the player has done things for which no guide mission has asked yet. They count as soon as one does.</summary>
    public Dictionary<MissionEvent, int> ahead = [];

    /// <summary>How far the player is with the present guide mission.</summary>
    public int GuideProgress(Call call)
    {
        if (GuideMission(guide, call) is not { } mission)
        {
            return guideCount;
        }

        int reached = mission.goal switch
        {
            GuideGoal.StagesWon => call.Get<CampaignBook>().Won,
            GuideGoal.HeroLevel => call.Get<HeroBook>().list.Select(static hero => hero.level + 1).DefaultIfEmpty().Max(),
            GuideGoal.AirshipLevel => call.Get<Airship>().lanterns.Max(),
            _ => guideCount,
        };
        return Math.Min(mission.count, reached);
    }

    /// <summary>Pays the present guide mission, and begins the next one. The request is refused if it isn't done.</summary>
    /// <returns>The next mission, or -1 after the last one.</returns>
    public int ClaimGuide(int id, Call call)
    {
        if (id != guide)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"the guide is at {guide}");
        }

        if (GuideMission(guide, call) is not { } mission || GuideProgress(call) < mission.count)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"guide mission {id} is not done");
        }

        call.Get<Mailbox>().Send("letter_guide", item: (Tov_Property)mission.type, mission.rewardCount, call);
        guideCount = 0;
        BeginNextGuide(call);
        return GuideMission(guide, call) == null ? -1 : guide;
    }

    /// <summary>Puts the present guide mission off if the player can't do it now, since the others would have to wait for it.</summary>
    public void ReviewGuide(Call call)
    {
        if (GuideMission(guide, call) is not { } mission || CanDo(mission, call))
        {
            return;
        }

        ahead[mission.counted] = ahead.GetValueOrDefault(mission.counted) + guideCount;
        guideCount = 0;
        postponed.Add(guide);
        BeginNextGuide(call);
    }

    /// <summary>
    /// Begins a mission that was put off and can be done now, or else the next new one. At the end those that still can't be done come all the same.
    /// </summary>
    private void BeginNextGuide(Call call)
    {
        newestGuide = Math.Max(newestGuide, guide);
        int next = postponed.Find(id => CanDo(GuideMission(id, call)!, call));

        // It is 0 until a mission is found.
        while (next == 0)
        {
            if (GuideMission(newestGuide, call) != null)
            {
                newestGuide++;
            }

            if (GuideMission(newestGuide, call) is not { } mission)
            {
                next = postponed.Count > 0 ? postponed[0] : newestGuide;
            }
            else if (CanDo(mission, call))
            {
                next = newestGuide;
            }
            else
            {
                postponed.Add(newestGuide);
            }
        }

        postponed.Remove(next);
        guide = next;
        if (GuideMission(guide, call) is { goal: GuideGoal.Count } begun && ahead.Remove(begun.counted, out int done))
        {
            CountForGuide(begun.counted, done, call);
        }
    }

    /// <summary>Whether the player has the heroes that a guide mission needs. All other missions can be done at any time.</summary>
    private bool CanDo(MissionData.Param mission, Call call)
    {
        int done = ahead.GetValueOrDefault(mission.counted) + (mission.id == guide ? guideCount : 0);
        if (mission.goal != GuideGoal.Count || done >= mission.count)
        {
            return true;
        }

        return mission.counted switch
        {
            MissionEvent.ExpeditionSent => call.Get<Expeditions>().HasTeam(call),
            MissionEvent.HeroRetired => Dispensable() >= mission.count - done,
            MissionEvent.HeroCombined => Spare().GroupBy(copy => HeroBook.WorthOf(copy, call)).Any(static rank => rank.Count() >= Composition.Ingredients),
            _ => true,
        };

        HeroCopy[] Spare() => call.Get<HeroBook>().Spare(call);

        // Nobody should have to give away the only copy of a hero, unless there are many others.
        int Dispensable()
        {
            HeroCopy[] spare = Spare();
            ILookup<int, HeroCopy> owned = call.Get<HeroBook>().list.ToLookup(static copy => copy.hero);
            int doubles = spare.GroupBy(static copy => copy.hero).Sum(same => Math.Min(same.Count(), owned[same.Key].Count() - 1));
            return Math.Max(Math.Min(doubles, spare.Length - HeroesToKeep()), spare.Length - ManyHeroes);
        }

        // Nobody should have to give away the heroes for an expedition either, unless one is under way.
        int HeroesToKeep() => call.Get<HeroBook>().list.Exists(copy => call.Get<Expeditions>().IsAway(copy.key)) ? 0 : ExpeditionRules.TeamSize;
    }

    private static MissionData.Param? GuideMission(int id, Call call) => call.Data.GetMissionDataId(MissionSheet.Guide, id);

    /// <summary>Counts something for the present guide mission. What it doesn't need is kept for later ones.</summary>
    private void CountForGuide(MissionEvent missionEvent, int times, Call call)
    {
        int wanted = GuideMission(guide, call) is { goal: GuideGoal.Count } mission && mission.counted == missionEvent
            ? Math.Min(times, mission.count - guideCount)
            : 0;
        guideCount += wanted;
        if (times > wanted)
        {
            ahead[missionEvent] = ahead.GetValueOrDefault(missionEvent) + times - wanted;
        }
    }

    /// <summary>The present guide mission as clients read it. Once all are done, it is the last one, marked as paid.</summary>
    private Tov_NetMissionList.UserMissionData GuideRow(Call call) => GuideMission(guide, call) == null
        ? new() { idx = guide - 1, reward = 1 }
        : new() { idx = guide, count = GuideProgress(call) };
}
