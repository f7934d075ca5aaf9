using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks before five heroes or pieces are combined, and stays open until the server has answered. Its template is <c>popup/combine-question</c>.</summary>
public abstract class CombineQuestion : Tov_Popup
{
    public Text resultGrade;

    /// <summary>The signs of the present rank and of the next better one.</summary>
    public Picture same, better;

    /// <summary>Whether the gauge is full, so that a better rank comes out for sure.</summary>
    [State]
    public bool isRiseSure;

    /// <summary>Tells which ranks may come out.</summary>
    /// <param name="rank">The rank of the five, counted from 0.</param>
    /// <param name="mayRise">Whether a better rank can come out.</param>
    protected void ShowOutcome(int rank, bool mayRise = true)
    {
        int lowest = isRiseSure ? rank + 1 : rank;
        int highest = mayRise ? rank + 1 : rank;
        bool areTwo = lowest < highest;

        // Such as "C~B-rank", or "C-rank" alone.
        resultGrade.Value = areTwo ? $"{RankTexts.Letter(lowest)}~{RankTexts.Name(highest)}" : RankTexts.Name(lowest);
        same.Sprite = HeroBadges.Rank(lowest);
        better.Node.SetActive(areTwo);
        better.Sprite = areTwo ? HeroBadges.Rank(highest) : null;
    }

    protected override void PressOk() => actionOk?.Invoke();
}
