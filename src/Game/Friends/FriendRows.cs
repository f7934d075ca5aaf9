using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A row that shows another player: portrait, name and last visit.</summary>
public abstract class PlayerRow : Component
{
    /// <summary>A player whose last visit is more recent than this counts as online.</summary>
    private static readonly TimeSpan Online = TimeSpan.FromMinutes(10);

    public Picture profileImage;

    /// <summary>The name, and when the player was last online.</summary>
    public Text nickName, conectTime;

    /// <summary>Shown while the player is online.</summary>
    public Node wifiIcon;

    protected void Show(Tov_User user)
    {
        TimeSpan since = Stage.Clock.Now - user.lastConnectTime;
        profileImage.Sprite = HeroPortrait.Small(user.profile_num);
        nickName.Value = Text.Escape(user.nickname);
        wifiIcon.SetActive(since < Online);
        conectTime.Value = since < Online ? Tov_Language.STR("value_connected") : Tov_Language.STR("value_last_connected", Format.Ago(since));
    }
}

/// <summary>A friend, with the button that sends a heart.</summary>
public sealed class Tov_FriendListItem : PlayerRow
{
    public Picture heartIcon;

    /// <summary>The heart's pictures: while the friend can get one, and after.</summary>
    public string heartOn = "sidemenu_012", heartOff = "sidemenu_013";

    private Action? actionHeart;
    private bool mayGetHeart;

    public void SetItem(Tov_FriendInfo friend, Action sendHeart)
    {
        Show(friend.userInfo);
        HeartEnable(!friend.isSendPoint);
        actionHeart = sendHeart;
    }

    /// <summary>Shows whether the friend can get a heart today.</summary>
    public void HeartEnable(bool enable)
    {
        heartIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", enable ? heartOn : heartOff);
        mayGetHeart = enable;
    }

    public void PressHeart()
    {
        if (mayGetHeart)
        {
            actionHeart?.Invoke();
        }
        else
        {
            Popups.Refuse(Tov_Language.STR("value_menu_friend_heart_later"));
        }
    }
}

/// <summary>A player who was found, with the button that makes a friend of them.</summary>
public sealed class Tov_FriendAddListItem : PlayerRow
{
    public Node addButton;

    /// <summary>Covers the button for somebody who is a friend already.</summary>
    public Node isFriend;

    private Action? actionAdd;

    public void SetItem(Tov_User user, Action add)
    {
        Show(user);
        isFriend.SetActive(Tov_UserInfo.Instance.friendManager.GetFriendInfo(user.user_key) != null);
        actionAdd = add;
    }

    public void PressAdd() => actionAdd?.Invoke();
}
