using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A depth of the town's landscape: it follows the ground, the less the farther away it hangs.</summary>
public sealed class Tov_LobbySky : Component
{
    /// <summary>The landscape's ground; found by itself if left out.</summary>
    public Node? ground;

    /// <summary>Part of the ground's way to the sides.</summary>
    public float ratio;

    /// <summary>Part of its way up and down.</summary>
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

    /// <summary>After the ground has moved.</summary>
    protected override void OnLateUpdate()
    {
        if (ground.Exists())
        {
            Node.Position = new((ground.Position.X * ratio) - offset, height + (ground.Position.Y * rise));
        }
    }
}
