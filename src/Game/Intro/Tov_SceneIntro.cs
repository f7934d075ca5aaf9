using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The opening, for new players and for those who want to see it again.</summary>
public sealed class Tov_SceneIntro : kScene
{
    /// <summary>The seconds between the end of the load and the opening.</summary>
    private const float Breath = 0.5f;

    public override void Init(int id)
    {
        base.Init(id);
        sceneName = "IntroScene";
    }

    public override IEnumerator<Wait> LoadScene()
    {
        // The loading screen shows before the work begins.
        yield return Wait.Frame;
        SceneLoad load = Stage.Current.Scenes.Load(sceneId);
        while (!load.IsDone)
        {
            Tov_GameManager.Instance.LoadingProgress(load.Progress);
            yield return Wait.Frame;
        }

        yield return Wait.Seconds(Breath);
        Tov_GameManager.Instance.EndLoadingUI();
        if (Tov_UserInfo.Instance.userKey <= 0)
        {
            // A new account begins. Whoever only watches the opening again keeps everything.
            LeaveAccount(Stage.Current.Preferences);
        }

        Stage.Current.Find<Tov_IntroSceneController>()?.Init();
    }

    /// <summary>Forgets the account that was played last, or puts aside what belongs to it if the save still has accounts.</summary>
    private static void LeaveAccount(Preferences preferences)
    {
        AccountPreferences.TurnTo(preferences, userKey: 0);
        AccountPreferences.Forget(preferences, hasOthers: !Stage.Current.Service<DesktopPublisher>().HasNobody);

        // On a new player's first day nothing in the shop is new.
        preferences.Set(PreferenceKey.ShopSeenDay, Stage.Current.Clock.Now.Day);
    }
}
