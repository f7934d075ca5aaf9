using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A layer of the town's landscape that follows the ground with parallax.</summary>
public sealed class Tov_LobbySky : Component
{
    /// <summary>The landscape's ground. If the template names none, it is the first one of the scene.</summary>
    public Node? ground;

    /// <summary>The part of the ground's sideways movement that the layer follows.</summary>
    public float ratio;

    /// <summary>The part of the ground's movement up and down that the layer follows.</summary>
    public float rise;

    /// <summary>The place at which the layer lies while the ground is at 0: from left to right, and its height.</summary>
    [State]
    public float offset, height;

    protected override void OnStarted()
    {
        ground ??= Stage.Find<Tov_LobbyGround>()?.Node;
        if (ground != null)
        {
            offset = Node.Position.X - (ground.Position.X * ratio);
            height = Node.Position.Y - (ground.Position.Y * rise);
        }
    }

    /// <summary>Follows in the late update, when the ground has moved already.</summary>
    protected override void OnLateUpdate()
    {
        if (ground.Exists())
        {
            Node.Position = new(offset + (ground.Position.X * ratio), height + (ground.Position.Y * rise));
        }
    }
}
