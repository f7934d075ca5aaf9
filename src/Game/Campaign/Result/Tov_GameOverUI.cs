using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen after a lost stage. It shows how much health the boss had left, gives advice, and leads back or into the stage once more.</summary>
public sealed class Tov_GameOverUI : Component
{
    /// <summary>The places of the squad, beginning with the one in the light.</summary>
    public Node[] heroPos = [];

    /// <summary>The parent of everything that tells about the boss.</summary>
    public Node boss;

    public Picture bossFace, bossHealth;
    public Text bossName, bossHealthText;

    /// <summary>Says why the fight was lost, and what helps.</summary>
    public Text advice;

    /// <summary>The button that plays the stage once more, with its price.</summary>
    public PriceButton again;

    /// <summary>The label of the green button, which names where the player finds what helps.</summary>
    public Text help;

    /// <summary>
    /// Whether other heroes could fill the squad's empty places or make it clearly stronger. The green button then leads to the squad, and else to the heroes.
    /// </summary>
    private bool leadsToSquad;

    /// <summary>The result that shows. Reserved: nothing reads it.</summary>
    [State]
    public Tov_ResultInfo? resultInfo;

    /// <summary>Shows the squad, with the hero who fell last in the light, and the boss.</summary>
    public void SetResult(Tov_ResultInfo info)
    {
        Tov_SoundManager.Play(SoundId.PanelLost);
        resultInfo = info;

        // Reserved: nothing reads this.
        Tov_UserInfo.Instance.scenarioGameOver = true;
        int[] heroes = [.. info.heros.Select(static key => Tov_UserInfo.Instance.heroInven.GetItem(key)?.heroId ?? 0)];
        LostCompany.Stand(heroes, info, heroPos, advice);
        ShowBoss(Tov_UnitManager.Instance.GetBossUnit());
        var squad = PlayerSquad.Campaign(Tov_UserInfo.Instance.scenarioSquad);
        leadsToSquad = EmptyPlaces.Fillable(squad) > 0 || EmptyPlaces.BestPower() > SquadRules.Power(squad.Heroes) * SquadRules.ClearlyStronger;
        help.Value = Tov_Language.STR_UI(leadsToSquad ? "Text_lineup" : "Text_menu_hero");
        again.Show(Tov_Property.Ticket, Tov_UserInfo.Instance.scenarioManager.SelectedTickets);
        again.WhenShort = static () => Popups.Message(WaitingMail.TellTickets(Tov_Language.STR(MessageKey.NotEnoughTickets)));
    }

    public void OnBtnExit() => Tov_SceneController.Instance.GameEnd();

    /// <summary>Begins the same stage again with the same squad.</summary>
    public void OnBtnAgain() => Tov_SceneController.Instance.ClearScene();

    /// <summary>Leads to the heroes, who may have become able to gain a level, or to the squad of this stage if others should fight in it.</summary>
    public void OnBtnHeroes()
    {
        if (leadsToSquad)
        {
            Tov_UserInfo.Instance.scenarioManager.opensSquad = true;
        }
        else
        {
            (Tov_SceneController.Instance.gameScene as Tov_ScenarioScene)?.leavesToHeroes = true;
        }

        OnBtnExit();
    }

    /// <summary>Leaves the battle when the count-down is over.</summary>
    public void EndGame() => Tov_SceneController.Instance.GameEnd();

    public void Reset() => Node.SetActive(false);

    /// <summary>Lets the back key close a message that lies over this screen. Where none does, the key presses the button that leaves.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.Back)
        {
            Tov_MessageManager.Instance.BackKey();
        }
    }

    /// <summary>Shows how much health the boss has left, if there is one.</summary>
    private void ShowBoss(Tov_Soldier_Hero? unit)
    {
        boss.SetActive(unit != null);
        if (unit != null)
        {
            float health = Math.Max(0, unit.status.health), most = unit.MaxHp();
            bossFace.Sprite = HeroPortrait.Small(unit.unit.id);
            bossName.Value = Tov_Language.STR("value_boss_left", HeroPortrait.Name(unit.unit.id));
            bossHealth.Fill = health / most;
            bossHealthText.Value = Format.Fraction((int)health, (int)most);
        }
    }
}

/// <summary>The count-down after a defeat. Its clip calls <see cref="CountEnd"/> at the end.</summary>
public sealed class Tov_ContinueCount : Component
{
    public Tov_GameOverUI gameOverUI;

    public void CountEnd() => gameOverUI.EndGame();
}
