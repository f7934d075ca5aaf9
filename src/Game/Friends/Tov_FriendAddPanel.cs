using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tab that finds friends: pages of recommended players, and a search by name.</summary>
public sealed class Tov_FriendAddPanel : Component
{
    /// <summary>Says that nobody was found.</summary>
    public Node noSearch;
    public InputField inputName;
    public CellList friendObjects;

    /// <summary>Shows the list of friends anew after one was added.</summary>
    [State]
    public Action? actionResetList;

    /// <summary>Counts the new friend on the mark of the list's tab.</summary>
    [State]
    public Action? actionAddFriend;

    /// <summary>The players in the list.</summary>
    [State]
    public List<Tov_User> userList = [];

    /// <summary>The page of recommendations that is asked for next, from 0.</summary>
    [State]
    public int curPage;

    private static Tov_FriendManager Friends => Tov_UserInfo.Instance.friendManager;

    public void SetPanel()
    {
        inputName.Value = "";
        noSearch.SetActive(false);
        if (userList.Count == 0)
        {
            RequestFriendList();
        }
        else
        {
            // The list is still there from the last visit. It is drawn anew, because a player in it may no longer be a friend and can be added again.
            SetList();
        }
    }

    /// <summary>Shows the next page of recommendations.</summary>
    public void RefreshList()
    {
        inputName.Value = "";
        RequestFriendList();
    }

    /// <summary>Asks for a page of recommended players, in spite of the name.</summary>
    public void RequestFriendList() => this.Ask(new Tov_NetFriendRecommend { data = new() { page = curPage } }, show: ResultFriendList);

    /// <summary>Answers the search button, and Enter. The next name can be typed over the last one.</summary>
    public void RequestFriendSearch()
    {
        inputName.EditAnew();
        if (inputName.Value.Length > 0)
        {
            this.Ask(new Tov_NetFriendSearch { data = new() { nickname = inputName.Value } }, show: ResultFriendSearch);
        }
        else
        {
            noSearch.SetActive(false);
            Popups.Toast(Tov_Language.STR("value_menu_friend_name"));
        }
    }

    public void RequestFriendAdd(Tov_User user, Node button)
    {
        if (Friends.FriendCount >= Friends.maxFriendNum)
        {
            Popups.Message(Tov_Language.STR("value_menu_friend_full"));
            return;
        }

        this.Ask(
            new Tov_NetFriendAdd { data = new() { friend_key = user.user_key, friend_nickname = user.nickname } },
            apply: answer => Friends.AddNew(answer, user.lastConnectTime),
            show: _ => ResultFriendAdd(button),
            known: new()
            {
                [Tov_FriendManager.AlreadyFriend] = static () => Popups.Toast(Tov_Language.STR("NET_ALREADY_FRIEND")),
                [Tov_NetErrorCode.EXIST_NOT_USER] = static () => Popups.Refuse(Tov_Language.STR("value_player_gone")),
            });
    }

    /// <summary>Shows a page of recommendations. After the last page the first one is next.</summary>
    public void ResultFriendList(Tov_NetFriendRecommend.ResultInfo answer)
    {
        // In spite of its name, total_page is the number of the last page.
        bool isLastPage = answer.page == answer.total_page;
        curPage = isLastPage ? 0 : answer.page + 1;
        Take(answer.UserSearch);
    }

    public void ResultFriendSearch(Tov_NetFriendSearch.ResultInfo answer) => Take(answer.UserSearch);

    public void ResultFriendAdd(Node button)
    {
        Flourish.Burst(button, SoundId.Done);

        // The row stays, now as that of a friend, so that no other player moves under the hand that goes on adding.
        Stage.Input.Renew(button);
        SetList();
        actionResetList?.Invoke();
        actionAddFriend?.Invoke();
        Popups.Toast(Tov_Language.STR(MessageKey.FriendAdded));
    }

    public void SetList() => friendObjects.Show(
        userList,
        (Tov_FriendAddListItem row, Tov_User user) => row.SetItem(user, add: () => RequestFriendAdd(user, row.addButton)));

    public void ClearList()
    {
        userList = [];
        friendObjects.Clear();
    }

    private void Take(Tov_NetFriendSearch.UserSearchData[] found)
    {
        userList = [.. found.Select(static row => new Tov_User
        {
            user_key = row.user_key,
            nickname = row.nickname,
            profile_num = row.profile_num,
            lastConnectTime = Wire.ReadTime(row.recent_time),
        })];
        noSearch.SetActive(userList.Count == 0);
        SetList();
        friendObjects.ScrollTo(0);
    }
}
