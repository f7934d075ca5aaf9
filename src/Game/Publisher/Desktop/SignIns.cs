namespace Hollin.TovRPG;

/// <summary>How a sign-in at a provider has ended.</summary>
public enum SignInOutcome
{
    Succeeded,
    Failed,
    Cancelled,
}

/// <summary>The answer of a provider's sign-in.</summary>
/// <param name="UserId">The player's id at the provider; empty unless the sign-in succeeded.</param>
/// <param name="Error">The provider's status and message, when it says why the sign-in failed.</param>
public sealed record SignInAnswer(SignInOutcome Outcome, string UserId, string? Error = null);

/// <summary>What the game asks of the Google sign-in.</summary>
public sealed record GoogleConfiguration(string WebClientId, bool RequestIdToken, bool UseGameSignIn, bool ForceTokenRefresh);

/// <summary>Stands in for a provider's own sign-in. On one machine it always knows the same user.</summary>
public abstract class ProviderSignIn<T> : kISingleton<T>
    where T : ProviderSignIn<T>, new()
{
    /// <summary>How sign-ins end from now on. Tests set it, as if the player had done something in the provider's window.</summary>
    public SignInOutcome NextOutcome { get; set; }

    /// <summary>The id of the user who is signed in, or empty.</summary>
    public string UserId { get; private set; } = "";

    /// <summary>The name by which the publisher knows the provider.</summary>
    protected abstract string Provider { get; }

    public virtual void SignIn(Action<SignInAnswer> completed) => completed(Decide());

    public void SignOut() => UserId = "";

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    /// <summary>Ends the sign-in as <see cref="NextOutcome"/> says.</summary>
    protected SignInAnswer Decide()
    {
        UserId = NextOutcome == SignInOutcome.Succeeded ? $"{Provider}-1" : "";
        string? error = NextOutcome == SignInOutcome.Failed ? "Refused: the provider turned the sign-in down" : null;
        return new SignInAnswer(NextOutcome, UserId, error);
    }
}

/// <summary>The sign-in that needs no preparation and answers at once.</summary>
public sealed class AppleSignIn : ProviderSignIn<AppleSignIn>
{
    protected override string Provider => "APPLE";
}

/// <summary>Answers on a worker thread, as the provider's own sign-in does. The callback must not touch the scene.</summary>
public sealed class GoogleSignIn : ProviderSignIn<GoogleSignIn>
{
    /// <summary>The desktop's provider does the same whatever it says, so nothing reads this.</summary>
    public GoogleConfiguration? Configuration { get; set; }

    protected override string Provider => "GOOGLE";

    public override void SignIn(Action<SignInAnswer> completed)
    {
        SignInAnswer answer = Decide();
        Stage.Outside.ScriptsWaitFor(Task.Run(() => completed(answer)));
    }
}

/// <summary>The sign-in that must be initialised before it is used.</summary>
public sealed class FacebookSignIn : ProviderSignIn<FacebookSignIn>
{
    public bool IsInitialised { get; private set; }

    /// <summary>What the last sign-in asked to read. The desktop's provider gives nothing away, so nothing reads this.</summary>
    public IReadOnlyList<string> Permissions { get; private set; } = [];

    protected override string Provider => "FB";

    public void SignIn(IReadOnlyList<string> permissions, Action<SignInAnswer> completed)
    {
        Permissions = permissions;
        SignIn(completed);
    }

    /// <param name="gameShown">Never runs, because the desktop's sign-in opens no window that could cover the game.</param>
    public void Initialise(Action? ready, Action<bool>? gameShown)
    {
        IsInitialised = true;
        Stagecraft.Log.Info("The social sign-in service is ready.");
        ready?.Invoke();
    }

    public void ActivateApp() => Stagecraft.Log.Info("The social sign-in service knows that the game runs.");
}
