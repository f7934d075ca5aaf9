using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The frame around every popup: it keeps touches from the screens below and moves its content in and out.</summary>
public sealed class Tov_PopupFrame : Component
{
    /// <summary>The seconds after which <see cref="actionPopupView"/> runs.</summary>
    private const float ViewDelay = 0.7f;

    /// <summary>How dark the shade of a popup over another one is, as a part of the usual darkness.</summary>
    private const float UpperShade = 0.7f;

    /// <summary>The kind of popup. Reserved: nothing reads it.</summary>
    [State]
    public Tov_PopupType popupType;

    /// <summary>The parent of the content, which is a child of the frame.</summary>
    public Node objectRoot;

    /// <summary>The content, which has the <see cref="Tov_Popup"/> on its root.</summary>
    [State]
    public Node? popupObject;

    /// <summary>The effect with which the popup opens, if it has one. Reserved: nothing reads it.</summary>
    [State]
    public Node? popupEffect;

    /// <summary>Runs once, when the popup has been in view for a moment. No popup has such an action.</summary>
    [State]
    public Action? actionPopupView;

    /// <summary>Fills the frame with a popup. Returns null if there is no such popup.</summary>
    public Tov_Popup? SetPopup(Tov_PopupType type)
    {
        popupType = type;
        Tov_Popup? popup = Fill("popup", type.ToString());
        popup?.popupType = type;
        return popup;
    }

    /// <summary>Fills the frame with a template of any package. Returns null if there is none with a popup on its root.</summary>
    public Tov_Popup? Fill(string package, string template)
    {
        popupObject = Tov_AssetLoader.Instance.InstantiateFromFile(package, template, objectRoot);
        if (popupObject?.Get<Tov_Popup>() is not { } popup)
        {
            return null;
        }

        popup.BindButtons();
        if (Get<PopupMotion>() is { } motion)
        {
            // The dimmed ground around the paper doesn't move with it.
            motion.paper = popupObject.FindBelow("paper") ?? popupObject;
        }

        if (popup.isEffect)
        {
            popupEffect = Tov_AssetLoader.Instance.InstantiateFromFile("popup", popup.effectName, Node);
        }

        if (actionPopupView != null)
        {
            After(ViewDelay, actionPopupView);
        }

        return popup;
    }

    /// <summary>Makes the shade behind the popup lighter, for one that opens over another. The lowest popup has dimmed the screen already.</summary>
    public void LightenShade()
    {
        if (popupObject?.FindBelow("dim")?.Get<Picture>() is { } shade)
        {
            shade.Colour = shade.Colour with { A = shade.Colour.A * UpperShade };
        }
    }

    /// <summary>Whether the back key may close the popup. A web page that lies over it goes first.</summary>
    public bool EnableBackKey() => Tov_MainUI.InstanceOrNone is not { ShowsWebView: true };

    /// <summary>Whether the player waits behind the busy sign for an answer to the content, which has yet to act on it.</summary>
    public bool IsWaiting() =>
        BusySign.IsShown
        && Tov_Network.Instance.openRequests.Exists(request => request.Screen.Exists() && request.Screen.Node.GetAbove<Tov_PopupFrame>() == this);

    /// <summary>Tells the content that the back key is about to close it.</summary>
    public void BackClose() => popupObject?.Get<Tov_Popup>()?.Back();

    /// <summary>Closes the popup at once. Only its picture stays for a moment and fades.</summary>
    public void Close()
    {
        // The back key has a sound of its own, which the sound manager plays.
        if (!Stage.Input.Back)
        {
            Tov_SoundManager.Play(SoundId.Close);
        }

        Tov_Popup? popup = popupObject?.Get<Tov_Popup>();
        if (Get<PopupMotion>() is { } motion)
        {
            // Only these two components go at once, so that the popup counts as closed. The object with its picture stays until it has faded.
            StopRoutines();
            popup?.Destroy();
            Destroy();
            motion.Close();
        }
        else
        {
            Node.Destroy();
        }

        popup?.closed?.Invoke();
    }
}
