namespace Hollin.TovRPG;

/// <summary>The rules of the airship, most of which client and server share. Elements count from 0 and their levels from 1.</summary>
public static class AirshipRules
{
    public const int TopLevel = 100;

    /// <summary>The airship points, which pay for the levels. Among the player's belongings their name is rice.</summary>
    public const Tov_Property Points = Tov_Property.Rice;

    /// <summary>The steps from level 1, which is free, to the given one. The table has a row for each.</summary>
    public static IEnumerable<FlyShipSkillData.Param> StepsTo(Tov_Data data, int element, int level) =>
        Enumerable.Range(2, Math.Max(0, level - 1)).Select(reached => data.GetFlyShipSkillData(element, reached)!);

    /// <summary>The levels that an element can gain now, one after the other, with the points of the client's player. The server doesn't use it.</summary>
    public static List<FlyShipSkillData.Param> Affordable(int element)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        int pointsLeft = player.Amount(Points);

        // In spite of its name, skillPoint holds the elements' levels. Level 1 has taken no step.
        int stepsTaken = player.skillPoint[element] - 1;
        List<FlyShipSkillData.Param> affordable = [];
        foreach (FlyShipSkillData.Param step in StepsTo(Tov_Data.Instance, element, TopLevel).Skip(stepsTaken))
        {
            pointsLeft -= step.point;
            if (pointsLeft < 0)
            {
                break;
            }

            affordable.Add(step);
        }

        return affordable;
    }

    /// <summary>The points that the elements' levels have cost. A reset gives them back.</summary>
    /// <param name="data">The tables.</param>
    /// <param name="levels">The level of each element.</param>
    public static int PointsSpent(Tov_Data data, int[] levels) =>
        levels.SelectMany((level, element) => StepsTo(data, element, level)).Sum(static step => step.point);
}
