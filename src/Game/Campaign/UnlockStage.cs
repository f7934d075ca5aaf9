namespace Hollin.TovRPG;

/// <summary>How many stages of the campaign open the other modes of play.</summary>
public static class UnlockStage
{
    public const int Exploration = 8;
    public const int WeekDungeon = 15;
    public const int Guild = 20;
    public const int Arena = 27;
    public const int Tower = 34;
}
