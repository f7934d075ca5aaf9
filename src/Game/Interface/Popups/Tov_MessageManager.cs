using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Popups, toasts and notices of a scene. A scene brings the service and its roots along; without them it makes its own when first asked.
/// The back key comes here before it goes anywhere else.
/// </summary>
public sealed partial class Tov_MessageManager : kISingleton<Tov_MessageManager>
{
    private const string PopupRootName = "PopupMain";
    private const string ToastRootName = "topmessage";

    /// <summary>The canvas lies above all screens and below the loading screen.</summary>
    private const int CanvasOrder = 100;

    /// <summary>The template of a toast in package "interface".</summary>
    public string toastBoxName = "ToastBox";

    /// <summary>The parent of toasts, and of line notices where <see cref="noticePos"/> is missing.</summary>
    public Node? toastPos;

    /// <summary>The parent of popups.</summary>
    public Node? popupPos;

    /// <summary>The game time at which the last window that had come by itself was closed: see <see cref="QuietMoment"/>.</summary>
    [State]
    public float newsEnded = float.NegativeInfinity;

    /// <summary>
    /// Open popups, the newest on top. One that was closed while others lay above it stays here, although it is destroyed, until it comes to the top.
    /// </summary>
    [State]
    public Stack<Tov_PopupFrame> popupFrame = new();

    public Node PopupRoot => FindRoot(ref popupPos, PopupRootName);

    public bool IsPopupOpen
    {
        get
        {
            DropDead();
            return popupFrame.Count > 0;
        }
    }

    private Node ToastRoot => FindRoot(ref toastPos, ToastRootName);

    /// <summary>Puts a popup above all others without filling it. Screens call <see cref="Popups"/>, which also fills and shows it.</summary>
    /// <param name="popupType">The kind of popup, which is also the name of its template.</param>
    /// <param name="showAction">Runs when the popup has been in view for a moment. So far it is always null.</param>
    public Tov_Popup? SetPopup(Tov_PopupType popupType, Action? showAction) => PushFrame(popupType.ToString(), frame =>
    {
        frame.actionPopupView = showAction;
        return frame.SetPopup(popupType);
    });

    /// <summary>Puts a popup above all others by the name of its template, for one without a kind.</summary>
    public Tov_Popup? SetTemplatePopup(string package, string template) => PushFrame(template, frame => frame.Fill(package, template));

    /// <summary>Closes a popup, which needn't be the uppermost one.</summary>
    public void ClosePopup(Tov_Popup? popup)
    {
        if (!popup.Exists() || popup.Node.GetAbove<Tov_PopupFrame>() is not { } frame)
        {
            return;
        }

        DropDead();
        if (popupFrame.TryPeek(out Tov_PopupFrame? top) && top == frame)
        {
            popupFrame.Pop();
        }

        frame.Close();
    }

    /// <summary>
    /// Acts on the back key. Returns true if the key was for a popup: it has closed the top one, or that one waits for an answer. Then the key does nothing,
    /// just as the busy sign keeps presses off the cross.
    /// </summary>
    public bool BackKey()
    {
        DropDead();
        if (!popupFrame.TryPeek(out Tov_PopupFrame? top) || !top.EnableBackKey())
        {
            return false;
        }

        if (top.IsWaiting())
        {
            return true;
        }

        // The popup leaves the stack first, because its content may open another one when it closes.
        popupFrame.Pop();
        top.BackClose();

        // Some contents close their popup themselves.
        if (top.Exists())
        {
            top.Close();
        }

        return true;
    }

    /// <summary>Makes the frame of a popup, fills it and puts it above all others.</summary>
    private Tov_Popup? PushFrame(string template, Func<Tov_PopupFrame, Tov_Popup?> fill)
    {
        Tov_PopupFrame? frame = Tov_AssetLoader.Instance.InstantiateFromFile("popup", "Popup_Frame", PopupRoot)?.Get<Tov_PopupFrame>();
        if (frame == null || fill(frame) is not { } popup)
        {
            // An empty frame would only lock the screen.
            frame?.Node.Destroy();
            Log.Error($"The popup {template} has no template, or no Tov_Popup on the root of it.");
            return null;
        }

        if (IsPopupOpen)
        {
            frame.LightenShade();
        }

        popupFrame.Push(frame);
        return popup;
    }

    /// <summary>Takes popups off the top of the stack that have been destroyed already.</summary>
    private void DropDead()
    {
        while (popupFrame.TryPeek(out Tov_PopupFrame? top) && !top.Exists())
        {
            popupFrame.Pop();
        }
    }

    private Node FindRoot(ref Node? root, string name)
    {
        if (!root.Exists())
        {
            root = Stage.FindNode(name) ?? MakeRoot(name);
        }

        return root;
    }

    /// <summary>Makes a parent for popups or toasts, on a canvas of its own.</summary>
    private Node MakeRoot(string name)
    {
        Node layer = Stage.Create("Messages", Node);
        layer.UsePlace();
        layer.Add<Canvas>().Order = CanvasOrder;
        Node root = layer.AddChild(name);
        root.UsePlace().Stretch();
        return root;
    }
}
