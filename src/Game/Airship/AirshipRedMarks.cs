namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the airship.</summary>
public static class AirshipRedMarks
{
    private const int PointItem = 24, Skills = 4, TopLevel = 100;

    /// <summary>The number of the airship's skills whose next level the player has the points for.</summary>
    public static int AffordableSkills
    {
        get
        {
            Tov_UserInfo player = Tov_UserInfo.Instance;
            int points = player.itemInven.GetItem(PointItem)?.count ?? 0;
            return Enumerable.Range(0, Skills).Count(skill =>
                player.skillPoint[skill] < TopLevel
                && Tov_Data.Instance.GetFlyShipSkillData(skill, player.skillPoint[skill] + 1) is { } next
                && points >= next.point);
        }
    }
}
