namespace Hollin.TovRPG;

/// <summary>What a battle's report tells the missions.</summary>
public static class BattleMissions
{
    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    /// <summary>
    /// The part of a battle's report about something that the player has done: a line for each mission that counts it. Missions of the day and the week are
    /// left out once they are done.
    /// </summary>
    /// <param name="done">What the player has done.</param>
    /// <param name="count">How often the player has done it or, for a tower's floor, the number of the floor.</param>
    /// <param name="lap">1 for a tower's floor, otherwise 0. The server doesn't read it.</param>
    public static IEnumerable<Mission> Counting(MissionEvent done, int count = 1, int lap = 0) =>
        from type in (MissionType[])[MissionType.Daily, MissionType.Week, MissionType.Continue]
        from row in Tov_Data.Instance.GetMissions(type.Sheet())
        where row.counted == done && (type == MissionType.Continue || IsOpen(type, row.id))
        select new Mission { type = (int)type, idx = row.id, cnt = count, lap = lap };

    /// <summary>Tells the guide mission how many skills were cast by hand, and resets their counter.</summary>
    public static void ReportSkills()
    {
        if (Missions.heroSkill > 0)
        {
            Missions.CountForGuide(MissionEvent.SkillCast, Missions.heroSkill);
        }

        Missions.heroSkill = 0;
    }

    /// <summary>The part of a battle's report about who was defeated. It also does what <see cref="ReportSkills"/> does, and resets all counters.</summary>
    public static Mission[] TakeCounters()
    {
        ReportSkills();
        Mission[] defeated = [.. Counting(MissionEvent.HeroBeaten, Missions.killHero), .. Counting(MissionEvent.BossBeaten, Missions.killBoss)];
        Missions.killHero = Missions.killBoss = 0;
        return Array.FindAll(defeated, static mission => mission.cnt > 0);
    }

    /// <summary>Whether a mission isn't done yet. The ids count from 1, and the places in its list from 0.</summary>
    private static bool IsOpen(MissionType type, int id) =>
        Missions.GetMissionData(type.Sheet(), index: id - 1) is { } mission && mission.curCount < mission.maxCount;
}
