using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Conducts a battle, whatever its mode.</summary>
public sealed class Tov_SceneController : kISingleton<Tov_SceneController>
{
    public Tov_SceneGameType sceneGameType;

    /// <summary>A test of units, without a screen around the battle.</summary>
    public bool characterTest;

    public Tov_Map? sceneMap;
    public Tov_GameUI? gameUI;

    /// <summary>What a slain enemy hero drops, by weight.</summary>
    public Tov_WareItemDictionary herokillItems = [];

    [State]
    public Tov_GameScene? gameScene;

    [State]
    public Tov_CameraControl? camControl;

    /// <summary>The machines of all groups in play.</summary>
    [State]
    public Dictionary<string, List<Tov_Fsm>> activeSFsm = [];

    [State]
    public bool bStart;

    /// <summary>The end has begun: no hit counts any more.</summary>
    [State]
    public bool bWillEnd;

    public Tov_ScenarioUI? ScenarioUI =>
        sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro ? gameUI as Tov_ScenarioUI : null;

    /// <summary>The field as it lies before the camera.</summary>
    public Box GetGroundBouns()
    {
        if (!sceneMap.Exists())
        {
            return default;
        }

        Box ground = sceneMap.GroundBouns();
        return new Box(ground.Min + new System.Numerics.Vector2(camControl?.Node.Position.X ?? 0, 0), ground.Size);
    }

    /// <summary>The scene has loaded: a battle of this mode begins.</summary>
    public void Init(Tov_SceneGameType mode) => sceneGameType = mode;

    public void StartScene()
    {
    }

    public void FSMPlay(string group)
    {
    }

    public void SetHero(Tov_Soldier_Hero hero)
    {
    }

    public void SetHeroSkill(Tov_Soldier_Hero hero)
    {
    }

    /// <summary>Fades the land behind the battle.</summary>
    public void ChangeSceneColor(float r, float g, float b, float a)
    {
    }

    public void HeroDamage(float dam, Tov_Soldier_Hero hero)
    {
    }

    public void RaidDamage(float dam, Tov_Soldier_Hero? hero)
    {
    }

    public void HeroDead()
    {
    }

    public void HeroDeadRevival()
    {
    }

    public void ScenarioBossKill(Node target, Tov_Soldier soldier)
    {
    }
}
