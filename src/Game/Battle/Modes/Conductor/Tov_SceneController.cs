using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Conducts a battle, whatever its mode: it sets the stage, lets it begin, watches for its end and plays that end. The rules of the mode
/// decide when the battle is won or lost; its screen shows it.
/// </summary>
public partial class Tov_SceneController : kISingleton<Tov_SceneController>
{
    /// <summary>Damage that counts one in the raid's score.</summary>
    public const int DamagePerScore = 10;

    public Tov_SceneGameType sceneGameType;

    /// <summary>A developer scene, which sets itself up.</summary>
    public bool sceneTest;

    /// <summary>A test of units, without a screen around the battle.</summary>
    public bool characterTest;

    /// <summary>The battle is one of the game's scenes, so it begins and leaves by itself. One that stands alone does neither.</summary>
    public bool sceneManger;

    public Tov_Map? sceneMap;

    /// <summary>Units that a test of units finds in its scene.</summary>
    public Tov_Fsm[] sfsms = [];

    /// <summary>A test scene that somebody else sets up.</summary>
    public bool sceneInit;

    public Tov_GameUI? gameUI;

    // Music, by name.
    public string[] battleBgm = ["bg03", "bg04"];
    public string weekBgm = "bg05";
    public string pvpBgm = "bg07";
    public string powerBgm = "bg08";
    public string topBgm = "bg06";
    public string warBgm = "bg10";
    public SoundClip? battleClip, battleDrums;

    /// <summary>What a slain enemy hero drops, by weight.</summary>
    public Tov_WareItemDictionary herokillItems = [];

    [State]
    public Tov_GameScene? gameScene;

    [State]
    public Tov_CameraControl? camControl;

    /// <summary>The machines of all groups in play.</summary>
    [State]
    public Dictionary<string, List<Tov_Fsm>> activeSFsm = [];

    /// <summary>Everything is in place.</summary>
    [State]
    public bool bInit;

    /// <summary>The battle runs.</summary>
    [State]
    public bool bStart;

    /// <summary>The end has begun: no hit counts any more.</summary>
    [State]
    public bool bWillEnd;

    /// <summary>The player has left.</summary>
    [State]
    public bool bForceEnd;

    [State]
    public bool bAutoPlay;

    [State]
    public bool bAutoLoop;

    [State]
    public bool bAutoSpeed;

    [State]
    public Tov_ResultInfo resultInfo = new();

    public bool SceneEnd => bWillEnd;

    public Tov_ResultInfo ResultInfo => resultInfo;

    /// <summary>The player's heroes cast by themselves.</summary>
    public bool AutoPlay
    {
        get => bAutoPlay;
        set
        {
            bAutoPlay = value;
            Tov_UnitManager.Instance.SetAutoSkill(value);
        }
    }

    /// <summary>The same stage begins anew after each victory.</summary>
    public bool AutoLoop
    {
        get => bAutoLoop;
        set => bAutoLoop = value;
    }

    public bool AutoSpeed
    {
        get => bAutoSpeed;
        set => bAutoSpeed = value;
    }

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>The part of the field that lies before the camera.</summary>
    public virtual Box GetGroundBouns()
    {
        if (!sceneMap.Exists())
        {
            return Node.GetBelow<Tov_Map_Background>()?.groundBounds ?? default;
        }

        Box ground = sceneMap.GroundBouns();
        return new Box(ground.Min + new Vector2(camControl?.Node.Position.X ?? 0, 0), ground.Size);
    }

    /// <summary>Stops the game's clock, and with it everything that happens in a battle.</summary>
    public virtual void Pause(bool bPause)
    {
        bool isFast = sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Raid && bAutoSpeed;
        float pace = isFast ? Tov_GameScene.FastSpeed : 1;
        Stage.Clock.Scale = bPause ? 0 : pace;
    }

    // What units tell.

    public void SetHero(Tov_Soldier_Hero hero)
    {
        if (!characterTest)
        {
            gameUI?.SetHero(hero);
        }
    }

    public void SetHeroSkill(Tov_Soldier_Hero hero) => SetHero(hero);

    public virtual void HeroDamage(float dam, Tov_Soldier_Hero hero)
    {
        if (sceneGameType == Tov_SceneGameType.Scenario)
        {
            resultInfo.getScore += (int)dam;
        }
    }

    /// <param name="dam">Taken by somebody of the enemy's side.</param>
    /// <param name="hero">Who dealt it, if it was a hero.</param>
    public void RaidDamage(float dam, Tov_Soldier_Hero? hero)
    {
        if (sceneGameType == Tov_SceneGameType.Raid)
        {
            resultInfo.getScore += (int)dam / DamagePerScore;
            gameUI?.SetDamage(hero?.uiSlotNumber ?? -1, (int)dam);
        }
    }

    public void HeroDead() => resultInfo.heroDead++;

    public void HeroDeadRevival() => resultInfo.heroDead--;

    // The frame

    protected override void OnStarted()
    {
        if (sceneTest && !sceneInit)
        {
            Init(sceneGameType);
        }
    }

    protected override void OnUpdate()
    {
        if (!bInit)
        {
            return;
        }

        // A battle doesn't go on unseen, even if it has begun since the player left. Coming back, the player finds the pause panel.
        if (Stage.IsAway && bStart && sceneGameType != Tov_SceneGameType.Intro)
        {
            gameUI?.PauseGame();
        }

        gameScene?.CheckGameEnd();
        if (Stage.Input.IsHeld)
        {
            Tov_MapObjectManager.Instance.TouchObjectCheck();
        }

        if (sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro)
        {
            Tov_ItemManager.Instance.Run();
        }
    }
}
