namespace Hollin.TovRPG;

/// <summary>A box on the campaign's map, which opens for every few stars.</summary>
public static class StarBox
{
    public const int Stars = 6;
    public const int Gems = 20;

    /// <summary>No box needs more stars than all stages have together.</summary>
    public static int MostStars => Tov_UserInfo.Instance.scenarioManager.scenarioInfos.maxStageNum * Tov_Data.StarsInStage;
}
