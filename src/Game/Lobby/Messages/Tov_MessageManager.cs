using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Popups, toasts and notices of a scene. A scene brings the service and its two roots along; without them it makes its own when first asked.
/// The back key comes here before it goes anywhere else.
/// </summary>
public sealed partial class Tov_MessageManager : kISingleton<Tov_MessageManager>
{
    private const string PopupRootName = "PopupMain";
    private const string ToastRootName = "topmessage";

    /// <summary>Above all screens, below the loading screen.</summary>
    private const int CanvasOrder = 100;

    /// <summary>Template of a toast, in package "interface".</summary>
    public string toastBoxName = "ToastBox";

    /// <summary>Holds toasts and line notices.</summary>
    public Node? toastPos;

    public Node? popupPos;

    /// <summary>Open popups, the newest on top. One that was closed from below stays as a dead entry until it comes up.</summary>
    [State]
    public Stack<Tov_PopupFrame> popupFrame = new();

    public Node PopupRoot => FindRoot(ref popupPos, PopupRootName);

    private Node ToastRoot => FindRoot(ref toastPos, ToastRootName);

    /// <summary>Opens a popup above all others. Null when there is none of that kind.</summary>
    /// <param name="popupType">Also the name of its template.</param>
    /// <param name="showAction">Runs when the popup has been in view for a moment.</param>
    public Tov_Popup? SetPopup(Tov_PopupType popupType, Action? showAction)
    {
        // What isn't there yet is no fault.
        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        if (loader.GetObjectFromFile("popup", popupType.ToString()) == null
            || loader.InstantiateFromFile("popup", "Popup_Frame", PopupRoot)?.Get<Tov_PopupFrame>() is not { } frame)
        {
            return null;
        }

        frame.actionPopupView = showAction;
        if (frame.SetPopup(popupType) is not { } popup)
        {
            // An empty frame would only lock the screen.
            frame.Node.Destroy();
            return null;
        }

        DropDead();
        frame.ShowShade(isFirst: popupFrame.Count == 0);
        popupFrame.Push(frame);
        return popup;
    }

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

    /// <summary>True when the key has closed a popup.</summary>
    public bool BackKey()
    {
        DropDead();
        if (!popupFrame.TryPeek(out Tov_PopupFrame? top) || !top.EnableBackKey())
        {
            return false;
        }

        // First off the stack: the content may open another popup in answer.
        popupFrame.Pop();
        top.BackClose();
        top.Close();
        return true;
    }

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

    private Node MakeRoot(string name)
    {
        Node layer = Stage.Create("Messages", Node);
        layer.UsePlace();
        layer.Add<Canvas>().Order = CanvasOrder;
        layer.Add<FitDesign>();
        Node root = layer.AddChild(name);
        root.UsePlace().Stretch();
        return root;
    }
}
