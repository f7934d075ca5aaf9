using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The friends' side panel: the list with the selected friend beside it, and a tab for finding more.</summary>
public sealed class Tov_FriendUI : Tov_SidePanel
{
    public const int ListTab = 0, AddTab = 1;

    public TabGroup tabs;
    public CellList friendObjects;
    public Text friendCount, heartCount;
    public Node emptyFriend;
    public Tov_FriendShowPanel showPanel;
    public Tov_FriendAddPanel addPanel;

    /// <summary>The button that sends hearts to all friends. It is pale while none of them can get one.</summary>
    public ButtonLook sendAll;

    /// <summary>The selected row; -1 for none.</summary>
    [State]
    public int curSelectItem = -1;

    /// <summary>The number of friends who were added since the player last looked at the list.</summary>
    private int added;

    /// <summary>Tells when a new day has begun, on which all friends can get a heart again.</summary>
    private readonly Renewal renewal = new();

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_FriendManager Friends => Player.friendManager;

    private static Dictionary<int, Action> NoHeartsLeft => new()
    {
        [Tov_NetErrorCode.ALREADY_MAX_HEART_FRIEND] = static () => Popups.Message(Tov_Language.STR(MessageKey.AllHeartsSent)),
    };

    public void RequestFriendList()
    {
        renewal.Restart();
        this.Ask(new Tov_NetFriendList(), apply: Friends.Load, show: _ => SetFriend());
    }

    /// <summary>Opens the tab with the list.</summary>
    public void SetFriend()
    {
        tabs.Select(ListTab);
        MarkAdded(count: 0);
        ResetList();
    }

    /// <summary>Shows the list anew, with its first friend selected.</summary>
    public void ResetList()
    {
        // SelectItem does nothing for the row that is selected already. But that row may have another friend now.
        curSelectItem = -1;
        SetList();
        if (Friends.FriendCount > 0)
        {
            SelectItem(0);
            friendObjects.ScrollTo(0);
        }
        else
        {
            showPanel.EmptyPanel();
        }
    }

    public void SetList()
    {
        friendObjects.Show(
            Friends.friendList,
            (Tov_FriendListItem row, Tov_FriendInfo friend) => row.SetItem(friend, sendHeart: () => SendHeart(friend, row.heartIcon.Node)),
            onTap: friend => SelectItem(Friends.friendList.IndexOf(friend)));
        friendCount.Value = Format.Fraction(Friends.FriendCount, Friends.maxFriendNum);
        heartCount.Value = Format.Fraction(Player.heart, Friends.maxGetHeart);
        emptyFriend.SetActive(Friends.FriendCount == 0);
        sendAll.Show(ready: Friends.AwaitsHeart);
        Tov_MainUI.Instance.SetRedMark_Friend(Friends.AwaitsHeart);
    }

    public void SelectItem(int index)
    {
        if (index == curSelectItem)
        {
            return;
        }

        curSelectItem = index;
        friendObjects.Select(index);

        // In the other tab nobody sees the friend. Coming back from there shows them.
        if (tabs.Selected == ListTab)
        {
            showPanel.SetPanel(Friends.friendList[index]);
        }
    }

    /// <summary>Fills the tab that the player has pressed.</summary>
    public void ChangeTap(int index)
    {
        if (index == AddTab)
        {
            addPanel.SetPanel();
            return;
        }

        if (added > 0)
        {
            // The server knows which of the new friends can get a heart today.
            RequestFriendList();
        }

        MarkAdded(count: 0);
        if (curSelectItem >= 0)
        {
            showPanel.SetPanel(Friends.friendList[curSelectItem]);
        }
    }

    public void SendHeart(Tov_FriendInfo friend, Node button) => this.Ask(
        new Tov_NetFriendSendHeart { data = new() { friend_key = friend.userInfo.user_key } },
        apply: answer => TakeHearts(answer.friendship_point, answer.friendship_max_count, [friend.userInfo.user_key]),
        show: _ => ShowSent(button),
        known: NoHeartsLeft);

