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
        resultGrade.Value = mayRise ? $"{RankTexts.Letter(rank)}~{RankTexts.Name(rank + 1)}" : RankTexts.Name(rank);
        same.Sprite = HeroBadges.Rank(rank);
        better.Node.SetActive(mayRise);
        better.Sprite = mayRise ? HeroBadges.Rank(rank + 1) : null;
    }

    protected override void PressOk() => actionOk?.Invoke();
}
