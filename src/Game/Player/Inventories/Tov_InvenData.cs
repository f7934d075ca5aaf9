using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that a player owns. Entries are sorted as lists on the screen show them.</summary>
[Record]
public class Tov_InvenData : IComparable<Tov_InvenData>
{
    public int invenKey;
    public int count;

    /// <summary>Whether the player hasn't looked at it yet.</summary>
    public bool isNew;

    public bool isSelected;
    public bool isLock;

    public virtual int CompareTo(Tov_InvenData? other) => invenKey.CompareTo(other?.invenKey);
}
