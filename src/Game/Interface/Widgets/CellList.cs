using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows one cell for each entry of a list. The first child of the content is the model of all cells. Cells are reused, and new ones are made
/// a few per frame, so that a long list never holds up a frame. Its template is <c>interface/list</c>. For a row that doesn't scroll, put it beside
/// a <see cref="ListLayout"/>.
/// </summary>
public sealed class CellList : Component
{
    private const int NewCellsPerFrame = 20;

    /// <summary>The number of cells that must follow an entry before the list scrolls to it, since the view scrolls no farther than to the last cell.</summary>
    private const int CellsBelowTarget = 20;

    /// <summary>The number of new objects after which a frame makes no further cell, so that large cells don't hold it up.</summary>
    private const int NewObjectsPerFrame = 800;

    /// <summary>The parent of the cells. Without one it is the list's own object.</summary>
    public Node? content;

    public ScrollView? view;

    /// <summary>The text of an empty list. It doesn't show before the first <see cref="Show"/>.</summary>
    public Node? empty;

    private readonly List<Node> cells = [];
    private object?[] entries = [];

    /// <summary>Shows the entry with an index in a cell.</summary>
    private Action<Node, int>? fillCell;

    /// <summary>Answers a tap on the entry with an index.</summary>
    private Action<int>? tapCell;

    /// <summary>The index of the entry to which the list scrolls as soon as it can.</summary>
    private int? scrollTarget;

    /// <summary>What <see cref="CountInView"/> was when the entries were shown.</summary>
    private int shownInView;

    public int Count => entries.Length;

    /// <summary>The index of the selected entry, or -1.</summary>
    public int SelectedIndex { get; private set; } = -1;

    /// <summary>The number of cells in a grid that can be seen without scrolling, in whole lines. It is 0 for a list that can't scroll.</summary>
    public int CountInView
    {
        get
        {
            ListLayout? grid = view == null ? null : Content.Get<ListLayout>();
            return grid?.CellsWithin(view!.Node.UsePlace().ActualSize.Y) ?? 0;
        }
    }

    /// <summary>
    /// Runs when the window's shape has changed <see cref="CountInView"/>. Owners that fill the view up with empty places then show the list again.
    /// </summary>
    public Action? ViewChanged { get; set; }

    /// <summary>The hidden cell of which all others are copies.</summary>
    public Node Model => Content.Children[0];

    private Node Content => content ?? Node;

    /// <summary>Replaces the entries. The list keeps its scroll position, and the selected entry stays selected if it is still there.</summary>
    /// <param name="items">The entries in their order.</param>
    /// <param name="fill">Shows an entry in a cell. It must set everything, because the cell may have shown another entry before.</param>
    /// <param name="onTap">Runs after a tap on the button at the root of a cell has selected it.</param>
    public void Show<TCell, TEntry>(IEnumerable<TEntry> items, Action<TCell, TEntry> fill, Action<TEntry>? onTap = null)
        where TCell : Component
    {
        if (Model.Get<TCell>() == null)
        {
            throw new InvalidOperationException($"The cell {Model.Path} has no {typeof(TCell).Name}.");
        }

        TEntry[] typed = [.. items];
        object?[] before = entries;
        entries = [.. typed.Cast<object?>()];

        // The selected entry may have another place in the new list, or be gone.
        SelectedIndex = SelectedIndex < 0 ? -1 : Array.IndexOf(entries, before[SelectedIndex]);
        fillCell = (cell, index) => fill(cell.Get<TCell>()!, typed[index]);
        tapCell = index => onTap?.Invoke(typed[index]);
        scrollTarget = null;
        shownInView = CountInView;
        empty?.SetActive(Count == 0);
        Refresh();
        TellMoved(before);
        MakeCells();
    }

    /// <summary>Takes all entries away without showing the text for an empty list, as while a new list is on its way.</summary>
    public void Clear()
    {
        entries = [];
        SelectedIndex = -1;
        scrollTarget = null;
        empty?.SetActive(false);
        Refresh();
    }

