using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The player's own page: portrait, level and trophies.</summary>
public sealed class Tov_ProfileUI : Tov_SidePanel
{
    public Picture profileImag;
    public Text userName, exp, trophyCount;

    /// <summary>Experience within the level.</summary>
    public Picture gauge;

    /// <summary>Shows while the player has won no trophy.</summary>
    public Node trophyEmpty;

    /// <summary>The least number of places, and the number of places in a row.</summary>
    public int initTropy = 8, minTropy = 4;

    public CellList trophyItem;

    public Node tropyTemplete => trophyItem.Model;

    private Tov_Popup_ProfileSelect? profileSelectPopup;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetProfile() => PlayerCard.Show(userName, exp, gauge, profileImag);

    public void CloseUI() => Node.SetActive(false);

    /// <summary>Lets the player choose another portrait.</summary>
    public void SelectProfile() => profileSelectPopup = Popups.Open<Tov_Popup_ProfileSelect>(popup => popup.actionOk = () => RequestProfileSet(popup.selectId));

    public void OnLevelUpRewardPopup() => Popups.Open<Tov_Popup_UserLevelUpReward>();

    protected override void OnEnabled()
    {
        SetProfile();
        SetTrophies([]);
        RequestUserTrophy();
    }

    protected override void OnDisabled()
    {
        trophyItem.Clear();
        base.OnDisabled();
    }

    private void RequestProfileSet(int portrait) => this.Ask(
        new Tov_NetProfileSetting { data = new() { profile_num = portrait } },
        apply: static answer => Player.profile = answer.profile_num,
        show: _ => ResultProfileSet());

    private void ResultProfileSet()
    {
        profileSelectPopup?.Close();
        SetProfile();
        Tov_MainUI.InstanceOrNone?.SetUserInfo();
    }

    private void RequestUserTrophy() => this.Ask(
        new Tov_NetUserTrophy(),
        show: answer => SetTrophies(answer.UserTrophyList),
        busy: false,
        quiet: true);

    private void SetTrophies(UserTrophyData[] trophies)
    {
        int count = trophies.Length;
        trophyCount.Value = Tov_Language.STR("value_player_trophy_count", Format.Number(count));
        trophyEmpty.SetActive(count == 0);
        int places = count < initTropy ? initTropy : (count + minTropy - 1) / minTropy * minTropy;
        trophyItem.Show(Enumerable.Range(0, places), (Tov_UserTropyItem place, int i) => place.SetTrophy(trophies.ElementAtOrDefault(i)));
    }
}
