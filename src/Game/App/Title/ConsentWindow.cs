using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The publisher's terms. They lie over everything until the player has answered.</summary>
public sealed class ConsentWindow : Component
{
    /// <summary>Whether the player agrees to notifications, and whether they may also come at night. Both can be refused.</summary>
    public Toggle advertising, atNight;

    public Button agree;
    public Button refuse;

    /// <param name="answered">Gets null for a refusal.</param>
    public static void Open(Action<Consent?> answered)
    {
        Stage stage = Stage.Current;
        if (stage.Packages.Open("title")?.Get<Node>("consent") is not { } template)
        {
            Log.Error("title/consent is missing, so nobody can agree to the terms.");
            return;
        }

        ConsentWindow window = stage.Copy(template).Get<ConsentWindow>()!;

        // Notifications at night are a part of all, so the two follow each other.
        window.advertising.Changed.Add(() => window.atNight.IsChecked &= window.advertising.IsChecked);
        window.atNight.Changed.Add(() => window.advertising.IsChecked |= window.atNight.IsChecked);
        window.agree.Click.Add(() => window.Close(answered, new Consent(window.advertising.IsChecked, window.atNight.IsChecked)));
        window.refuse.Click.Add(() => window.Close(answered, null));
    }

    private void Close(Action<Consent?> answered, Consent? consent)
    {
        Node.Destroy();
        answered(consent);
    }
}
