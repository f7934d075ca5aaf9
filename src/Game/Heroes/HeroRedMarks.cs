namespace Hollin.TovRPG;

/// <summary>What lights the red marks of the heroes.</summary>
public static class HeroRedMarks
{
    /// <summary>The number of heroes that the player hasn't looked at yet.</summary>
    public static int NewHeroes => Tov_UserInfo.Instance.heroInven.GetItems().Count(static hero => hero.isNew);
}
