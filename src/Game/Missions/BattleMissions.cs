namespace Hollin.TovRPG;

/// <summary>What a battle's report tells the missions.</summary>
public static class BattleMissions
{
    // The missions by their ids: one of the guide, and two that never end.
    private const int SkillsCast = 2, HeroesDefeated = 1, BossesDefeated = 2;

    public static Mission Progress(MissionType type, int id, int count = 1) => new() { type = (int)type, idx = id, cnt = count };

    /// <summary>Reports the skills that were cast, and resets their counter.</summary>
    public static void ReportSkills()
    {
        Tov_MissionManager manager = Tov_UserInfo.Instance.missionManager;
        if (manager.heroSkill > 0)
        {
            manager.GuideMissionClear(SkillsCast, manager.heroSkill);
        }

        manager.heroSkill = 0;
    }

    /// <summary>Reports the skills that were cast, lists who was defeated, and resets these counters.</summary>
    public static Mission[] TakeCounters()
    {
        ReportSkills();
        Tov_MissionManager manager = Tov_UserInfo.Instance.missionManager;
        Mission[] defeated = [Progress(MissionType.Continue, HeroesDefeated, manager.killHero), Progress(MissionType.Continue, BossesDefeated, manager.killBoss)];
        manager.killHero = manager.killBoss = 0;
        return Array.FindAll(defeated, static mission => mission.cnt > 0);
    }
}
