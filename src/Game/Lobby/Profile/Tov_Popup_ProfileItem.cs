using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A portrait in the list of portraits. A locked one takes no taps.</summary>
public sealed class Tov_Popup_ProfileItem : Component
{
    /// <summary>The frame that shows while it is selected.</summary>
    public Picture select;

    public Picture heroIcon;
    public Node lockIcon;

    [State]
    public int profileId, index;

    [State]
    public bool isLock;

    /// <param name="profile">The number of the portrait; 0, for a player who has chosen none, gives the first one.</param>
    public static Sprite? Portrait(int profile) =>
        Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", string.Create(CultureInfo.InvariantCulture, $"{Math.Max(profile, 1)}_s"));

    public void SetItem(int index, int id, bool isLock)
    {
        (this.index, profileId, this.isLock) = (index, id, isLock);
        heroIcon.Sprite = Portrait(id);
        heroIcon.IsGrey = isLock;
        lockIcon.SetActive(isLock);
        Get<Button>()!.MayClick = () => !isLock;
    }

    public void SelectItem() => Get<Button>()!.Press();

    public void UnselectItem() => select.Node.SetActive(false);
}
