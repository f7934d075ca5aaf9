using System.Globalization;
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

    /// <summary>The model of all places.</summary>
    public Node tropyTemplete;

    [State]
    public List<Node> trophyItem = [];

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
        SetTrophies(null);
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
        show: answer => SetTrophies(Node.IsActive ? answer.UserTrophyList : null),
        busy: false,
        quiet: true);

    /// <param name="trophies">Null takes the places away.</param>
    private void SetTrophies(UserTrophyData[]? trophies)
    {
        trophyItem.ForEach(static item => item.Destroy());
        trophyItem.Clear();
        if (trophies == null)
        {
            return;
        }

        int count = trophies.Length;
        trophyCount.Value = Tov_Language.STR("value_player_trophy_count", count.ToString(CultureInfo.InvariantCulture));
        trophyEmpty.SetActive(count == 0);
        int places = count < initTropy ? initTropy : (count + minTropy - 1) / minTropy * minTropy;
        for (int i = 0; i < places; i++)
        {
            Node place = Stage.Copy(tropyTemplete, tropyTemplete.Parent);
            place.SetActive(true);
            place.Get<Tov_UserTropyItem>()!.SetTrophy(trophies.ElementAtOrDefault(i));
            trophyItem.Add(place);
        }
    }
}
