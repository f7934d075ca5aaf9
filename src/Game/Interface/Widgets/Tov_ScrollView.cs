using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Counts the items of a scroll view and gives its content their size. Reserved: no template has it, since screens use a <see cref="CellList"/>, which also
/// makes, reuses and lays out the cells.
/// </summary>
public sealed class Tov_ScrollView : Component
{
    public Node content;
    public Vector2 itemSize;

    /// <summary>The highest numbers of columns and of rows; 0 for no limit.</summary>
    public Vector2 countMax;

    /// <summary>The content's least size; 0 for none.</summary>
    public Vector2 initSize;

    /// <summary>The room beside the items. It counts only where there is a least size.</summary>
    public Vector2 deltaSize;

    /// <summary>The number of items, as far as they were added and removed here.</summary>
    [State]
    public int itemCount;

    private ScrollView? scrollRect;

    /// <summary>Adds an item. The content keeps its size until <see cref="SetSize"/> is called after the last one.</summary>
    public void AddContent(Node added, float scale)
    {
        added.SetParent(content, keepWorld: false);
        added.LocalScale = new Vector2(scale);
        itemCount++;
    }

    public void AddItem(int cnt) => itemCount += cnt;

    /// <summary>Destroys an item, or all of them for null.</summary>
    public void RemoveContent(Node? removed)
    {
        foreach (Node child in content.Children.Where(child => removed == null || child == removed).ToArray())
        {
            child.Destroy();
            itemCount--;
        }

        itemCount = removed == null ? 0 : itemCount;
        SetSize();
    }

    /// <summary>Gives the content the size that its items need.</summary>
    public void SetSize()
    {
        scrollRect ??= Get<ScrollView>();

        // Without any limit all items lie in one row.
        float columns = Lines(most: countMax.X, mostOfOther: countMax.Y, withoutLimits: itemCount);
        float rows = Lines(most: countMax.Y, mostOfOther: countMax.X, withoutLimits: 1);
        float width = scrollRect is { Horizontal: true } ? itemSize.X * columns : 0;
        float height = scrollRect is { Vertical: true } ? itemSize.Y * rows : 0;
        SetContentSize(width, height);
    }

    public void SetContentSize(float width, float height)
    {
        content.UsePlace().SetActualSize(new Vector2(Size(width, initSize.X, deltaSize.X), Size(height, initSize.Y, deltaSize.Y)));

        static float Size(float needed, float least, float beside) => least == 0 ? needed : Math.Max(least, needed + beside);
    }

    /// <summary>The number of columns, or of rows, in which the items lie. An empty list with several columns still has the height of one row.</summary>
    /// <param name="most">The highest number of them, or 0 for no limit.</param>
    /// <param name="mostOfOther">The highest number of rows while columns are counted, and of columns while rows are.</param>
    /// <param name="withoutLimits">The number when there is neither limit.</param>
    private float Lines(float most, float mostOfOther, int withoutLimits)
    {
        if (most > 0)
        {
            return Math.Min(most, itemCount);
        }

        return mostOfOther > 0 ? MathF.Truncate((itemCount - 1) / mostOfOther) + 1 : withoutLimits;
    }
}
