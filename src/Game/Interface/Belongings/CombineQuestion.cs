using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks before five heroes or pieces are combined, and stays open until the server has answered. Its template is <c>popup/combine-question</c>.</summary>
public abstract class CombineQuestion : Tov_Popup
{
    public Text resultGrade;

    /// <summary>The signs of the present rank and of the next better one.</summary>
    public Picture same, better;

    /// <summary>Tells which ranks may come out.</summary>
    /// <param name="rank">The rank of the five, counted from 0.</param>
    /// <param name="mayRise">Whether a better rank can come out.</param>
    protected void ShowOutcome(int rank, bool mayRise = true)
    {
        // Such as "C~B-rank", or "C-rank" alone.
        resultGrade.Value = mayRise ? $"{CombineTexts.Letter(rank)}~{CombineTexts.Rank(rank + 1)}" : CombineTexts.Rank(rank);
        same.Sprite = HeroBadges.Rank(rank);
        better.Node.SetActive(mayRise);
        better.Sprite = mayRise ? HeroBadges.Rank(rank + 1) : null;
    }

    protected override void PressOk() => actionOk?.Invoke();
}

/// <summary>The words for ranks, which count from 0.</summary>
public static class CombineTexts
{
    private static readonly string[] Letters = ["D", "C", "B", "A", "S", "S+"];

    public static string Letter(int rank) => Letters[rank];

    /// <summary>A rank in a sentence, such as "C-rank".</summary>
    public static string Rank(int rank) => Tov_Language.STR($"value_worth_{rank}");

    /// <summary>The sentence about what has come out, such as "C-rank Cinder received!".</summary>
    public static string Received(int rank, string name) => Tov_Language.STR("value_popup_getItem", $"<color={Ink.Name}>{Rank(rank)} {name}</color>");
}
