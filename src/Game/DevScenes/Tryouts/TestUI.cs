using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>The controls of the test battle.</summary>
public sealed class TestUI : Tov_UI<TestUI>
{
    /// <summary>The button that casts the hero's skill. It has a <see cref="SkillButton"/> too.</summary>
    public Button skillbtn;

    public Button exitBtn;

    public void BtnStart()
    {
        Log.Info("BtnStart");
        Tov_SceneController.Instance.StartScene();
    }

    /// <summary>Clears the field. The button "Start" then begins another battle.</summary>
    public void BtnReStart()
    {
        Log.Info("BtnReStart");
        Tov_SceneController.Instance.ClearScene();
    }

    public void SetHeroSkill(Tov_Soldier_Hero hero)
    {
        SkillButton skill = skillbtn.Get<SkillButton>()!;
        skill.hero = hero;
        skill.coolTime = hero.skillMan?.ActiveCoolTime() ?? 0;
    }

    public void ShowExitBtn() => exitBtn.Node.SetActive(true);

    /// <summary>Leads back to the lobby.</summary>
    public void GameExit() => Tov_GameManager.Instance.SetMainScene((int)Tov_MenuType.None);

    protected override void OnStarted() => exitBtn.Node.SetActive(false);
}
