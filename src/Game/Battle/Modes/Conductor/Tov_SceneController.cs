using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Conducts a battle of any mode: it sets the battle up, begins it, and plays its end. The rules of the mode decide when the battle is won or lost,
/// and the mode's screen shows it.
/// </summary>
public partial class Tov_SceneController : kISingleton<Tov_SceneController>
{
    /// <summary>The damage that counts one in the raid's score.</summary>
    public const int DamagePerScore = 10;

    public Tov_SceneGameType sceneGameType;

    /// <summary>
    /// Whether the battle is one of the game's scenes, and not a developer's. Then it begins by itself and leads back to a menu at its end. Once it has led
    /// back, this is false.
    /// </summary>
    public bool sceneManger;

    public Tov_Map? sceneMap;

    public Tov_GameUI? gameUI;

    // The names of the tunes for the campaign, for dungeons and the intro, for the arena, the raid, the towers and the guild war.
    public string[] battleBgm = ["bg03", "bg04"];
    public string weekBgm = "bg05";
    public string pvpBgm = "bg07";
    public string powerBgm = "bg08";
    public string topBgm = "bg06";
    public string warBgm = "bg10";

    /// <summary>The tune that plays, and the drums that a fight adds to it.</summary>
    public SoundClip? battleClip, battleDrums;

    /// <summary>What a fallen enemy hero drops, with the weight of each thing.</summary>
    public Tov_WareItemDictionary herokillItems = [];

    [State]
    public Tov_GameScene? gameScene;

    [State]
    public Tov_CameraControl? camControl;

    /// <summary>The state machines of all groups in play, by the groups' names.</summary>
    [State]
    public Dictionary<string, List<Tov_Fsm>> activeSFsm = [];

    // These three tell together how far the battle is:
    //
    // bInit  bStart  bWillEnd
    // no     no      no        It is being set up.
    // yes    no      no        Everything is set up, but the fight hasn't begun.
    // yes    yes     no        The fight goes on.
    // yes    no      yes       The fight is decided. Its end or its result is shown.

    /// <summary>Whether everything is set up.</summary>
    [State]
    public bool bInit;

    /// <summary>
    /// Whether the battle is running. <see cref="StartPlay"/> sets it in the campaign if there is a squad. Otherwise the mode's rules do.
    /// <see cref="EndScene"/> clears it.
    /// </summary>
    [State]
    public bool bStart;

    /// <summary>Whether the end has begun, so that no hit counts any more.</summary>
    [State]
    public bool bWillEnd;

    /// <summary>Whether the player has left.</summary>
    [State]
    public bool bForceEnd;

    // What the player has chosen. Set them by the properties below: AutoPlay also tells the heroes.

    [State]
    public bool bAutoPlay;

    [State]
    public bool bAutoLoop;

    [State]
    public bool bAutoSpeed;

    [State]
    public Tov_ResultInfo resultInfo = new();

    /// <inheritdoc cref="bWillEnd"/>
    public bool SceneEnd => bWillEnd;

    /// <summary>What the battle has brought so far.</summary>
    public Tov_ResultInfo ResultInfo => resultInfo;

    /// <summary>Whether the player's heroes cast by themselves.</summary>
    public bool AutoPlay
    {
        get => bAutoPlay;
        set
        {
            bAutoPlay = value;
            Tov_UnitManager.Instance.SetAutoSkill(value);
        }
    }

    /// <summary>Whether the same stage begins again after each victory.</summary>
    public bool AutoLoop
    {
        get => bAutoLoop;
        set => bAutoLoop = value;
    }

    /// <summary>Whether the battle runs faster.</summary>
    public bool AutoSpeed
    {
        get => bAutoSpeed;
        set => bAutoSpeed = value;
    }

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>Whether the guide to the first stages still leads the player. <see cref="TutorialType.Stage"/> is the last of its steps.</summary>
    private static bool IsGuided => Tov_TutorialManager.Instance.curTutorialType <= TutorialType.Stage;

    /// <summary>The ground around the camera: as large as the map's own ground, but it moves with the camera.</summary>
    public virtual Box GetGroundBouns()
    {
        if (!sceneMap.Exists())
        {
            // A developer's scene may have land without a map. The ground of such land stays where it is.
            return Node.GetBelow<Tov_Map_Background>()?.groundBounds ?? default;
        }

        Box ground = sceneMap.GroundBouns();
        return new Box(ground.Min + new Vector2(camControl?.Node.Position.X ?? 0, 0), ground.Size);
    }

