using Stagecraft;

namespace Hollin.TovRPG;

// Sign-ins at the login providers, for the title and the options.
public sealed partial class Tov_GameManager
{
    private static readonly string[] FacebookPermissions = ["public_profile", "email"];

    /// <summary>The name under which Google knows the game.</summary>
    public string webClientId = "tov-desktop";

    /// <summary>The player's id at the provider, from the last sign-in that succeeded.</summary>
    [State]
    public string loginUserId = "";

    private Action? actionLoginSuccess;
    private Action? actionLoginFailed;
    private Action? actionLoginCancel;

    /// <summary>Whether the player has asked for a sign-in at Facebook. If that service wasn't ready yet, <see cref="OnInitComplete"/> signs in.</summary>
    private bool isfacebooklogin;

    public void FBLogin(Action success, Action failed, Action cancel)
    {
        Remember(success, failed, cancel);
        isfacebooklogin = true;
        if (FacebookSignIn.Instance.IsInitialised)
        {
            FacebookSignIn.Instance.SignIn(FacebookPermissions, HandleResult);
        }
        else
        {
            FacebookSignIn.Instance.Initialise(OnInitComplete, OnGameShown);
        }
    }

    /// <summary>Signs in at Google. The actions run on a worker thread, so they may only set a flag for the main thread.</summary>
    public void GoogleLogin(Action success, Action failed, Action cancel)
    {
        Remember(success, failed, cancel);
        GoogleSignIn google = GoogleSignIn.Instance;
        google.Configuration ??= new GoogleConfiguration(webClientId, RequestIdToken: true, UseGameSignIn: false, ForceTokenRefresh: true);
        google.SignIn(answer =>
        {
            if (answer.Error != null)
            {
                Log.Info($"The Google sign-in failed. {answer.Error}");

                // Nothing of the failed sign-in may stay.
                google.SignOut();
            }

            HandleResult(answer);
        });
    }

    public void AppleLogin(Action success, Action failed, Action cancel)
    {
        // By the rules of the game a sign-in that has failed here counts as one that the player has cancelled.
        Remember(success, cancel, cancel);
        AppleSignIn.Instance.SignIn(answer =>
        {
            if (answer.Error != null)
            {
                Log.Info($"Errors occurred: {answer.Error}");
            }

            HandleResult(answer);
        });
    }

    public void FacebookLogout() => FacebookSignIn.Instance.SignOut();

    public void GoogleLogout() => GoogleSignIn.Instance.SignOut();

    /// <summary>
    /// Runs when Facebook's service is ready, which <see cref="OnStarted"/> sees to at the start of the program. If Facebook remembers the player from an
    /// earlier run, the sign-in has succeeded already.
    /// </summary>
    private void OnInitComplete()
    {
        if (FacebookSignIn.Instance.UserId is { Length: > 0 } known)
        {
            loginUserId = known;

            // At the start of the program nobody has asked for a sign-in yet, so there is no action.
            actionLoginSuccess?.Invoke();
            return;
        }

        FacebookSignIn.Instance.ActivateApp();
        if (isfacebooklogin)
        {
            FacebookSignIn.Instance.SignIn(FacebookPermissions, HandleResult);
        }
    }

    private static void OnGameShown(bool shown) => Log.Info($"The game is {(shown ? "uncovered" : "covered")}.");

    private void Remember(Action success, Action failed, Action cancel) =>
        (actionLoginSuccess, actionLoginFailed, actionLoginCancel) = (success, failed, cancel);

    private void HandleResult(SignInAnswer answer)
    {
        switch (answer.Outcome)
        {
            case SignInOutcome.Succeeded when answer.UserId.Length > 0:
                loginUserId = answer.UserId;
                actionLoginSuccess?.Invoke();
                break;
            case SignInOutcome.Cancelled:
                actionLoginCancel?.Invoke();
                break;
            default:
                actionLoginFailed?.Invoke();
                break;
        }
    }
}
