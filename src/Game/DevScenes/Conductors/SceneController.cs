using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A base for conductors with a shorter set-up, whose steps a subclass overrides. No battle of the game runs on it, only the developers' test battle. It
/// derives from the game's conductor, so units find it as <c>Tov_SceneController.Instance</c> and only the steps that differ stand here.
/// </summary>
public abstract class SceneController<T> : Tov_SceneController
    where T : SceneController<T>, new()
{
    private const float BossFadeSeconds = 1;

    public static new T Instance => Stage.Current.Service<T>();

    /// <summary>
    /// Sets the battle up and begins it. The scene must have given <c>gameScene</c> its rules. Reserved: no scene calls it. The test battle
    /// begins only when a button is pressed, and takes the steps that it needs by itself.
    /// </summary>
    public virtual void Init()
    {
        Tov_SoundManager.Instance.PlayMusic(battleClip);
        SetGameUI();
        SetGameScene();
        MapLoad();
        Tov_EventManager.Instance.Init();
        bInit = true;
        Begin();
    }

    public override void SetGameUI() => gameUI?.Init();

    public override void SetGameScene() => SetField();

    /// <summary>Places nobody: a subclass that wants the map's units loads them here.</summary>
    public override void MapLoad()
    {
    }

    public virtual void Begin() => StartScene();

    /// <summary>Starts the rules and the map, but not the screen.</summary>
    public override void StartScene()
    {
        bWillEnd = false;
        gameScene?.GameStart();
        sceneMap?.GameStart();
    }

    /// <summary>Only clears the field. A subclass may begin another battle.</summary>
    public override void ClearScene() => ClearField();

    public override void Pause(bool bPause) => Stage.Clock.Scale = bPause ? 0 : 1;

    /// <summary>Counts the damage of a blow by one of the player's heroes, before the target's defence.</summary>
    public override void HeroDamage(float dam, Tov_Soldier_Hero hero) => resultInfo.getScore += (int)dam;

    /// <summary>Gives a hero its place on the screen. Reserved: nothing calls it.</summary>
    public void SetHeroUI(Tov_Soldier_Hero hero) => gameUI?.SetHero(hero);

    /// <summary>Stays in the scene: a subclass says where the player goes.</summary>
    public override void GameEnd()
    {
    }

    protected override void OnCreated() => Log.Info($"{typeof(T).Name} created");

    protected override IEnumerator<Wait> DelayEnd(bool success, Node? boss) => PlayEnd(success, boss, BossFadeSeconds);
}
