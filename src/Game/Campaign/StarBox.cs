namespace Hollin.TovRPG;

/// <summary>The rule of the box on the campaign's map, which opens for every few stars. Client and server share it.</summary>
public static class StarBox
{
    /// <summary>The number of stars from one box to the next.</summary>
    public const int Stars = 6;

    /// <summary>The gems in a box.</summary>
    public const int Gems = 20;

    /// <summary>The number of stars that all stages have together. No box needs more.</summary>
    public static int MostStars => Tov_UserInfo.Instance.scenarioManager.scenarioInfos.maxStageNum * Tov_Data.StarsInStage;
}
