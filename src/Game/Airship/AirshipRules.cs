namespace Hollin.TovRPG;

/// <summary>What the airship's page and the server agree on. Elements count from 0 and their levels from 1.</summary>
public static class AirshipRules
{
    public const int TopLevel = 100;

    public const Tov_Property Points = Tov_Property.Rice;

    /// <summary>The <c>option</c> of a level that raises attack; the others raise health.</summary>
    public const int AttackOption = 1;

    /// <summary>The levels that were bought to bring an element to this one.</summary>
    public static IEnumerable<FlyShipSkillData.Param> Bought(Tov_Data data, int element, int level) =>
        Enumerable.Range(2, Math.Max(0, level - 1)).Select(step => data.GetFlyShipSkillData(element, step)!);

    /// <summary>The levels that an element can gain now, one after the other, with the points that the player has.</summary>
    public static List<FlyShipSkillData.Param> Affordable(int element)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        IEnumerable<FlyShipSkillData.Param> missing = Bought(Tov_Data.Instance, element, TopLevel).Skip(player.skillPoint[element] - 1);
        int pointsLeft = player.Amount(Points);
        return [.. missing.TakeWhile(step => (pointsLeft -= step.point) >= 0)];
    }

    /// <summary>What a reset gives back.</summary>
    public static int PointsSpent(Tov_Data data, int[] levels) => levels.SelectMany((level, element) => Bought(data, element, level)).Sum(static step => step.point);
}
