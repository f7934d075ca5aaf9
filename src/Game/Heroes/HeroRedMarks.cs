namespace Hollin.TovRPG;

/// <summary>What lights the red marks of the heroes.</summary>
public static class HeroRedMarks
{
    /// <summary>The number of heroes that the player hasn't looked at yet.</summary>
    public static int NewHeroes => Tov_UserInfo.Instance.heroInven.GetItems().Count(static hero => hero.isNew);

    /// <summary>The number of rewards that wait in the collection, as the client last heard.</summary>
    public static int WaitingRewards => Tov_UserInfo.Instance.heroCollection.WaitingRewards;
}
