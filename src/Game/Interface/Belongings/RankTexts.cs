namespace Hollin.TovRPG;

/// <summary>The words for ranks, which count from 0.</summary>
public static class RankTexts
{
    private static readonly string[] Letters = ["D", "C", "B", "A", "S", "S+"];

    public static string Letter(int rank) => Letters[rank];

    /// <summary>A rank in a sentence, such as "C-rank".</summary>
    public static string Name(int rank) => Tov_Language.STR($"value_worth_{rank}");

    /// <summary>The sentence about what has come out, such as "C-rank Cinder received!".</summary>
    public static string Received(int rank, string name) => Tov_Language.STR("value_popup_getItem", $"<color={Ink.Name}>{Name(rank)} {name}</color>");
}
