namespace Hollin.TovRPG.Server;

/// <summary>
/// The residents' scores in the arena. Each follows from how far the resident is compared with the others, so there are players in all tiers whoever lives in
/// the town. Like a player's, a score halves with a new season and comes back in its course, and there are days on which it falls.
/// </summary>
internal static class ArenaLadder
{
    /// <summary>The least and the greatest score of most residents at the end of a season, and what the very best have beyond that.</summary>
    private const int Lowest = 20, Highest = 1800, Champions = 500;

    /// <summary>Above 1, more residents are in the lower tiers than in the higher ones. The lead of the best shrinks quickly with each place.</summary>
    private const float Steepness = 1.2f, SteepnessAtTop = 30;

    /// <summary>
    /// After so many days hardly anybody gets stronger. From then on skill decides, so the first places don't belong to those who are about to move away.
    /// </summary>
    private const float DaysToGrow = 45;

    /// <summary>The part of the score by which luck raises or lowers it at the most, and the days from one turn of the luck to the next.</summary>
    private const float MostLuck = 0.06f;
    private const int DaysOfLuck = 2;

    /// <summary>The part of a season's final score that players usually have on a day: half of it on the first one, and all on the last.</summary>
    private static float Regained(DateTime day)
    {
        // The way back is quicker at first, since a win against a higher score brings more.
        float left = 1 - ArenaSeasons.PartOver(day);
        return 1 - (left * left / 2);
    }

    /// <summary>The best score that somebody has usually reached after playing for a number of days.</summary>
    public static int BestScore(float days)
    {
        // The best of several seasons is a little more than most residents have at the end of a single one.
        const int Top = 1900;
        const float Bend = 0.85f;
        return (int)float.Lerp(Lowest, Top, MathF.Pow(Math.Clamp(days / Town.Oldest, 0, 1), Bend));
    }

    /// <summary>The scores of all residents on a day.</summary>
    public static IEnumerable<RankedPlayer> Scores(IReadOnlyCollection<Resident> residents, DateTime day)
    {
        float regained = Regained(day);
        return residents.OrderBy(resident => Strength(resident, day)).ThenBy(static resident => resident.key).Select((resident, place) =>
        {
            float height = (place + 1f) / residents.Count;
            float final = float.Lerp(Lowest, Highest, MathF.Pow(height, Steepness)) + (Champions * MathF.Pow(height, SteepnessAtTop));
            int score = (int)(final * regained * (1 + (MostLuck * Luck(resident, day))));
            return new RankedPlayer(resident.key, resident.name, Math.Max(0, score + resident.DuelPoints(day)));
        });
    }

    private static float Strength(Resident resident, DateTime day) =>
        Math.Min(resident.DaysPlayed(day), DaysToGrow) * resident.Variation(ResidentChance.ArenaSkill);

    /// <summary>How lucky a resident is these days, from -1 to 1. It changes a little every day.</summary>
    private static float Luck(Resident resident, DateTime day)
    {
        // Not everybody's luck turns on the same day.
        (int turn, int since) = Math.DivRem(Cycles.Number(days: 1, day) + (resident.key % DaysOfLuck), DaysOfLuck);
        return float.Lerp(At(turn), At(turn + 1), since / (float)DaysOfLuck);

        float At(int number) => (2 * resident.Dice(ResidentChance.ArenaLuck, number).NextSingle()) - 1;
    }
}
