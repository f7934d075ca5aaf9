namespace Hollin.TovRPG;

/// <summary>The gifts that are opened instead of taken: boxes with heroes or equipment, and pouches.</summary>
public static class Boxes
{
    public static bool IsBox(Tov_Property item) => ContentOf(item) != null;

    /// <summary>What comes out of a box, or null for a gift that is simply taken.</summary>
    public static BoxContent.Param? ContentOf(Tov_Property item) =>
        Tov_Data.Instance.GetBoxContents().Find(box => box.itemId == (int)item && box.kind != BoxContent.Kind.All);
}
