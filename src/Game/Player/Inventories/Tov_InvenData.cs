using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that the player owns. Most lists on screen are in the order in which entries compare, and begin with the greatest.</summary>
[Record]
public class Tov_InvenData : IComparable<Tov_InvenData>
{
    /// <summary>The server's key for a hero or a piece of equipment; of other things their item id.</summary>
    public int invenKey;

    public int count;

    /// <summary>Whether the player hasn't looked at it yet.</summary>
    public bool isNew;

    /// <summary>Reserved: nothing uses it, since each screen knows itself what is chosen.</summary>
    public bool isSelected;

    /// <summary>Whether the player has locked it, so that it can't be used up.</summary>
    public bool isLock;

    public virtual int CompareTo(Tov_InvenData? other) => invenKey.CompareTo(other?.invenKey);
}
