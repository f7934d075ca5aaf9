using System.Numerics;

namespace Stagecraft;

/// <summary>Shows one of several options and opens a list of all when pressed.</summary>
public sealed class DropDown : Control
{
    /// <summary>What the names of the items begin with. The option's position follows.</summary>
    private const string ItemName = "Option ";

    private int value;

    /// <summary>Lies over everything outside the open list, and closes it when it is pressed.</summary>
    private Node? blocker;

    /// <summary>The texts of the options. Code that changes them must set <see cref="Value"/> afterwards, which brings the label up to date.</summary>
    [Field]
    public List<string> Options { get; set; } = [];

    /// <summary>The position of the chosen option, counted from 0. Setting it by code runs no listener.</summary>
    [Field]
    public int Value
    {
        get => value;
        set
        {
            this.value = value;
            Show();
        }
    }

    /// <summary>Raised after the player has chosen another option than before.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    [Field]
    public Text? Label { get; set; }

    /// <summary>The parent of the items, which is inactive while the list is closed.</summary>
    [Field]
    public Node? List { get; set; }

    /// <summary>The model of the items: an inactive object below the list, with a button and a text. Each option gets a copy.</summary>
    [Field]
    public Node? Item { get; set; }

    /// <summary>Raised when the list has opened.</summary>
    [Field]
    public Signal Opened { get; set; } = new();

    public bool IsOpen { get; private set; }

    /// <summary>The item of the chosen option, while the list is open.</summary>
    public Node? ChosenItem => IsOpen ? Item!.Parent!.Find(ItemName + value) : null;

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        if (inside && IsUsable)
        {
            if (IsOpen)
            {
                Close();
            }
            else
            {
                Open();
            }
        }
    }

    public void Open()
    {
        if (List == null || Item == null || IsOpen)
        {
            return;
        }

        IsOpen = true;

        // The list lies over the widgets that stand beside this one, and over the blocker.
        Node.MoveToFront();
        AddBlocker();
        AddItems(List, Item);
        List.MoveToFront();
        List.SetActive(true);
        Opened.Raise();
    }

    public void Close()
    {
        if (!IsOpen)
        {
            return;
        }

        IsOpen = false;
        blocker?.Destroy();
        List!.SetActive(false);
        foreach (Node item in Item!.Parent!.Children.Where(child => child != Item && child.Name.StartsWith(ItemName, StringComparison.Ordinal)).ToArray())
        {
            item.Destroy();
        }
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    private void AddBlocker()
    {
        const float LargerThanAnyScreen = 10000;
        blocker = Stage.Create("Blocker", Node);
        blocker.UsePlace().Size = new Vector2(LargerThanAnyScreen);
        blocker.Add<ClearArea>();
        Button outside = blocker.Add<Button>();
        outside.Keys = ButtonKeys.Back;
        outside.Click.Add(Close);
    }

    private void AddItems(Node list, Node model)
    {
        Vector4 padding = list.Get<ListLayout>()?.Padding ?? Vector4.Zero;
        float width = list.UsePlace().ActualSize.X - padding.X - padding.Z;
        for (int i = 0; i < Options.Count; i++)
        {
            int option = i;
            Node item = Stage.Copy(model, model.Parent);
            item.Name = ItemName + i;
            item.SetActive(true);
            item.UsePlace().Size = item.Place!.Size with { X = width };
            item.GetBelow<Text>()?.Value = Options[i];
            item.GetBelow<Button>()?.Click.Add(() => Choose(option));
        }
    }

    private void Choose(int option)
    {
        Close();
        if (option != value)
        {
            Value = option;
            Changed.Raise();
        }
    }

    private void Show()
    {
        Label?.Value = value >= 0 && value < Options.Count ? Options[value] : "";
    }
}