    public void SendHeartAll()
    {
        if (!Friends.AwaitsHeart)
        {
            Popups.Refuse(Tov_Language.STR(Friends.FriendCount == 0 ? "value_menu_friend_empty" : "value_menu_friend_no_heart"));
            return;
        }

        this.Ask(
            new Tov_NetFriendSendHeartAll(),
            apply: static answer =>
            {
                int[] served = [.. answer.UserFriendHeart.Select(static sent => sent.friend_key)];
                TakeHearts(answer.friendship_point, answer.friendship_max_count, served);
            },
            show: _ => ShowSent(sendAll.Node),
            known: NoHeartsLeft);
    }

    /// <summary>Asks, and then removes the selected friend.</summary>
    public void FriendDelete()
    {
        if (curSelectItem < 0)
        {
            Popups.Message(Tov_Language.STR("value_menu_friend_empty"));
            return;
        }

        Tov_User friend = Friends.friendList[curSelectItem].userInfo;
        string question = Tov_Language.STR("value_menu_friend_remove", Text.Escape(friend.nickname));
        var loss = new Loss(question, new LostThing(HeroPortrait.Small(friend.profile_num)));
        Popups.Lose(title: "Text_friend_remove", verb: "Text_friend_remove", keep: "Text_friend_keep", loss, ok: () => RequestDelete(friend));
    }

    private void RequestDelete(Tov_User friend) => this.Ask(
        new Tov_NetFriendDelete { data = new() { friend_key = friend.user_key } },
        apply: static answer => Friends.Remove(answer.friend_key),
        show: _ =>
        {
            ResetList();
            Popups.Toast(Tov_Language.STR(MessageKey.FriendRemoved));
        });

    /// <summary>Counts a friend who was added in the other tab.</summary>
    public void FriendAdd() => MarkAdded(added + 1);

    public void ShowHeartInfo() => Popups.Open<Tov_Popup_HeartInfoDetail>();

    public void CloseUI() => Node.SetActive(false);

    protected override void OnEnabled()
    {
        tabs.Changed = ChangeTap;
        addPanel.actionResetList = ResetList;
        addPanel.actionAddFriend = FriendAdd;
        curSelectItem = -1;
        tabs.Select(ListTab);
        emptyFriend.SetActive(false);
        showPanel.Clear();
        RequestFriendList();
    }

    protected override void OnUpdate()
    {
        // The answer leads to the list, so whoever is looking for new friends isn't disturbed.
        if (renewal.IsDue && tabs.Selected == ListTab)
        {
            RequestFriendList();
        }
    }

    protected override void OnDisabled()
    {
        friendObjects.Clear();
        addPanel.ClearList();

        // Only the server knows whether the new friends can get a heart today. When the whole scene is left, the panel itself is still switched on.
        if (added > 0 && !Node.ActiveSelf)
        {
            Tov_MainUI.InstanceOrNone?.CheckWaiting();
        }

        base.OnDisabled();
    }

    /// <summary>Takes over what sending hearts has changed.</summary>
    /// <param name="hearts">The hearts that the player now has.</param>
    /// <param name="allowance">How many can be sent in a day.</param>
    /// <param name="served">The keys of the friends who got one.</param>
    private static void TakeHearts(int hearts, int allowance, int[] served)
    {
        Player.SetAmount(Tov_Property.Heart, hearts);
        Friends.maxSendHeart = allowance;
        foreach (int key in served)
        {
            Friends.GetFriendInfo(key)?.isSendPoint = true;
        }

        Player.missionManager.Count(MissionEvent.HeartSent, served.Length);
    }

    /// <summary>Shows on the list's tab how many friends were added since the player last looked at it.</summary>
    private void MarkAdded(int count)
    {
        added = count;
        tabs.SetMarkCount(ListTab, count);
    }

    private void ShowSent(Node button)
    {
        Flourish.Burst(button, SoundId.Gift);
        SetList();
    }
}
