using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the player and an opponent side by side. The player searches for another one, or starts the fight.</summary>
public class Tov_PvpMatchPage : Tov_PvpPage
{
    private const string Entrance = "PVP_MatchPanel";

    /// <summary>The result code of a search that has failed. The game's own server never sends it, since it always finds somebody.</summary>
    private const int NoMatch = -2200;

    /// <summary>The button that searches another opponent for gold.</summary>
    public PriceButton btnRematch;

    /// <summary>Takes the place of that button in the tiers in which nobody can search again, and says so.</summary>
    public Node noSearch;

    /// <summary>The button that starts the fight, for a ticket or, without one, for gems.</summary>
    public PriceButton btnMatch;

    /// <summary>Stars that tell how strong the opponent is.</summary>
    public Picture[] star = [];

    /// <summary>Says how the fight may end, and who should better lead the squad or, if nobody, which heroes do more damage to the opponent's.</summary>
    public Text weakness;

    /// <summary>The parent of both cards and the buttons. It is hidden until there is an opponent.</summary>
    public Node matchPanel;

    public Tov_PvpMathPlayerUI player, opponent;
    public Animator animator;

    [State]
    public Tov_PvpUser? myInfo, otherInfo;

    [State]
    public Tov_Popup_Ticket_Gem? ticketGemPopup;

    public override void Open()
    {
        base.Open();
        matchPanel.SetActive(false);

        // Without these two, each button would answer by itself when the player can't pay.
        btnRematch.WhenShort = TellNoGold;
        btnMatch.WhenShort = OnBtnMatchStart;
        RequestMatchUser();
    }

    public override void SetInfo()
    {
        bool maySearch = pvpManager.pvpInfo.tier < Tov_PvpManager.NoSearchTier;
        btnRematch.Node.SetActive(maySearch);
        noSearch.SetActive(!maySearch);
        btnRematch.Show(Tov_Property.GoldCoin, pvpManager.SearchPrice);
        if (pvpManager.matchCount > 0)
        {
            btnMatch.Show(Tov_Property.Ticket_PVP, 1);
        }
        else
        {
            btnMatch.Show(Tov_Property.Gem, pvpManager.GemPrice);
        }
    }

    /// <summary>Asks for the opponent with whom the page opens.</summary>
    public virtual void RequestMatchUser() => Search(paid: false);

    /// <summary>Searches another opponent. The button has already checked that there is enough gold.</summary>
    public void OnBtnResearch() => RequestSearchUser();

    /// <summary>Asks for another opponent.</summary>
    public virtual void RequestSearchUser() => Search(paid: true);

    /// <summary>
    /// Tells what the stars mean, what the opponent's first hero does for the squad, and once more what <see cref="weakness"/> says. It answers a press on their
    /// card.
    /// </summary>
    public void TellOpponent()
    {
        int leader = otherInfo?.heroDatas.FirstOrDefault()?.heroId ?? 0;
        string skill = leader == 0 ? "" : Tov_Language.STR("value_leader_skill_theirs", HeroSkillBlock.LeaderText(leader));
        string[] lines = [Tov_Language.STR("value_arena_threat"), skill, weakness.Value];
        Popups.Message(string.Join('\n', lines.Where(static line => line.Length > 0)));
    }

    public void OnBtnMatchStart()
    {
        if (pvpManager.matchCount > 0)
        {
            StartFight();
            return;
        }

        ticketGemPopup = Popups.Open<Tov_Popup_Ticket_Gem>(popup =>
        {
            popup.modeType = Tov_MenuType.Pvp;
            popup.actionOk = GemMatchStart;
        });
    }

    /// <summary>Starts a fight that is paid for with gems. The popup's button has checked them already, so the shortage here is only a safeguard.</summary>
    public void GemMatchStart()
    {
        if (Player.Amount(Tov_Property.Gem) < pvpManager.GemPrice)
        {
            Tov_MainUI.Instance.ShortagePopup((int)Tov_Property.Gem);
        }
        else
        {
            StartFight();
        }
    }

