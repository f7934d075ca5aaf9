using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A tier in a list of all tiers.</summary>
public sealed class Tov_PvpTierInfo : Component
{
    /// <summary>The frame around the selected tier.</summary>
    public Node? select;

    /// <summary>The tier's place in words, such as "Tier 1 from the top" for the best one.</summary>
    public Text? gateNum;
    public Text? tierName;

    /// <summary>The tier's badge.</summary>
    public Picture mark;

    /// <summary>The score that leads into the tier. Whoever is in it may have a little less.</summary>
    public Text? fromScore;

    /// <summary>The gems that a season in this tier pays.</summary>
    public Text? seasonGems;

    [State]
    public Action<int>? actionSelect;

    [State]
    public int tierId;

    [State]
    public bool bSelect;

    public void SetInfo(PvpTierInfo.Param row)
    {
        tierId = row.id;
        gateNum?.Value = ArenaTier.Gate(tierId);
        tierName?.Value = ArenaTier.Name(tierId);

        // The row of each tier has the score that leads into the next one.
        int entryScore = tierId > 1 ? ArenaTier.Row(tierId - 1).upPoint : 0;
        fromScore?.Value = Format.Number(entryScore);
        seasonGems?.Value = Format.Number(row.seasonGems);
        mark.Sprite = ArenaTier.Sprite(tierId);
        UnSelect();
    }

    public void Select() => SetSelected(true);

    public void UnSelect() => SetSelected(false);

    /// <summary>Selects the tier after a press, and tells the list's owner.</summary>
    public void SelectTier()
    {
        if (!bSelect)
        {
            Select();
            actionSelect?.Invoke(tierId);
        }
    }

    private void SetSelected(bool isSelected)
    {
        bSelect = isSelected;
        select?.SetActive(isSelected);
    }
}
