using Hollin.TovRPG;

namespace Bench.Campaign;

/// <summary>How hard and how long a stage should be for the squads of players who come there.</summary>
/// <param name="Won">The part of the fights that they should win.</param>
/// <param name="Seconds">The game seconds that a fight should take.</param>
internal readonly record struct Goal(float Won, float Seconds)
{
    /// <summary>The last stage of the first two chapters, in which nobody should lose.</summary>
    private const int Opening = 2 * Tov_Data.StagesInChapter;

    /// <summary>The seconds of a fight in the first stage, and those by which fights grow longer with each stage.</summary>
    private const float FirstFight = 30, MoreEachStage = 2.5f;

    /// <summary>The most seconds to which fights grow, and those that a chapter's boss adds.</summary>
    private const float LongestFight = 75, MoreForBoss = 10;

    /// <summary>
    /// How far the part of the fights that is won may be off the goal. With the usual ten fights, chance alone makes some stages of a whole campaign miss it:
    /// one in eight of the chapters' last ones. So a stage that misses it is fought again with more seeds before anybody changes it.
    /// </summary>
    private const float LeewayOfWins = 0.15f;

    /// <summary>How far the length of the fights may be off the goal, as a part of it.</summary>
    private const float LeewayOfTime = 0.3f;

    public static bool IsChaptersEnd(int stage) => stage % Tov_Data.StagesInChapter == 0;

    /// <summary>
    /// The goal of a stage. Ordinary stages are hardly ever lost. About one fight in eight is lost against the captain in a chapter's middle, and one
    /// in four against the boss at its end.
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

    /// <summary>Whether the goal is missed by more than is allowed. Where nobody should lose, a single defeat misses it.</summary>
    public bool IsMissed(float won, float seconds)
    {
        float leeway = Won == 1 ? 0 : LeewayOfWins;
        return Math.Abs(won - Won) > leeway || Math.Abs(seconds - Seconds) > Seconds * LeewayOfTime;
    }
}
