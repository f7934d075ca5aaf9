/*
 * Turns what happens to heroes into mission progress and keeps no state of its own. An event with
 * a daily or weekly mission counts there first, and then Report counts it for a Continue mission
 * and for the guide.
 */
namespace Hollin.TovRPG;

/// <summary>Tells the missions what the player has done with heroes.</summary>
public static class HeroMissions
{
    /// <summary>
    /// These tell MissionClear which mission advances. They aren't amounts, which go in separately
    /// as the count.
    /// </summary>
    private const int DailyLevels = 2, WeeklyPromotions = 3, WeeklyCombinations = 4;
    private const int Retirements = 7, Levels = 9, Promotions = 10, Overpowers = 11, Combinations = 20, TopRankHeroes = 22;

    /// <summary>S+, counted from 0.</summary>
    private const int TopRank = 5;

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    public static void LevelsGained(Tov_InvenHeroData hero, int count)
    {
        Missions.MissionClear(MissionType.Daily, DailyLevels, count, 0);
        Report(Levels, MissionEvent.HeroLevelGained, count);
        // The hero must already have its new level here. Levels count from 0 but targets from 1,
        // so a target of 10 is met at level 9. Without a matching row nothing happens.
        if (Tov_Data.Instance.GetMissionDataId(Tov_MissionData.Guide, Missions.guideMissionData.id) is { goal: GuideGoal.HeroLevel } guide && guide.target <= hero.level + 1)
        {
            Missions.GuideMissionClear(guide.id, count);
        }
    }

    public static void Promoted()
    {
        Missions.MissionClear(MissionType.Week, WeeklyPromotions, 1, 0);
        Report(Promotions, MissionEvent.HeroPromoted, 1);
    }

    public static void Overpowered() => Report(Overpowers, MissionEvent.HeroOverpowered, 1);

    public static void Retired(int count) => Report(Retirements, MissionEvent.HeroRetired, count);

    /// <param name="rank">Of the new hero, from 0.</param>
    public static void Combined(int rank)
    {
        Missions.MissionClear(MissionType.Week, WeeklyCombinations, 1, 0);
        Report(Combinations, MissionEvent.HeroCombined, 1);
        // Comes on top of the count above, so rank 5 advances both Continue missions and rank 4
        // only one.
        if (rank >= TopRank)
        {
            Missions.MissionClear(MissionType.Continue, TopRankHeroes, 1, 0);
        }
    }

    private static void Report(int achievement, MissionEvent done, int count)
    {
        Missions.MissionClear(MissionType.Continue, achievement, count, 0);
        Missions.GuideMissionClear(done, count);
    }
}
