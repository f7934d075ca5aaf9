using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Asks before five heroes or pieces are combined, and stays open until the server has done it. The templates of both popups use
/// <c>popup/combine-question</c>.
/// </summary>
public abstract class CombineQuestion : Tov_Popup
{
    public Text resultGrade;

    /// <summary>The signs of the lowest rank that may come out, and of a better one if that may come too.</summary>
    public Picture same, better;

    /// <summary>The chance of the better rank.</summary>
    public Text chance;

    /// <summary>Whether the gauge is full, so that a better rank comes out for sure.</summary>
    [State]
    public bool isRiseSure;

    /// <summary>Tells which ranks may come out, and how likely the better one is.</summary>
    /// <param name="kind">One of the sheets of <see cref="CombineChance"/>.</param>
    /// <param name="rank">The rank of the five, counted from 0.</param>
    protected void ShowOutcome(int kind, int rank)
    {
        CombineChance.Param outcome = Tov_Data.Instance.GetCombineChances(kind)[rank];
        int lowest = isRiseSure ? outcome.better : rank;
        bool areTwo = lowest < outcome.better;

        // Such as "C~B-rank", or "C-rank" alone.
        resultGrade.Value = areTwo ? $"{RankTexts.Letter(lowest)}~{RankTexts.Name(outcome.better)}" : RankTexts.Name(lowest);
        same.Sprite = HeroBadges.Rank(lowest);
        better.Node.SetActive(areTwo);
        better.Sprite = areTwo ? HeroBadges.Rank(outcome.better) : null;
        chance.Node.SetActive(areTwo);
        chance.Value = $"{RankTexts.Name(outcome.better)} {Format.Percent(outcome.chance)}";
    }

    protected override void PressOk() => actionOk?.Invoke();
}
