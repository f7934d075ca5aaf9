using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The airship: the levels of the four elements, the player's trophies, and the rewards of the player's levels.</summary>
public sealed partial class Tov_Popup_FlyShipInfo : Tov_Popup
{
    public enum Tov_FlyShipType
    {
        FlyShip,
        Trophy,
        LevelUp,
    }

    public Picture profileImag;
    public Text userName, exp, lvText, trophyCount;

    /// <summary>Fills with the experience that the player has gained since the last level.</summary>
    public Picture gauge;

    public TabGroup tabs;
    public CellList trophyItem, levelScrollRect;

    /// <summary>The least number of places for trophies, and the number of places in a row.</summary>
    public int initTropy = 18, minTropy = 6;

    public Tov_FlyShipType curFlyShipType => (Tov_FlyShipType)tabs.Selected;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        ShowPlayer();
        lvText.Value = Format.LevelFrom0(Player.level);
        tabs.Changed = ChangeTap;
        SetSkillPoint();
    }

    /// <summary>
    /// Fills the page of the tab that was selected. The tab's red mark goes, now that the player sees the page, until <see cref="SetSkillPoint"/> runs again.
    /// </summary>
    public void ChangeTap(int index)
    {
        tabs.SetMark(index, on: false);
        if (curFlyShipType == Tov_FlyShipType.Trophy)
        {
            RequestUserTrophy();
        }
        else if (curFlyShipType == Tov_FlyShipType.LevelUp)
        {
            Tov_Popup_UserRewardItem.ShowAll(levelScrollRect);
        }
    }

    public void SelectProfile() => PlayerCard.ChoosePortrait(this, ShowPlayer);

    public void RequestUserTrophy()
    {
        // The trophies also show the stars that were won in their chapters, so these are asked for first.
        Tov_UserTropyItem.AskForStars(this);
        this.Ask(
            new Tov_NetUserTrophy(),
            show: answer => Tov_UserTropyItem.ShowCabinet(trophyItem, trophyCount, answer.UserTrophyList, initTropy, minTropy),
            quiet: true);
    }

    /// <summary>Closes the popup. Reserved: nothing calls it.</summary>
    public void CloseUI() => Close();

    protected override void OnDestroyed()
    {
        if (isRaising)
        {
            Hurry(false);
        }
    }

    private void ShowPlayer() => PlayerCard.Show(userName, exp, gauge, profileImag);
}
