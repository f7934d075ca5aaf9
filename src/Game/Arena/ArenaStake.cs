namespace Hollin.TovRPG;

/// <summary>
/// Works out by how much a fight in the arena changes the score. The points for its stars come on top. Client and server both use it.
/// </summary>
public static class ArenaStake
{
    /// <summary>The difference between the two scores for which a fight brings or costs one point more or less.</summary>
    private const int ScoreStep = 20;

    /// <summary>
    /// What the fight adds to the player's score, which is negative after a defeat. A win against a higher score brings more, and a defeat by one
    /// costs less. A win brings at least half and at most one and a half times what the table says. A defeat costs one third to five thirds of it.
    /// </summary>
    /// <param name="row">The table's row for the number of searches that the player has paid for.</param>
    /// <param name="own">The player's score.</param>
    /// <param name="other">The opponent's score.</param>
    /// <param name="won">Whether the player has won.</param>
    public static int Of(PvpInfoData.Param row, int own, int other, bool won)
    {
        int correction = (other - own) / ScoreStep;
        int win = row.winPoint;
        int loss = row.losePoint;
        return won
            ? Math.Clamp(win + correction, win / 2, win * 3 / 2)
            : -Math.Clamp(loss - correction, loss / 3, loss * 5 / 3);
    }
}
