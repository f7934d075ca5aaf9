namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the airship.</summary>
public static class AirshipRedMarks
{
    /// <summary>The number of the airship's skills whose next level the player has the points for.</summary>
    public static int AffordableSkills => Enumerable.Range(0, Tov_UserInfo.Instance.skillPoint.Length).Count(CanRaise);

    public static bool CanRaise(int element)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        int level = player.skillPoint[element];
        return level < AirshipRules.TopLevel && player.Amount(AirshipRules.Points) >= Tov_Data.Instance.GetFlyShipSkillData(element, level + 1)?.point;
    }
}
