using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Collects the rewards of expeditions. In the evening the player sends three long ones into the farthest lands for which it has heroes. At other times
/// it sends medium ones, and only if the guide asks for an expedition.
/// </summary>
internal sealed class Exploring(Visit visit) : Habit(visit)
{
    public override GuidePlace Place => GuidePlace.Exploration;

    public override int OpensAfter => UnlockStage.Exploration;

    private static Tov_ExploreManager Expeditions => Player.exploreManager;

    public override void Follow()
    {
        Tov_ExplorationUI menu = Ways.FromWorld<Tov_ExplorationUI>("exploration");
        foreach (Tov_ExploreInfo back in Expeditions.exploreInfos.FindAll(expedition => expedition.IsBack(Hands.Stage.Clock.Now)))
        {
            Hands.Tap($"chapter{back.chapter}/collect");
            Hands.Confirm<Tov_Popup_ExploreReward>();
        }

        // The farthest lands come first. The trips into a land go by their length, from a short one to the longest.
        foreach (ExploreData.Param[] trips in menu.exploreData.Values.Reverse())
        {
            (ExploreData.Param medium, ExploreData.Param longest) = (trips[1], trips[^1]);
            if (Visit.IsEvening)
            {
                Send(longest, "long");
            }
            else if (Wishes.Include(MissionEvent.ExpeditionSent))
            {
                Send(medium, "medium");
            }
        }
    }

    /// <summary>Sends a party on an expedition, if the game allows it and there are enough heroes for it.</summary>
    /// <param name="length">The name of the trip's row in its land's panel.</param>
    private void Send(ExploreData.Param trip, string length)
    {
        Tov_InvenHeroData[] party = CanSend(trip) ? PartyFor(trip) : [];
        if (party.Length < ExpeditionRules.TeamSize)
        {
            return;
        }

        // A hero who stands ready for another land has to be taken out there first.
        IEnumerable<Tov_ExploreInfo> places = party.Select(PlaceOf).OfType<Tov_ExploreInfo>();
        foreach (Tov_ExploreInfo other in places.Where(place => place.chapter != trip.chapter).Distinct().ToArray())
        {
            Arrange(other.chapter, []);
        }

        // Whoever still stands ready now does so for this land.
        if (!party.All(hero => PlaceOf(hero) != null))
        {
            Arrange(trip.chapter, party);
        }

        Hands.Tap($"chapter{trip.chapter}/{length}/go");
        Hands.Settle();
    }

    /// <summary>The reserves who go on an expedition, or fewer than it needs.</summary>
    private static Tov_InvenHeroData[] PartyFor(ExploreData.Param trip)
    {
        return [.. Company.Reserves.Where(MayGo).OrderBy(Effort).DistinctBy(static hero => hero.heroId).Take(ExpeditionRules.TeamSize)];

        bool MayGo(Tov_InvenHeroData hero) =>
            !hero.isExplore && ExpeditionRules.Admits(trip, Data.GetHeroParam(hero.heroId)!, hero.worth, hero.grade);

        // First come those who stand ready for this land, then those who stand ready for none, and last those of other lands.
        int Effort(Tov_InvenHeroData hero) => PlaceOf(hero)?.chapter switch
        {
            null => 1,
            int chapter when chapter == trip.chapter => 0,
            _ => 2,
        };
    }

    private static bool CanSend(ExploreData.Param trip) =>
        Player.scenarioManager.CurOpenStage >= ExpeditionRules.OpeningStage(trip.chapter)
        && Player.ticket >= trip.ticket
        && Expeditions.exploreCount < Tov_ExploreManager.maxCount
        && Expeditions.GetInfo(trip.chapter) is not { HasSetOut: true };

    /// <summary>The expedition for which a hero stands ready, or null.</summary>
    private static Tov_ExploreInfo? PlaceOf(Tov_InvenHeroData hero) =>
        Expeditions.exploreInfos.Find(expedition => expedition.slot.Contains(hero.invenKey));

    private void Arrange(int chapter, Tov_InvenHeroData[] party)
    {
        Ways.Arrange(Ways.Open<Tov_Popup_ExplorationHeroSet>($"chapter{chapter}/choose").editor, party);
        Hands.Confirm<Tov_Popup_ExplorationHeroSet>();
    }
}
