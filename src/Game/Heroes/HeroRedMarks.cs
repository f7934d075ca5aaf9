namespace Hollin.TovRPG;

/// <summary>What lights the red marks of the heroes.</summary>
public static class HeroRedMarks
{
    /// <summary>The number of heroes that the player hasn't looked at yet.</summary>
    public static int NewHeroes => Heroes.Count(static hero => hero.isNew);

    /// <summary>The number of rewards that wait in the collection, also for heroes whom the server hasn't listed there yet.</summary>
    public static int WaitingRewards => Tov_UserInfo.Instance.heroCollection.WaitingRewardsWith(Heroes.Select(static hero => hero.heroId));

    private static Tov_InvenHeroData[] Heroes => Tov_UserInfo.Instance.heroInven.GetItems();
}
