using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something owned. Its order is that of the lists on screen.</summary>
[Record]
public class Tov_InvenData : IComparable<Tov_InvenData>
{
    public int invenKey;
    public int count;

    /// <summary>Not looked at yet.</summary>
    public bool isNew;

    public bool isSelected;
    public bool isLock;

    public virtual int CompareTo(Tov_InvenData? other) => invenKey.CompareTo(other?.invenKey);
}
