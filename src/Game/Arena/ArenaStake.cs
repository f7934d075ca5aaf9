namespace Hollin.TovRPG;

/// <summary>What a fight in the arena does to the score, apart from its stars. Server and client reckon by it.</summary>
public static class ArenaStake
{
    /// <summary>So much of a difference in score moves the stake by a point.</summary>
    private const int ScorePerPoint = 20;

    /// <summary>A win against a higher score brings more, and a defeat by one costs less.</summary>
    public static int Of(PvpInfoData.Param row, int own, int other, bool won)
    {
        int ahead = (other - own) / ScorePerPoint;
        (int win, int loss) = (row.winPoint, row.losePoint);
        return won ? Math.Clamp(win + ahead, win / 2, win * 3 / 2) : -Math.Clamp(loss - ahead, loss / 3, loss * 5 / 3);
    }
}
