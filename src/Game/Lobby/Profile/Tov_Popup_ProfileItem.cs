using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a portrait in the list of portraits.</summary>
public sealed class Tov_Popup_ProfileItem : Component
{
    /// <summary>The frame around the selected portrait. The list shows and hides it by itself.</summary>
    public Picture select;

    public Picture heroIcon;
    public Node lockIcon;

    /// <summary>The number of the portrait, and its place in the list. Reserved: nothing reads them.</summary>
    [State]
    public int profileId, index;

    /// <summary>Whether the portrait can't be chosen yet. Reserved: nothing reads it.</summary>
    [State]
    public bool isLock;

    public void SetItem(int index, int id, bool isLock)
    {
        this.index = index;
        profileId = id;
        this.isLock = isLock;
        heroIcon.Sprite = HeroPortrait.Small(id);
        heroIcon.IsGrey = isLock;
        lockIcon.SetActive(isLock);
    }

    // The rest is reserved: nothing uses it.

    /// <summary>Does what a tap on the portrait does.</summary>
    public void SelectItem() => Get<Button>()!.Press();

    /// <summary>Hides the frame.</summary>
    public void UnselectItem() => select.Node.SetActive(false);
}
