using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>The conductor of the test battle. It begins when its screen says so.</summary>
public sealed class TestSceneController : SceneController<TestSceneController>
{
    protected override void OnStarted()
    {
        sceneGameType = Tov_SceneGameType.Test;
        gameScene = new TestBattle(this);
        SetGameScene();
        bInit = true;
    }

    public override void ClearScene()
    {
        // An empty field must not count as a defeat.
        bStart = false;
        base.ClearScene();
    }
}

/// <summary>The rules of the test battle: each side has a hero and two soldiers, and the side whose hero falls has lost.</summary>
internal sealed class TestBattle(Tov_SceneController controller) : Tov_GameScene(controller)
{
    private static readonly (int Id, Vector2 Place)[] Friends = [(11001, new(-2.5f, -1.5f)), (13001, new(-5.5f, -3))];

    private static readonly (int Id, Vector2 Place)[] Enemies = [(12001, new(4, -1.5f)), (13001, new(7, -3))];

    /// <summary>Whether nobody stands on the field, as before the start and after the field was cleared for another battle.</summary>
    private static bool IsFieldEmpty =>
        Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Player) + Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Enemy) == 0;

    public override void GameStart()
    {
        if (!IsFieldEmpty)
        {
            return;
        }

        TestUI.Instance.SetHeroSkill((Tov_Soldier_Hero)March("hero", 1001, new Vector2(-4, -2.3f), Tov_SideLayer.Player));
        March("hero", 3001, new Vector2(5.5f, -2.3f), Tov_SideLayer.Enemy);
        Array.ForEach(Friends, static unit => March("soldier", unit.Id, unit.Place, Tov_SideLayer.Player));
        Array.ForEach(Enemies, static unit => March("soldier", unit.Id, unit.Place, Tov_SideLayer.Enemy));
        sceneController.bStart = true;
    }

    public override void CheckGameEnd()
    {
        // The enemy comes first, so that the player loses if both heroes fall together.
        sceneController.CheckEnemyWin(total: false);
        sceneController.CheckPlayerWin(total: false);
    }

    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear) => TestUI.Instance.ShowExitBtn();

    private static Tov_Soldier March(string package, int id, Vector2 place, Tov_SideLayer side)
    {
        Node unit = Tov_AssetLoader.Instance.InstantiateFromFile(package, $"{id}")!;
        unit.Position = place;
        Tov_Soldier soldier = TestManager.Enlist(unit, side, asHero: package == "hero");

        // The unit's state machine has to start first.
        soldier.After(0.1f, () => soldier.SetFsmState("move"));
        return soldier;
    }
}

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
