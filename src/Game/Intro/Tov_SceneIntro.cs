using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The opening, for new players and for those who want to see it again.</summary>
public sealed class Tov_SceneIntro : kScene
{
    /// <summary>The seconds between the end of the load and the opening.</summary>
    private const float Breath = 0.5f;

    /// <summary>The preferences that belong to this device and not to the account, so they stay when a new account begins.</summary>
    private static readonly string[] Settings =
    [
        PreferenceKey.MusicVolume,
        PreferenceKey.EffectVolume,
        PreferenceKey.BackgroundSound,
        PreferenceKey.Vibration,
        PreferenceKey.Push,
        PreferenceKey.NightPush,
        PreferenceKey.Language,
        PreferenceKey.LastProvider,
        PreferenceKey.SignInOffered,
    ];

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
            ForgetAccount(Stage.Current.Preferences);
        }

        Stage.Current.Find<Tov_IntroSceneController>()?.Init();
    }

    /// <summary>
    /// Deletes what belonged to an earlier account. Other accounts of the save can still be played, so the device goes on knowing how they sign in.
    /// </summary>
    private static void ForgetAccount(Preferences preferences)
    {
        bool hasOthers = !Stage.Current.Service<DesktopPublisher>().HasNobody;
        preferences.DeleteAllBut(key => Settings.Contains(key) || (hasOthers && KnownLogins.IsKey(key)));

        // On a new player's first day nothing in the shop is new.
        preferences.Set(PreferenceKey.ShopSeenDay, Stage.Current.Clock.Now.Day);
    }
}
