using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps one of the <see cref="Tab"/>s below it selected, the first one at the start. Its template is <c>interface/tabs</c>.</summary>
public sealed class TabGroup : Component
{
    private Tab[]? tabs;

    /// <summary>The index of the selected tab, in the order of the template.</summary>
    public int Selected { get; private set; }

    /// <summary>Runs with the index after the player has selected another tab.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Decides at a tap whether the tab may be selected. To refuse one, the owner tells the player why and returns false.</summary>
    public Func<int, bool>? MaySelect { get; set; }

    /// <summary>The group's tabs, in the order of the template. A page may hold another group, whose tabs aren't among these.</summary>
    public IReadOnlyList<Tab> Tabs => tabs ??= [.. Node.GetAllBelow<Tab>(inactiveToo: true).Where(IsMine)];

    /// <summary>
    /// The tab with a red mark, if there is only one. A window that opens on its first page goes there, since that is where something waits.
    /// </summary>
    public int? OnlyMarked
    {
        get
        {
            int[] marked = [.. Tabs.Index().Where(static tab => tab.Item.mark is { ActiveSelf: true }).Select(static tab => tab.Index)];
            return marked is [int only] ? only : null;
        }
    }

    /// <summary>Selects a tab and shows its page. <see cref="Changed"/> doesn't run.</summary>
    public void Select(int index)
    {
        Tab chosen = Tabs[index];
        Selected = index;

        // The chosen tab comes last, so that the old page closes before the new one opens.
        foreach (Tab tab in Tabs.Where(tab => tab != chosen))
        {
            tab.Show(selected: false);
        }

        chosen.Show(selected: true);
    }

    /// <summary>Does what a tap on the tab does.</summary>
    public void Press(int index)
    {
        if (index != Selected && MaySelect?.Invoke(index) != false)
        {
            Select(index);
            Changed?.Invoke(index);
        }
    }

    /// <summary>Shows or hides the red mark of a tab.</summary>
    public void SetMark(int index, bool on) => Tabs[index].mark?.SetActive(on);

    /// <summary>Shows a number on the red mark of a tab, or hides the mark when the number is 0.</summary>
    public void SetMarkCount(int index, int count)
    {
        if (Tabs[index].mark is { } mark)
        {
            RedMark.Show(mark, count);
        }
    }

    protected override void OnCreated()
    {
        foreach ((int index, Tab tab) in Tabs.Index())
        {
            tab.Get<Button>()!.Click.Add(() => Press(index));
        }

        if (Tabs.Count > 0)
        {
            Select(Selected);
        }
    }

    private bool IsMine(Tab tab) => tab.Node.GetAbove<TabGroup>() == this;
}

/// <summary>A button of a <see cref="TabGroup"/>. Its templates are <c>interface/tab</c> and <c>interface/side-tab</c>.</summary>
public sealed class Tab : Component
{
    /// <summary>The look of the selected tab.</summary>
    public Node on;

    /// <summary>The page of the tab. It shows only while the tab is selected.</summary>
    public Node? page;

    /// <summary>The red mark.</summary>
    public Node? mark;

    /// <summary>A label that changes its colour with the selection.</summary>
    public Text? label;

    public Colour onColour, offColour;

    internal void Show(bool selected)
    {
        on.SetActive(selected);
        page?.SetActive(selected);
        label?.Colour = selected ? onColour : offColour;
    }
}
