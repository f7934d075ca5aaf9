using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page on which the player picks five heroes or five pieces of one rank, to combine them into a new one.</summary>
/// <typeparam name="TEntry">What is combined.</typeparam>
/// <typeparam name="TCell">Shows one of them, in the list and in a slot.</typeparam>
public abstract class CombineTab<TEntry, TCell> : Tov_PageUI
    where TEntry : Tov_InvenData
    where TCell : Component
{
    /// <summary>The highest rank that can be given away for a new one. What comes out may be a rank higher. This rank has no gauge.</summary>
    protected const int TopMaterialRank = RankLook.S;

    public CellList inventory;
    public CombineBench bench;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    /// <summary>The picks in their order.</summary>
    [State]
    public List<TEntry> compSelect = [];

    /// <summary>The rank of the picks, counted from 0. When they are gone, it is still theirs, so that their gauge can be shown anew.</summary>
    [State]
    public int selectWorth;

    /// <summary>Everything that can be combined now, whether or not it is listed.</summary>
    private TEntry[] candidates = [];

    private TCell[]? slots;

    public int selectCount => compSelect.Count;

    /// <summary>What five of each rank may bring, in the order of the ranks.</summary>
    protected abstract List<CombineChance.Param> Outcomes { get; }

    /// <summary>The toast that asks for more picks, after a press on the button or on an empty slot.</summary>
    protected abstract string TooFew { get; }

    /// <summary>What the list shows: after the first pick only its rank.</summary>
    private IEnumerable<TEntry> Listed => candidates.Where(entry => selectCount == 0 || RankOf(entry) == selectWorth);

    /// <summary>Whether the gauge of the picks' rank is full, so that a better rank comes out for sure.</summary>
    protected bool IsRiseSure => selectWorth < TopMaterialRank && Gauge(selectWorth) is var (now, full) && now >= full;

    private bool IsFull => selectCount == bench.places.Length;

    public override void Open()
    {
        base.Open();
        inventory.ViewChanged = ShowPicks;
        SetInven();

        // The top rank has no gauge, so the hint shows until the first pick.
        SetMileage(TopMaterialRank);
    }

    public override void Close()
    {
        Reset();
        base.Close();
    }

    /// <summary>Takes all picks back and lists what can be combined now. The gauge stays.</summary>
    public void SetInven()
    {
        Reset();
        candidates = [.. SpareEntries().Where(entry => RankOf(entry) <= TopMaterialRank)];
        ShowPicks();
        inventory.ScrollTo(0);
    }

    /// <summary>Forgets the picks and the list. What shows stays until the page is filled again.</summary>
    public void Reset()
    {
        compSelect.Clear();
        candidates = [];
    }

    /// <summary>Picks an entry, or takes it back. Once all slots are filled it picks no more.</summary>
    public void SelectItem(TEntry? entry)
    {
        if (entry == null)
        {
            return;
        }

        if (IsFull && !compSelect.Contains(entry))
        {
            Popups.Refuse(Tov_Language.STR("value_menu_combine_full"));
            return;
        }

        if (!compSelect.Remove(entry))
        {
            compSelect.Add(entry);
            selectWorth = RankOf(entry);
            SetMileage(selectWorth);
            Picked(entry);
        }

        Tov_SoundManager.Play(SoundId.Slot);
        ShowPicks();
        if (selectCount == 1 && compSelect.Contains(entry))
        {
            // The other ranks have just left the list, so the pick has another place in it.
            inventory.ScrollTo(Array.IndexOf([.. Listed], entry));
        }
    }

    /// <summary>Acts on a press on a slot: takes its pick back, or asks for more picks if it is empty.</summary>
    public void OnSlotUnset(int index)
    {
        if (compSelect.ElementAtOrDefault(index) is { } pick)
        {
            SelectItem(pick);
        }
        else
        {
            Popups.Toast(TooFew);
        }
    }

    /// <summary>Shows the gauge of a rank, or the hint if the rank has none.</summary>
    public void SetMileage(int rank) => bench.ShowGauge(rank, rank < TopMaterialRank ? Gauge(rank) : null, Outcomes[rank]);

    /// <summary>Asks whether to combine the picks, or says that there are too few.</summary>
    public void OnComposition()
    {
        if (IsFull)
        {
            Confirm();
        }
        else
        {
            Popups.Refuse(TooFew);
        }
    }

    /// <summary>What the player can give away, in the order of the list.</summary>
    protected abstract IEnumerable<TEntry> SpareEntries();

    /// <summary>The rank of an entry, counted from 0.</summary>
    protected abstract int RankOf(TEntry entry);

    /// <param name="cell">A cell of the list, or a slot.</param>
    /// <param name="entry">The entry, or null for an empty cell.</param>
    /// <param name="picked">Whether the cell belongs to the list and its entry has been picked.</param>
    protected abstract void Fill(TCell cell, TEntry? entry, bool picked);

    protected abstract (int Now, int Full) Gauge(int rank);

    /// <summary>Runs when the player has just picked an entry.</summary>
    protected virtual void Picked(TEntry entry)
    {
    }

    /// <summary>Asks the player about the five picks.</summary>
    protected abstract void Confirm();

    private void ShowPicks()
    {
        inventory.Show<TCell, TEntry?>(
            Listed.PadUnlessEmpty(Math.Max(initCount, inventory.CountInView)),
            (cell, entry) => Fill(cell, entry, entry != null && compSelect.Contains(entry)),
            SelectItem);
        foreach ((int index, TCell slot) in (slots ??= bench.MakeSlots<TCell>(OnSlotUnset)).Index())
        {
            Fill(slot, compSelect.ElementAtOrDefault(index), picked: false);
        }

        bench.ShowCount(selectCount);
    }
}