    /// <summary>Fills the cells again after their entries have changed.</summary>
    public void Refresh()
    {
        for (int i = 0; i < cells.Count; i++)
        {
            cells[i].SetActive(i < Count);
            if (i < Count)
            {
                Fill(i);
            }
        }
    }

    /// <summary>The cells that show an entry, in order. In the first frames of a long list they are fewer than the entries.</summary>
    public IEnumerable<TCell> Cells<TCell>()
        where TCell : Component => cells.Take(Count).Select(static cell => cell.Get<TCell>()!);

    /// <summary>Selects an entry without running the tap's action. An index outside the list selects nothing.</summary>
    public void Select(int index)
    {
        int before = SelectedIndex;
        SelectedIndex = index >= 0 && index < Count ? index : -1;
        ShowSelection(before);
        ShowSelection(SelectedIndex);
    }

    /// <summary>
    /// Brings an entry to the middle of the view as soon as its cell is there. 0 scrolls to the start. For an entry that shows already, and for an index
    /// outside the list, the view stays. It must follow <see cref="Show"/>, which forgets where the list was to scroll.
    /// </summary>
    public void ScrollTo(int index) => scrollTarget = index >= 0 && index < Count ? index : null;

    protected override void OnCreated() => Content.Children.ElementAtOrDefault(0)?.SetActive(false);

    protected override void OnUpdate()
    {
        if (ViewChanged != null && Count > 0 && shownInView != CountInView)
        {
            ViewChanged();
        }

        MakeCells();
    }

    protected override void OnLateUpdate()
    {
        if (scrollTarget is not { } index)
        {
            return;
        }

        bool hasAllCells = cells.Count >= Count;
        bool canReach = index == 0 || hasAllCells || cells.Count > index + CellsBelowTarget;
        if (canReach)
        {
            scrollTarget = null;

            // The cells that were made in this frame have no place yet.
            Content.Get<ListLayout>()?.Rebuild();
            if (index == 0 || view?.Shows(cells[index]) == false)
            {
                view?.Centre(cells[index]);
            }
        }
    }

    /// <summary>
    /// Tells the input which cells show another entry than before, because entries have come or gone. The second press of a double click then doesn't count
    /// for the new entry.
    /// </summary>
    private void TellMoved(object?[] before)
    {
        // A list with as many entries as before was usually just sorted or loaded again, and then every press counts. Empty places may have filled the list up,
        // so its length alone doesn't tell.
        if (before.Count(static entry => entry != null) == entries.Count(static entry => entry != null))
        {
            return;
        }

        for (int i = 0; i < Math.Min(cells.Count, before.Length); i++)
        {
            if (i >= Count || !Equals(before[i], entries[i]))
            {
                Stage.Input.Renew(cells[i]);
            }
        }
    }

    /// <summary>Makes some of the cells that are still missing.</summary>
    private void MakeCells()
    {
        int made = 0;
        int objects = 0;
        while (cells.Count < Count && made < NewCellsPerFrame && objects < NewObjectsPerFrame)
        {
            int index = cells.Count;
            Node cell = Stage.Copy(Model, Content, before: static copy => copy.SetActive(true));
            cell.Get<Button>()?.Click.Add(() =>
            {
                Select(index);
                tapCell!(index);
            });
            cells.Add(cell);
            Fill(index);
            made++;
            objects += Size(cell);
        }

        static int Size(Node node) => 1 + node.Children.Sum(Size);
    }

    private void Fill(int index)
    {
        // An entry that is null stands for an empty place, which has nothing to press.
        cells[index].Get<Button>()?.Interactable = entries[index] != null;
        fillCell!(cells[index], index);
        ShowSelection(index);
    }

    private void ShowSelection(int index) =>
        cells.ElementAtOrDefault(index)?.GetBelow<SelectionMark>(inactiveToo: true)?.Node.SetActive(index == SelectedIndex);
}

/// <summary>Marks the part of a cell that shows only while its <see cref="CellList"/> has the cell selected.</summary>
public sealed class SelectionMark : Component;
