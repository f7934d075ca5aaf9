using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// From the empty stage to the fight. Init calls what follows, in the order of this file. When the player can see the field, GameStart begins the fight.
// The rules of the mode then let the groups move.
public partial class Tov_SceneController
{
    /// <summary>Sets up a battle. What is missing is left out, so that the player can at least leave.</summary>
    public void Init(Tov_SceneGameType gameType)
    {
        sceneGameType = gameType;
        ForgetLateFalls();
        SetGameUI();
        SetGameScene();
        PlayMusic();
        if (gameType == Tov_SceneGameType.Scenario && !sceneTest)
        {
            // A test belongs to no chapter, and keeps the chances of its template.
            WeighHeroDrops();
        }

        MapLoad();
        Tov_EventManager.Instance.Init();

        // The story of the intro begins its battle itself.
        if (gameType != Tov_SceneGameType.Intro)
        {
            // This is false in a developer's scene, whose battle doesn't begin by itself.
            sceneManger = Tov_GameManager.Instance.scenManager;
            if (sceneManger)
            {
                StartRoutine(GameStart());
            }
        }

        bInit = true;
    }

    /// <summary>Resets the counters of fallen heroes and bosses. Somebody may still have fallen in the last battle after its report.</summary>
    private static void ForgetLateFalls() =>
        Tov_UserInfo.Instance.missionManager.killHero = Tov_UserInfo.Instance.missionManager.killBoss = 0;

    /// <summary>Makes the mode's screen, unless the scene has one.</summary>
    public virtual void SetGameUI()
    {
        if (gameUI == null && BattleModeAttribute.Of(sceneGameType).Screen is { } screen)
        {
            gameUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", screen)?.Get<Tov_GameUI>();
        }

        gameUI?.Init();
    }

    /// <summary>Makes the mode's rules and the field.</summary>
    public virtual void SetGameScene()
    {
        gameScene = BattleModeAttribute.Of(sceneGameType).MakeRules(this);
        SetField();
    }

    /// <summary>Loads the map unless the scene has one, finds the camera, and then lets the rules set themselves up.</summary>
    protected void SetField()
    {
        if (!sceneMap.Exists())
        {
            LoadMap();
        }

        camControl = Node.GetBelow<Tov_CameraControl>();
        gameScene?.Init();
    }

    /// <summary>Takes the map that the mode's rules bring.</summary>
    public virtual void LoadMap()
    {
        if (gameScene?.Load() is { } map)
        {
            map.SetParent(Node, keepWorld: false);
            map.LocalPosition = Vector2.Zero;
            sceneMap = map.Get<Tov_Map>();
            Units.playerUnits = map.Find("Player");
            Units.enemyUnits = map.Find("Enemy");
        }
    }

    /// <summary>Plays the tune of the land or, if it has none, that of the mode.</summary>
    private void PlayMusic()
    {
        LandMusic? land = sceneMap.Exists() ? sceneMap.Get<LandMusic>() : null;
        if (land != null)
        {
            battleClip = land.tune;
        }
        else if (ModeTune() is { } name)
        {
            battleClip = Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", name);
        }

        battleDrums = land?.drums;
        Tov_SoundManager.Instance.PlayMusic(battleClip, battleDrums);
    }

    /// <summary>The tune of the mode. The campaign has several, of which one is drawn.</summary>
    private string? ModeTune() => sceneGameType switch
    {
        Tov_SceneGameType.Scenario => battleBgm.Length == 0 ? null : battleBgm[Chance.Whole(0, battleBgm.Length)],
        Tov_SceneGameType.PVP => pvpBgm,
        Tov_SceneGameType.Raid => powerBgm,
        Tov_SceneGameType.Top => topBgm,
        Tov_SceneGameType.War => warBgm,
        Tov_SceneGameType.Week or Tov_SceneGameType.Intro => weekBgm,
        _ => null,
    };

    /// <summary>
    /// Takes over the chapter's chances of what enemy heroes drop. The last sheet of the table has them, in the order in which the scene's template names
    /// the kinds of drops.
    /// </summary>
    protected void WeighHeroDrops()
    {
        int chapter = Tov_UserInfo.Instance.scenarioManager.CurSelectChapter + 1;
        float[] chances = Tov_Data.Instance.GetDropItemData(DropItem.LastSheet, chapter)?.chance ?? [];
        foreach ((Tov_ItemType kind, float chance) in herokillItems.Keys.ToArray().Zip(chances))
        {
            herokillItems[kind] = chance;
        }
    }

    /// <summary>Puts both sides on the map, and tells rules and screen.</summary>
    public virtual void MapLoad()
    {
        sceneMap?.StartLoad();
        gameScene?.Ready();
        gameUI?.GameReady();
    }

    /// <summary>Begins the fight when the player can see the field.</summary>
    protected IEnumerator<Wait> GameStart()
    {
        // The screen has read the player's choice, but the heroes are in play only now. In the other modes there is none: in duels they always cast by
        // themselves, and in the weekday dungeons never.
        if (sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Raid or Tov_SceneGameType.Top)
        {
            Units.SetAutoSkill(bAutoPlay);
        }

        var pictures = new PictureWait(Stage);
        while (!pictures.IsOver)
        {
            yield return Wait.Frame;
        }

        yield return Wait.Seconds(BattleModeAttribute.Of(sceneGameType).StartDelay);

        if (IsGuided)
        {
            // Here a guide could speak before the fight. The present one doesn't.
            Tov_TutorialManager.Instance.actionGameReady?.Invoke();
        }

        StartScene();
    }

    /// <summary>Begins the fight.</summary>
    public virtual void StartScene()
    {
        bWillEnd = false;
        if (!characterTest)
        {
            gameUI?.GameStart();
        }

        resultInfo.record.Begin(Units);
        gameScene?.GameStart();
        sceneMap?.GameStart();
    }
}
