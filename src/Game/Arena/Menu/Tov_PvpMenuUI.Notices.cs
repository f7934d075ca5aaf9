using Stagecraft;

namespace Hollin.TovRPG;

// What lies over the menu until the player has seen it: the welcome, a change of the tier, the end of a season.
public partial class Tov_PvpMenuUI
{
    /// <summary>The places in <see cref="tierUps"/>.</summary>
    private const int Rise = 0, Fall = 1;

    /// <summary>The welcome at the player's first visit.</summary>
    public Node contentsUnlock;

    /// <summary>The two notices about a new tier: for a <see cref="Rise"/> and for a <see cref="Fall"/>.</summary>
    public Tov_PvpTierUp[] tierUps = [];

    private Tov_PvpSeasonEndEffect? seasonEnd;

    /// <summary>Closes the welcome, and only then offers the guide, so that the two don't speak at the same time.</summary>
    public void CloseContentsUnlock()
    {
        contentsUnlock.SetActive(false);

        // The second call records the first visit, and after that nobody is offered the guide any more.
        Tov_TutorialManager.Instance.OfferContentsGuide(TutorialType.Pvp);
        Tov_TutorialManager.Instance.IntroduceMode(TutorialType.pvp_End);
    }

    public virtual void SeasonEndEffect() => ShowSeasonEnd("PvpSeasonEnd_Effect");

    protected void ShowSeasonEnd(string template)
    {
        // The season's rules are a popup, which would lie over the notice.
        CloseSeasonInfo();
        seasonEnd = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", template, Node)?.Get<Tov_PvpSeasonEndEffect>();
        seasonEnd?.SetEffect();
    }

    private void ShowNotices()
    {
        bool isFirstVisit = !Tov_TutorialManager.Instance.CheckContentsTutorial((int)TutorialType.pvp_End);
        contentsUnlock.SetActive(isFirstVisit);

        // The last fight has left a 1 here for a higher tier, and a -1 for a lower one.
        int change = Stage.Preferences.GetInt(PreferenceKey.TierResult);
        Stage.Preferences.Set(PreferenceKey.TierResult, 0);

        // The notice about a season's end names the tier too, so the other notice is left out then.
        bool hasSeasonEnded = pvpManager.isSeasonReward;
        if (change != 0 && !hasSeasonEnded)
        {
            Tov_PvpTierUp notice = tierUps[change > 0 ? Rise : Fall];
            notice.SetInfo(pvpManager.pvpInfo.tier);
        }

        if (hasSeasonEnded && !seasonEnd.Exists())
        {
            SeasonEndEffect();
        }
    }

    /// <summary>Closes the uppermost notice. Returns false if none is open.</summary>
    private bool CloseNotice()
    {
        if (seasonEnd.Exists())
        {
            seasonEnd.Closed();
            return true;
        }

        Tov_PvpTierUp? tierNotice = Array.Find(tierUps, static notice => notice.Node.ActiveSelf);
        if (tierNotice != null)
        {
            tierNotice.Close();
            return true;
        }

        if (!contentsUnlock.ActiveSelf)
        {
            return false;
        }

        CloseContentsUnlock();
        return true;
    }
}
