using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The odds of the draws, on two pages. They are read from the table by which the server draws.</summary>
public sealed class Tov_Popup_GotchaGuide : Tov_Popup
{
    public TabGroup select;

    /// <summary>The lists, one for each sheet of <see cref="DrawChance"/>.</summary>
    public CellList[] odds = [];

    public int selectContents => select.Selected;

    public override void SetPopup()
    {
        foreach ((int kind, CellList list) in odds.Index())
        {
            IEnumerable<DrawChance.Param> outcomes = Tov_Data.Instance.GetDrawChances(kind);
            list.Show(outcomes.OrderByDescending(static row => row.worth).ThenByDescending(static row => row.chance), static (OddsLine line, DrawChance.Param row) => line.Show(row));
        }

        OnSelectContents(0);
    }

    public void OnSelectContents(int index) => select.Select(index);

    public void OnClose() => Close();
}

/// <summary>One outcome of a draw with its chance.</summary>
public sealed class OddsLine : Component
{
    public Picture icon;
    public Text outcome, chance;

    /// <summary>The chance in a draw with better chances. Lucky letters have none.</summary>
    public Text? doubled;

    public void Show(DrawChance.Param row)
    {
        bool isItem = row.itemId > 0;
        icon.Sprite = isItem ? ItemIcon.Sprite((Tov_Property)row.itemId) : HeroBadges.Rank(row.worth);
        outcome.Value = isItem ? $"{ItemIcon.Name(row.itemId)} {Format.Count(row.count)}" : CombineTexts.Rank(row.worth);
        chance.Value = Percent(row.chance);
        doubled?.Value = Percent(row.doubled);
    }

    private static string Percent(float part) => part.ToString("0.##%", CultureInfo.InvariantCulture);
}
