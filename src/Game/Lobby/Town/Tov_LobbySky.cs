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

    /// <summary>
    /// How far to the right of the ground the layer lies at the start. Every landscape has to begin with 0 here, because the number is subtracted later and
    /// not added: any other layer would jump at once.
    /// </summary>
    [State]
    public float offset;

    /// <summary>The height at which the layer lies while the ground is at height 0.</summary>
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
