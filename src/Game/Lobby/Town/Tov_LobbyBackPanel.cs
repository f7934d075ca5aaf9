using Stagecraft;

namespace Hollin.TovRPG;

public enum Tov_LobbyEvent
{
    Right = 0,
    Left = 1,
}

/// <summary>Moves a group of scenery to the end of the landscape that the view is approaching, so that the landscape seems endless.</summary>
public sealed class Tov_LobbyBackPanel : Component
{
    [State]
    public Node? nextPanels;

    /// <summary>The place on the right.</summary>
    public Node targetRight;

    /// <summary>The left marker. The scenery goes as far to the left of it as the right marker lies to its right.</summary>
    public Node targetLight;

    public void CheckEvent(Tov_LobbyEvent lobbyEvent)
    {
        if (nextPanels.Exists())
        {
            float right = targetRight.Position.X;
            float left = targetLight.Position.X;
            nextPanels.Position = nextPanels.Position with { X = lobbyEvent == Tov_LobbyEvent.Right ? right : left - (right - left) };
        }
    }
}

/// <summary>A part of the landscape that notices when the middle of the view comes in.</summary>
public sealed class Tov_LobbyGroundEvent : Component
{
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
