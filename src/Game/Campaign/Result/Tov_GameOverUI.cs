using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A lost stage: how much of the boss was left, a word of advice, and the way back.</summary>
public sealed class Tov_GameOverUI : Component
{
    /// <summary>Where the squad stands, the place in the light first.</summary>
    public Node[] heroPos = [];

    /// <summary>All that tells about the boss.</summary>
    public Node boss;

    public Picture bossFace, bossHealth;
    public Text bossName, bossHealthText;

    [State]
    public Tov_ResultInfo? resultInfo;

    public void SetResult(Tov_ResultInfo info)
    {
        Tov_SoundManager.Play(SoundId.PanelLost);
        resultInfo = info;
        Tov_UserInfo.Instance.scenarioGameOver = true;
        LostCompany.Stand([.. info.heros.Select(static key => Tov_UserInfo.Instance.heroInven.GetItem(key)?.heroId ?? 0)], info.lastHero, heroPos);
        ShowBoss(Tov_UnitManager.Instance.GetBossUnit());
    }

    public void OnBtnExit() => Tov_SceneController.Instance.GameEnd();

    /// <summary>Leads to the heroes, who may have become able to gain a level.</summary>
    public void OnBtnHeroes()
    {
        (Tov_SceneController.Instance.gameScene as Tov_ScenarioScene)?.leavesToHeroes = true;
        OnBtnExit();
    }

    /// <summary>Called when the count-down is over.</summary>
    public void EndGame() => Tov_SceneController.Instance.GameEnd();

    public void Reset() => Node.SetActive(false);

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

/// <summary>Tells the end of the defeat's count-down.</summary>
public sealed class Tov_ContinueCount : Component
{
    public Tov_GameOverUI gameOverUI;

    public void CountEnd() => gameOverUI.EndGame();
}
