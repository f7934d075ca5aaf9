using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The player's own page: portrait, level and trophies.</summary>
public sealed class Tov_ProfileUI : Tov_SidePanel
{
    public Picture profileImag;
    public Text userName, exp, trophyCount;

    /// <summary>Experience within the level.</summary>
    public Picture gauge;

    /// <summary>Nothing was won yet.</summary>
    public Node trophyEmpty;

    /// <summary>The smallest number of places in the cabinet, and the number of places in a row.</summary>
    public int initTropy = 8, minTropy = 4;

    public CellList trophyItem;

    public Node tropyTemplete => trophyItem.Model;

    private Tov_Popup_ProfileSelect? profileSelectPopup;
    private Tov_NetProfileSetting? netProfileSetting;
    private Tov_NetUserTrophy? netUserTrophy;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetProfile() => PlayerCard.Show(userName, exp, gauge, profileImag);

    public void CloseUI() => Node.SetActive(false);

    /// <summary>Another portrait.</summary>
    public void SelectProfile()
    {
        if (Tov_MessageManager.Instance.SetPopup(Tov_PopupType.Popup_ProfileSelect, null) is Tov_Popup_ProfileSelect popup)
        {
            profileSelectPopup = popup;
            popup.actionOk = RequestProfileSet;
            popup.SetPopup();
        }
    }

    public void OnLevelUpRewardPopup()
    {
        if (Tov_MessageManager.Instance.SetPopup(Tov_PopupType.Popup_UserLevelUpReward, null) is { } popup)
        {
            popup.actionOk = () => Tov_MessageManager.Instance.ClosePopup(popup);
            popup.SetPopup();
        }
    }

    protected override void OnEnabled()
    {
        SetProfile();
        SetTrophies([]);
        RequestUserTrophy();
    }

    protected override void OnDisabled()
    {
        trophyItem.Clear();
        actionClose?.Invoke();
    }

    private void RequestProfileSet()
    {
        netProfileSetting = new Tov_NetProfileSetting { data = new Tov_NetProfileSetting.userData { profile_num = profileSelectPopup!.selectId } };
        netProfileSetting.ResultEvent(ResultProfileSet);
        netProfileSetting.Request(Player.userKey);
    }

    private void ResultProfileSet(bool success)
    {
        if (!success)
        {
            Tov_GameManager.Instance.NetErrorMessage(netProfileSetting!.ResultCode);
            return;
        }

        Tov_MessageManager.Instance.ClosePopup(profileSelectPopup);
        Player.profile = netProfileSetting!.resultInfo.profile_num;
        SetProfile();
        Tov_MainUI.InstanceOrNone?.SetUserInfo();
    }

    private void RequestUserTrophy()
    {
        netUserTrophy = new Tov_NetUserTrophy();
        netUserTrophy.ResultEvent(success =>
        {
            if (success && !IsDestroyed && Node.IsActive)
            {
                SetTrophies(netUserTrophy.resultInfo.UserTrophyList);
            }
        });
        netUserTrophy.Request(Player.userKey);
    }

    private void SetTrophies(UserTrophyData[] trophies)
    {
        int count = trophies.Length;
        trophyCount.Value = Tov_Language.STR("value_player_trophy_count", Format.Number(count));
        trophyEmpty.SetActive(count == 0);
        int places = count < initTropy ? initTropy : (count + minTropy - 1) / minTropy * minTropy;
        trophyItem.Show(Enumerable.Range(0, places), (Tov_UserTropyItem place, int i) => place.SetTrophy(trophies.ElementAtOrDefault(i)));
    }
}
