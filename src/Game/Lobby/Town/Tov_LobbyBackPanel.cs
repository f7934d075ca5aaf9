using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The end of the landscape that the view is approaching.</summary>
public enum Tov_LobbyEvent
{
    Right = 0,
    Left = 1,
}

/// <summary>Moves a group of scenery to the end of the landscape that the view is approaching, so that the landscape seems endless.</summary>
public sealed class Tov_LobbyBackPanel : Component
{
    /// <summary>The group of scenery that moves.</summary>
    [State]
    public Node? nextPanels;

    /// <summary>The place to which the scenery goes at the right end.</summary>
    public Node targetRight;

    /// <summary>The middle of the landscape. At the left end the scenery goes as far to its left as <see cref="targetRight"/> lies to its right.</summary>
    public Node targetLight;

    /// <summary>Moves the scenery to the end that the view approaches.</summary>
    public void CheckEvent(Tov_LobbyEvent lobbyEvent)
    {
        if (nextPanels.Exists())
        {
            float right = targetRight.Position.X;
            float middle = targetLight.Position.X;
            float left = middle - (right - middle);
            nextPanels.Position = nextPanels.Position with { X = lobbyEvent == Tov_LobbyEvent.Right ? right : left };
        }
    }
}

/// <summary>Tells the back panel when the middle of the view comes into this part of the landscape.</summary>
public sealed class Tov_LobbyGroundEvent : Component
{
    /// <summary>The name of the object in the middle of the view.</summary>
    private const string Focus = "Focus";

    public Tov_LobbyEvent eventType;
    public Tov_LobbyBackPanel backPanel;

    protected override void OnTouchEnter(Collider other)
    {
        if (other.Node.Name == Focus)
        {
            backPanel.CheckEvent(eventType);
        }
    }
}
