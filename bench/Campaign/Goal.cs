using Hollin.TovRPG;

namespace Bench.Campaign;

/// <summary>What a stage should be like for a squad that has what players have by then.</summary>
/// <param name="Won">Part of the fights.</param>
/// <param name="Seconds">Of game time.</param>
internal readonly record struct Goal(float Won, float Seconds)
{
    /// <summary>The last stage of the first two chapters, in which nobody should lose.</summary>
    private const int Opening = 2 * Tov_Data.StagesInChapter;

    // Seconds of a fight: in the first stage, more with each stage after it, at most, and more for the boss at a chapter's end.
    private const float FirstFight = 30, MoreEachStage = 2.5f, LongestFight = 75, MoreForBoss = 10;

    // How far a few fights may be off by chance: in the part that is won, and in seconds as a part of the goal's.
    private const float LeewayOfWins = 0.15f, LeewayOfTime = 0.3f;

    public static bool IsChaptersEnd(int stage) => stage % Tov_Data.StagesInChapter == 0;

    /// <summary>
    /// Ordinary stages are hardly ever lost. About one fight in eight is lost against the captain in a chapter's middle, and one in four against the
    /// boss at its end.
    /// </summary>
    public static Goal At(int stage)
    {
        int place = ((stage - 1) % Tov_Data.StagesInChapter) + 1;
        float won = place switch
        {
            _ when stage <= Opening => 1,
            Tov_Data.StagesInChapter => 0.75f,
            Tov_Data.StagesInChapter / 2 => 0.88f,
            _ => 0.95f,
        };
        float seconds = Math.Min(FirstFight + (MoreEachStage * (stage - 1)), LongestFight);
        return new Goal(won, IsChaptersEnd(stage) ? seconds + MoreForBoss : seconds);
    }

    /// <summary>Whether it is missed by more than the chance in a few fights explains.</summary>
    public bool IsMissed(float won, float seconds) =>
        Math.Abs(won - Won) > LeewayOfWins || Math.Abs(seconds - Seconds) > Seconds * LeewayOfTime;
}
