using Hollin.TovRPG;

namespace Bench.Campaign;

/// <summary>What a stage should be like for a squad that has what players have by then.</summary>
/// <param name="Won">Part of the fights.</param>
/// <param name="Seconds">Of game time.</param>
internal readonly record struct Goal(float Won, float Seconds)
{
    /// <summary>Up to here nobody should lose.</summary>
    private const int Opening = 16;

    public static bool IsChaptersEnd(int stage) => stage % Tov_Data.StagesInChapter == 0;

    /// <summary>Ordinary stages fall at once, a captain holds for a try, a chapter's boss for an evening.</summary>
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
        float seconds = Math.Min(30 + (2.5f * (stage - 1)), 75);
        return new Goal(won, IsChaptersEnd(stage) ? seconds + 10 : seconds);
    }

    /// <summary>Whether it is missed by more than the chance in a few fights explains.</summary>
    public bool IsMissed(float won, float seconds) => Math.Abs(won - Won) > 0.15f || seconds < Seconds * 0.7f || seconds > Seconds * 1.3f;
}