    /// <summary>Makes the player's own side of the match.</summary>
    public void SetPlayer() => myInfo = new Tov_PvpUser
    {
        nickName = Player.nickName,
        guildName = Player.guildManager.guildInfo.guildName,
        tier = pvpManager.pvpInfo.tier,
        battlePoint = pvpManager.pvpInfo.battlePoint,
        rank = pvpManager.pvpInfo.rank,
        leaderSlotCount = pvpManager.pvpInfo.leaderSlot,
        powerScore = pvpManager.pvpInfo.powerScore,
        heroDatas = PlayerSquad.Arena.Heroes,
    };

    /// <summary>Shows the opponent that a search has found, or leaves the page without one.</summary>
    public void SetMatchResult(Tov_NetPvpMatchUser.UserEnemyData? target)
    {
        if (target == null)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.NoOpponentFound));
            Leave();
        }
        else if (bOpen)
        {
            otherInfo = Tov_PvpUser.From(target);
            SetMatchInfo();
        }
    }

    public void SetMatchInfo()
    {
        matchPanel.SetActive(true);
        SetPlayer();
        SetInfo();
        player.SetPlayer(myInfo!);
        opponent.SetPlayer(otherInfo!);
        ArenaTier.ShowStars(star, otherInfo!.star);

        // Who stands in front weighs more than the elements do.
        Tov_InvenHeroData?[] ours = PlayerSquad.Arena.Heroes;
        string hint = DefeatAdvice.AnotherFirst(
            [.. ours.Select(static hero => hero?.heroId ?? 0)],
            ours.OfType<Tov_InvenHeroData>().DistinctBy(static hero => hero.heroId).ToDictionary(static hero => hero.heroId, static hero => hero.level))
            ?? SquadElements.Weakness(otherInfo.heroDatas.Select(static hero => hero?.heroId ?? 0));
        weakness.Value = $"{SquadStrength.OddsAndReason(myInfo!.powerScore, otherInfo.powerScore, otherInfo.star)}\n{hint}".TrimEnd();
        Tov_SoundManager.Play(SoundId.Match);

        // Somebody who keeps pressing mustn't pay for another search by mistake. So its button is off until the cards have landed, and even then Renew
        // lets it ignore a press that follows at once.
        animator.Play(Entrance);
        btnRematch.Get<Button>()!.Interactable = false;
        After(animator.ClipLength(Entrance), () =>
        {
            btnRematch.Get<Button>()!.Interactable = true;
            Stage.Input.Renew(btnRematch.Node);
        });
    }

    /// <summary>Closes the page, and with it its question, since the end of a season may close the page while the question is open.</summary>
    public override void Close()
    {
        ticketGemPopup?.Close();
        player.ClearInfo();
        opponent.ClearInfo();
        base.Close();
    }

    /// <summary>Says that another search costs too much. The sound is that of a search, and not the one of other refusals.</summary>
    private static void TellNoGold()
    {
        Tov_SoundManager.Play(SoundId.Match);
        Popups.Toast(Tov_Language.STR("NET_NOT_ENOUGH_GOLD"));
    }

    private void Search(bool paid) => this.Ask(
        pvpManager.MatchRequest(paid),
        apply: static answer =>
        {
            pvpManager.researchCount = answer.re_find_cnt;
            Player.SetAmount(Tov_Property.GoldCoin, answer.now_money);
        },
        show: answer => SetMatchResult(answer.target_info),
        known: new()
        {
            [NoMatch] = static () => Popups.Toast(Tov_Language.STR("value_pvp_match_error", $"{NoMatch}")),
            [Tov_NetErrorCode.PVP_SEASON_END] = () => Popups.Message(Tov_Language.STR("value_popup_pvp_season_end"))?.closed = () => MenuUI?.RequestPvpInfo(),
        },
        failed: code =>
        {
            // After a paid search that has failed, the opponent on the page is still the right one.
            if (!paid || code == Tov_NetErrorCode.PVP_SEASON_END)
            {
                Leave();
            }
        });

    private void StartFight()
    {
        pvpManager.matchPlayer = otherInfo;

        // The page hands no search over, so the main scene makes one. As it isn't paid for, it finds the same opponent.
        Tov_MainUI.Instance.PvpStart(matchUser: null);
    }

    /// <summary>Goes back to the squad, unless the player has left the page already.</summary>
    private void Leave()
    {
        if (bOpen)
        {
            MenuUI?.ChangePage(Tov_PvpPageType.Formation);
        }
    }
}
