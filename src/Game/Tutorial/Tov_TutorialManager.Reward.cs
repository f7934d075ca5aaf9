using Stagecraft;

namespace Hollin.TovRPG;

// What the end of the main guide brings: a fourth hero, and hearts by letter.
public sealed partial class Tov_TutorialManager
{
    /// <summary>The id of the hero whom the guide gives.</summary>
    public const int RewardHero = 2017;

    /// <summary>The hearts that the guide gives. They are the price of a lucky letter, the shop's draw for hearts.</summary>
    public const int RewardHearts = 50;

    /// <summary>Whether this account has asked for its gifts in this run.</summary>
    [State]
    public bool getReward;

    [State]
    public Tov_Popup_TutorialEnd? tutorialEndPopup;

    /// <summary>Asks the server for both gifts, once.</summary>
    public void GetTutorialReward()
    {
        if (getReward)
        {
            return;
        }

        getReward = true;

        // A player who has lost the connection at the end of the guide may already have one of the two gifts.
        this.Ask(
            new Tov_NetTutorialGotcha { data = new() { general_key = RewardHero } },
            apply: static answer => Welcome(answer.UserGeneral),
            known: new() { [Tov_NetErrorCode.ALREADY_REWARD] = static () => { } });
        this.Ask(
            new Tov_NetTutorialReward(),
            show: _ => TutorialEndPopup(),
            known: new() { [Tov_NetErrorCode.ALREADY_REWARD] = TutorialEndPopup });
    }

    public void TutorialEndPopup()
    {
        if (Tov_MainUI.InstanceOrNone != null)
        {
            tutorialEndPopup = Popups.Open<Tov_Popup_TutorialEnd>(popup => popup.closed = ClosePopup);
        }
    }

    public void CloseEndPopup() => tutorialEndPopup?.Close();

    /// <summary>
    /// Leads to the lobby, whichever way the popup closes. A player who has just come back from the first battle stays on the map, which has more to tell.
    /// </summary>
    public void ClosePopup()
    {
        // In the game only the popup itself calls this, when it has closed already.
        CloseEndPopup();
        if (Tov_MainUI.Instance.curMenu is not Tov_MapMenuUI { IsAnnouncingMissions: true })
        {
            Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Lobby);
        }
    }

    /// <summary>Puts the new hero into the first free slot of the first squad, as the server does.</summary>
    private static void Welcome(UserGeneralData[] rows)
    {
        Player.heroInven.AddHeroes(rows);
        var squad = PlayerSquad.Campaign(index: 0);
        int free = Array.IndexOf(squad.Keys, 0);
        if (free >= 0 && rows is [var hero])
        {
            squad.Set(free, hero.user_general_idx);
        }

        Player.RefreshBattlePoints();
    }
}