    /// <summary>Stops the game's clock, and with it everything that happens in a battle, or lets it go on at the speed that the player has chosen.</summary>
    public virtual void Pause(bool bPause)
    {
        if (bPause)
        {
            // Toasts would stay while the clock stands still.
            Tov_MessageManager.Instance.ClearToasts();
        }

        // The screens of duels and towers set their own speed after a pause.
        bool isFast = bAutoSpeed && sceneGameType is (Tov_SceneGameType.Scenario or Tov_SceneGameType.Raid);
        float pace = isFast ? Tov_GameScene.FastSpeed : 1;
        Stage.Clock.Scale = bPause ? 0 : pace;
    }

    // What units report to the conductor

    /// <summary>Gives a hero its slot on the screen.</summary>
    public void SetHero(Tov_Soldier_Hero hero)
    {
        if (!characterTest)
        {
            gameUI?.SetHero(hero);
        }
    }

    /// <summary>Does the same as <see cref="SetHero"/>. Only a formation of the opening calls it, which places nobody in the present game.</summary>
    public void SetHeroSkill(Tov_Soldier_Hero hero) => SetHero(hero);

    /// <summary>
    /// Counts the damage of the player's heroes in the campaign, as it left them: before defence, and even if a shot has hit nobody. No screen shows this score.
    /// </summary>
    public virtual void HeroDamage(float dam, Tov_Soldier_Hero hero)
    {
        if (sceneGameType == Tov_SceneGameType.Scenario)
        {
            resultInfo.getScore += (int)dam;
        }
    }

    /// <summary>Counts and shows damage in a raid.</summary>
    /// <param name="dam">What a unit of the enemy takes: a whole blow, before the unit's defence, or the loss by something else, such as poison.</param>
    /// <param name="hero">The hero who has struck, or null for everything else.</param>
    public void RaidDamage(float dam, Tov_Soldier_Hero? hero)
    {
        if (sceneGameType == Tov_SceneGameType.Raid)
        {
            resultInfo.getScore += (int)dam / DamagePerScore;

            // -1 is no slot. It stands for damage that doesn't come from a hero's blow.
            gameUI?.SetDamage(hero?.uiSlotNumber ?? -1, (int)dam);
        }
    }

    /// <summary>Counts a fallen hero of the player.</summary>
    public void HeroDead() => resultInfo.heroDead++;

    /// <summary>Takes one fallen hero off the count, since it comes back to life.</summary>
    public void HeroDeadRevival() => resultInfo.heroDead--;

    // What the stage calls: once at the start, and then in each frame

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

        // A battle pauses while its window is minimised or a popup lies over it, even if it has only begun since then. A player who comes back finds the pause
        // panel.
        bool mustWait = Stage.IsAway || Tov_MessageManager.InstanceOrNone is { IsPopupOpen: true };
        if (mustWait)
        {
            Interrupt();
        }

        gameScene?.CheckGameEnd();
        if (Stage.Input.IsHeld)
        {
            Tov_MapObjectManager.Instance.TouchObjectCheck();
        }

        // Only these battles have drops.
        if (sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro)
        {
            Tov_ItemManager.Instance.Run();
        }
    }

    /// <summary>Pauses the fight because the player can't see or lead it. The opening has no pause.</summary>
    public void Interrupt()
    {
        if (bStart && sceneGameType != Tov_SceneGameType.Intro)
        {
            gameUI?.PauseGame();
        }
    }

    // For scenes in which developers try something

    /// <summary>Whether there are units without a battle's screen around them, as in a test of units. The title has such a conductor too.</summary>
    public bool characterTest;

    /// <summary>Whether the battle sets itself up when its scene starts, for developers. No scene wants that.</summary>
    public bool sceneTest;

    /// <summary>Whether a battle with <see cref="sceneTest"/> waits all the same until other code sets it up. Reserved: nothing sets this.</summary>
    public bool sceneInit;

    /// <summary>The state machines of the units that a test of units finds in its scene. No scene names any.</summary>
    public Tov_Fsm[] sfsms = [];

    /// <summary>Puts the units of a test of units in play. Reserved: nothing calls it.</summary>
    public void TestAddUnit()
    {
        if (!characterTest)
        {
            return;
        }

        Units.ClearUnit();
        foreach (Tov_Fsm machine in sfsms)
        {
            bool isHero = machine.Get<Tov_Unit>() is { unitType: Tov_UnitType.HERO };
            Units.AddUnit(machine.Node, isHero);
            if (isHero && machine.Node.Layer == (int)Tov_SideLayer.Enemy && machine.Get<Tov_Soldier_Hero>() is { } hero)
            {
                hero.autoSkill = true;
            }
        }
    }
}
