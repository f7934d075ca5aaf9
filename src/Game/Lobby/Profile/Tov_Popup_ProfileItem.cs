using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A portrait that the player may choose, or will.</summary>
public sealed class Tov_Popup_ProfileItem : Component
{
    /// <summary>The frame.</summary>
    public Picture select;

    public Picture heroIcon;
    public Node lockIcon;

    [State]
    public int profileId, index;

    [State]
    public bool isLock;

    [State]
    public Action<int>? actionSelect;

    public Colour crSelectColor = new(0.77f, 0.86f, 0.19f);

    /// <param name="profile">Below 2 it is the first one.</param>
    public static Sprite? Portrait(int profile) =>
        Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", string.Create(CultureInfo.InvariantCulture, $"{Math.Max(profile, 1)}_s"));

    public void SetItem(int index, int id, bool isLock)
    {
        Node.SetActive(true);
        (this.index, profileId, this.isLock) = (index, id, isLock);
        select.Colour = Colour.White;
        heroIcon.Sprite = Portrait(id);
        heroIcon.IsGrey = isLock;
        lockIcon.SetActive(isLock);
        Get<Button>()!.Click.Add(SelectItem);
    }

    public void SelectItem()
    {
        if (!isLock)
        {
            select.Colour = crSelectColor;
            actionSelect?.Invoke(index);
        }
    }

    public void UnselectItem() => select.Colour = Colour.White;
}
