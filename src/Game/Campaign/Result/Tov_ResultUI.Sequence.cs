using Stagecraft;

namespace Hollin.TovRPG;

// What the result shows one after the other. The methods stand in the order in which they run, and each one leads to the next: StarStart shows the heroes
// and the stars, StarAnimEnd the heroes' experience, HeroLevelUp leads to RewardAnimEnd with the reward of a first victory, and End gives the buttons.
public sealed partial class Tov_ResultUI
{
    /// <summary>Game seconds for which a repeated stage shows its result: usually, and with the reward of a first victory.</summary>
    private const float LoopTime = 5, FirstLoopTime = 7;

    /// <summary>The seconds from the heroes to the stars.</summary>
    private const float StarDelay = 1;

    /// <summary>Shows the heroes, and then the stars.</summary>
    public IEnumerator<Wait> StarStart()
    {
        // The row of heroes has only just been made, and starts in the next frame.
        yield return Wait.Frame;

        // The heroes leave the field in the frame in which they stand on this screen.
        Tov_UnitManager.Instance.playerUnits?.SetActive(false);
        if (resultBackUI.Exists())
        {
            Tov_Inventory_Hero heroes = Player.heroInven;
            resultBackUI.levelUpEffect = levelUpEffect;
            resultBackUI.SetHero([.. resultInfo.heros.Select(heroes.GetItem).OfType<Tov_InvenHeroData>()], resultInfo.getHeroExp);
            resultBackUI.gaugesDoneAction = HeroLevelUp;

            // The experience may have brought a hero to the level that the guide asks for.
            Player.missionManager.CheckGuideGoal();
        }

        yield return Wait.Seconds(StarDelay);
        starEvent.SetStar(resultInfo.star);
    }

    /// <summary>Goes on with the heroes' experience after the stars. <see cref="starEvent"/> calls it when their clip has ended.</summary>
    public void StarAnimEnd()
    {
        if (!introResult && resultInfo.star < Tov_Data.StarsInStage)
        {
            starHint.Value = Tov_Language.STR("value_stage_stars");
            starHint.Node.Parent!.SetActive(true);
        }

        if (resultBackUI.Exists())
        {
            // This lets the gauges run. At their end gaugesDoneAction calls this screen's own HeroLevelUp.
            resultBackUI.StartRoutine(resultBackUI.HeroLevelUp());
        }
        else
        {
            HeroLevelUp();
        }
    }

    /// <summary>Goes on after the heroes' experience. The opening's battle has no reward.</summary>
    public void HeroLevelUp()
    {
        if (introResult)
        {
            End();
        }
        else
        {
            RewardAnimEnd();
        }
    }

    /// <summary>Shows the reward of a first victory and the buttons. A stage that is being repeated begins again after a while.</summary>
    public void RewardAnimEnd()
    {
        bool hasFirstReward = resultInfo.rewardType > 0;
        if (hasFirstReward)
        {
            firstReward.SetActive(true);
            firstReward.Get<Tov_ScenarioFirstReward>()?.SetReward(resultInfo.rewardType, resultInfo.rewardCount);
        }

        End();
        if (Conductor.AutoLoop)
        {
            repeats.SetActive(Player.ticket >= scenarioTicket);
            After(hasFirstReward ? FirstLoopTime : LoopTime, Repeat);
        }
    }

    /// <summary>Leaves the battle.</summary>
    public void OnBtnExit()
    {
        if (buttonEnable)
        {
            // A repetition that is due meanwhile must not begin.
            buttonEnable = false;
            Conductor.GameEnd();
        }
    }

    /// <summary>Begins the same stage again, if there are tickets for it.</summary>
    public void GameRestart()
    {
        if (!buttonEnable)
        {
            return;
        }

        if (Player.ticket >= scenarioTicket)
        {
            // It clears the field and then asks for another battle.
            Conductor.ClearScene();
        }
        else
        {
            Popups.Message(WaitingMail.TellTickets(Tov_Language.STR(MessageKey.NotEnoughTickets)));
        }
    }

    /// <summary>Lets the player go on, since everything has been shown.</summary>
    private void End()
    {
        ShowButtons(true);
        buttonEnable = true;
    }

    /// <summary>Plays the stage again by itself. When the tickets are gone, the switch for that goes off.</summary>
    private void Repeat()
    {
        if (!buttonEnable || !Conductor.AutoLoop)
        {
            return;
        }

        if (Player.ticket >= scenarioTicket)
        {
            GameRestart();
        }
        else
        {
            Conductor.ScenarioUI?.OnLoopButton();
        }
    }

    /// <summary>Tells that the stage can't be repeated. Reserved: nothing calls it; the button calls <see cref="GameRestart"/>.</summary>
    public void OnBtnRestart() => Popups.Message(Tov_Language.STR("Text_not_possible"));
}
