using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A layer of the town's landscape that follows the ground with parallax.</summary>
public sealed class Tov_LobbySky : Component
{
    /// <summary>The landscape's ground; found by itself if left out.</summary>
    public Node? ground;

    /// <summary>The part of the ground's sideways movement that the layer follows.</summary>
    public float ratio;

    /// <summary>The part of the ground's movement up and down that the layer follows.</summary>
    public float rise;

    [State]
    public float offset;

    private float height;

    protected override void OnStarted()
    {
        ground ??= Stage.Find<Tov_LobbyGround>()?.Node;
        if (ground != null)
        {
            offset = Node.Position.X - ground.Position.X;
            height = Node.Position.Y - (ground.Position.Y * rise);
        }
    }

    /// <summary>Follows in the late update, when the ground has moved already.</summary>
    protected override void OnLateUpdate()
    {
        if (ground.Exists())
        {
            Node.Position = new((ground.Position.X * ratio) - offset, height + (ground.Position.Y * rise));
        }
    }
}
