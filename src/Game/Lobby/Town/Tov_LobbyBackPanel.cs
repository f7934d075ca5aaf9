using Stagecraft;

namespace Hollin.TovRPG;

public enum Tov_LobbyEvent
{
    Right = 0,
    Left = 1,
}

/// <summary>Jumps ahead of the view: what stood beyond the right end stands beyond the left one when the view comes there.</summary>
public sealed class Tov_LobbyBackPanel : Component
{
    [State]
    public Node? nextPanels;

    /// <summary>The place on the right.</summary>
    public Node targetRight;

    /// <summary>The place on the left lies as far from here as the other one.</summary>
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
