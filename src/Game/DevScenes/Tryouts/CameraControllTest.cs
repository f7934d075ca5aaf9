using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>A camera that follows a focus, which the pointer drags. It stands on the camera's object; distances are in world units.</summary>
public sealed class CameraControllTest : Component
{
    /// <summary>The camera rests when it is nearer than this to where it should be.</summary>
    private const float RestDistance = 0.1f;

    /// <summary>How fast the camera moves. The farther it is from its goal, the larger the part of the way that it covers in a second.</summary>
    private const float Pull = 0.1f;

    public Node focus;
    public Tov_Map_Background background;

    /// <summary>A resting camera begins to move once it is this far from where it should be.</summary>
    public float moveThreshold;

    /// <summary>How far ahead of the focus the camera wants to be.</summary>
    public float targetDeltaX;

    [State]
    public bool camMove;

    protected override void OnUpdate()
    {
        Follow();
        if (Stage.Input.IsHeld)
        {
            // 0 leaves the height as it is.
            kUtils.SetPosition(focus, Stage.Input.PointerInWorld.X, y: 0);
            focus.Position = focus.Position with { X = Math.Clamp(focus.Position.X, 0, background.mapLayerMax) };
        }
    }

    private void Follow()
    {
        Vector2 target = focus.Position + new Vector2(targetDeltaX, 0);
        float distance = Vector2.Distance(Node.Position, target);
        if (camMove || distance >= moveThreshold)
        {
            Node.Position = Vector2.Lerp(Node.Position, target, Math.Min(1, distance * Stage.Clock.Delta * Pull));
            camMove = distance >= RestDistance;
        }
    }
}
