namespace Hollin.TovRPG;

/// <summary>How the arena's screens write ranks and scores.</summary>
public static class ArenaText
{
    public static string Rank(int rank) => Tov_Language.STR("value_rank", Format.Number(rank));

    public static string Score(int score) => Tov_Language.STR("value_score", Format.Number(score));
}
