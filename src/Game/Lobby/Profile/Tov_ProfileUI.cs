using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The player's own page: portrait, level and trophies.</summary>
public sealed class Tov_ProfileUI : Tov_SidePanel
{
    public Picture profileImag;
    public Text userName, exp, trophyCount;

    /// <summary>The gauge of the experience within the level.</summary>
    public Picture gauge;

    /// <summary>The text that shows while the player has won no trophy.</summary>
    public Node trophyEmpty;

    /// <summary>The least number of places in the cabinet, and the number of places in a row.</summary>
    public int initTropy = 8, minTropy = 4;

    public CellList trophyItem;

    public void SetProfile() => PlayerCard.Show(userName, exp, gauge, profileImag);

    public void CloseUI() => Node.SetActive(false);

    /// <summary>Lets the player choose another portrait.</summary>
    public void SelectProfile() => PlayerCard.ChoosePortrait(this, SetProfile);

    public void OnLevelUpRewardPopup() => Popups.Open<Tov_Popup_UserLevelUpReward>();

    protected override void OnEnabled()
    {
        SetProfile();

        // Until the answer is there, nothing says that the player has won no trophies or cleared no chapters.
        trophyEmpty.SetActive(false);
        trophyCount.Value = "";
        RequestUserTrophy();
    }

    protected override void OnDisabled()
    {
        trophyItem.Clear();
        base.OnDisabled();
    }

    private void RequestUserTrophy()
    {
        // The trophy of a cleared chapter also shows the stars won there, so these are asked for first.
        Tov_UserTropyItem.AskForStars(this);
        this.Ask(new Tov_NetUserTrophy(), show: answer => SetTrophies(answer.UserTrophyList), busy: false, quiet: true);
    }

    private void SetTrophies(UserTrophyData[] trophies)
    {
        trophyEmpty.SetActive(trophies.Length == 0);
        Tov_UserTropyItem.ShowCabinet(trophyItem, trophyCount, trophies, initTropy, minTropy);
    }

    /// <summary>Reserved: nothing uses it.</summary>
    public Node tropyTemplete => trophyItem.Model;
}
