using Stagecraft;

namespace Hollin.TovRPG;

// The cells in the lists of Tov_Popup_GotchaGuide.

/// <summary>One outcome of a draw, or of combining heroes or equipment, and its chance.</summary>
public sealed class OddsLine : Component
{
    public Picture icon;
    public Text outcome, chance;

    /// <summary>The chance in every fifth draw of eleven, which favours the best ranks. Lucky letters have no such draw.</summary>
    public Text? doubled;

    public void Show(DrawChance.Param row)
    {
        bool isItem = row.itemId > 0;
        icon.Sprite = isItem ? ItemIcon.Sprite((Tov_Property)row.itemId) : HeroBadges.Rank(row.worth);
        outcome.Value = isItem ? $"{ItemIcon.Name(row.itemId)} {Format.Count(row.count)}" : RankTexts.Name(row.worth);
        chance.Value = Format.Percent(row.chance);
        doubled?.Value = Format.Percent(row.doubled);
    }

    /// <summary>Shows the chance that five of a rank bring a better one.</summary>
    public void Show(CombineChance.Param row)
    {
        icon.Sprite = HeroBadges.Rank(row.worth);
        outcome.Value = $"{RankTexts.Name(row.worth)} → {RankTexts.Name(row.better)}";
        chance.Value = Format.Percent(row.chance);
    }
}

/// <summary>A box with the ranks that can come out of it.</summary>
public sealed class BoxOdds : Component
{
    public Picture icon;
    public Text boxName;
    public CellList ranks;

    public void Show(BoxContent.Param box)
    {
        icon.Sprite = ItemIcon.Sprite((Tov_Property)box.itemId);
        boxName.Value = ItemIcon.Name(box.itemId);

        // The table has a chance for each rank, from the lowest on. Those that can't come out have 0.
        IEnumerable<(int Rank, float Chance)> all = box.chance.Index();
        IEnumerable<(int Rank, float Chance)> possible = all.Where(static outcome => outcome.Chance > 0);
        ranks.Show(possible, static (RankOdds cell, (int Rank, float Chance) outcome) => cell.Show(outcome.Rank, outcome.Chance));
    }
}

/// <summary>A rank's sign with its chance.</summary>
public sealed class RankOdds : Component
{
    public Picture rank;
    public Text chance;

    /// <param name="worth">The rank, counted from 0.</param>
    /// <param name="part">Its chance, from 0 to 1.</param>
    public void Show(int worth, float part)
    {
        rank.Sprite = HeroBadges.Rank(worth);
        chance.Value = Format.Percent(part);
    }
}
