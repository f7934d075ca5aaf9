using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Looks closer at a hero's skill. CameraZoomWithLevel begins a close look and ZoomReset ends it. Meanwhile isZooming is set, and the camera follows zoomFocus
// instead of the army.
public sealed partial class Tov_CameraControl
{
    /// <summary>The camera eases towards a size that lies this much beyond the wanted one. Otherwise it would never quite get there.</summary>
    private const float Beyond = 0.1f;

    /// <summary>How fast a close look moves to its goal, in world units a second for each unit that it has still to go.</summary>
    private const float ClosePace = 1.5f;

    /// <summary>
    /// Whether the camera follows <see cref="zoomFocus"/> instead of the army: during a close look, and after the fall of a boss who has decided the battle.
    /// </summary>
    [State]
    public bool isZooming;

    /// <summary>The camera's size at the end of a close look's zoom.</summary>
    [State]
    public float cameraSize = 5.7f;

    /// <summary>The target of a close look.</summary>
    [State]
    public Node? zoomFocus;

    /// <summary>How fast the size changes: by this many times the missing part in a second.</summary>
    public float zoomInSpeed = 4;

    [State]
    public Routine? zoomRoutine;

    /// <summary>The sizes of the camera, from the furthest close look to the nearest.</summary>
    [State]
    public float[] zoomLevel = [5.2f, 4.4f, 3.9f, 3.4f, 2.9f];

    /// <summary>
    /// Looks at a target from one of the distances in <see cref="zoomLevel"/>, counted from 0. Any other number begins no close look, and only gives the
    /// present one another target.
    /// </summary>
    public void CameraZoomWithLevel(Node? target, int level)
    {
        zoomFocus = target;
        if (level >= 0 && level < zoomLevel.Length)
        {
            CameraZoom(target, zoomLevel[level]);
        }
    }

    /// <summary>Zooms in to a size. The target is reserved: only <see cref="zoomFocus"/> says where the camera looks.</summary>
    public void CameraZoom(Node? target, float size)
    {
        cameraSize = size;
        zoomRoutine?.Stop();
        zoomRoutine = StartRoutine(ZoomIn());
    }

    /// <summary>
    /// Begins a close look: zooms in until the camera has <see cref="cameraSize"/>. If a boss falls first, the view keeps the size that it has then.
    /// </summary>
    private IEnumerator<Wait> ZoomIn()
    {
        isZooming = true;
        SetCameraSize(orthoSize);

        // An earlier close look may have left the camera low, where a view of the usual size would show sky below the ground.
        Node.Position = Node.Position with { Y = 0 };
        while (mainCam.Exists() && mainCam.Size > cameraSize && !LooksAtFallenBoss)
        {
            EaseSize(mainCam, cameraSize - Beyond);
            yield return Wait.Frame;
        }
    }

    /// <summary>Ends the close look, and goes back to the army or, if there is nothing to follow, to the beginning of the field.</summary>
    public void ZoomReset()
    {
        if (!focus.Exists())
        {
            Node.Position = Vector2.Zero;
        }

        isZooming = false;
        zoomRoutine?.Stop();
        zoomRoutine = StartRoutine(ZoomOut());
    }

    /// <summary>Zooms back to the size of normal play. If a boss falls first, the view keeps the size that it has then.</summary>
    private IEnumerator<Wait> ZoomOut()
    {
        while (mainCam.Exists() && mainCam.Size < orthoSize && !LooksAtFallenBoss)
        {
            EaseSize(mainCam, orthoSize + Beyond);
            Node.Position = CheckBoundPos(Node.Position) with { Y = 0 };
            yield return Wait.Frame;
        }
    }

    private void EaseSize(Camera camera, float size) =>
        camera.Size += (size - camera.Size) * Math.Min(1, zoomInSpeed * Stage.Clock.Delta);

    /// <summary>Moves a little nearer to the target of a close look. Called in each frame of it.</summary>
    private void MoveToTarget(Node? target)
    {
        if (!target.Exists())
        {
            return;
        }

        Vector2 aim = target.Position + new Vector2(targetDeltaX, 0);
        if (LooksAtFallenBoss)
        {
            // The army must stay in view too.
            aim.X = BehindFallenBoss(aim.X);
        }

        Vector2 place = Vector2.Lerp(Node.Position, CheckBoundPos(aim), ClosePace * Stage.Clock.Delta);
        Node.Position = KeepOnBackdrop(KeepAcross(place, inset: 0));
    }

    /// <summary>
    /// Keeps a close look within what the army's camera sees, since the land is painted no further up or down. Without this a boss who is thrown into the air
    /// would take the camera along, above the backdrop.
    /// </summary>
    private Vector2 KeepOnBackdrop(Vector2 place)
    {
        float room = Math.Max(0, orthoSize - (mainCam?.Size ?? orthoSize));
        return place with { Y = Math.Clamp(place.Y, -room, room) };
    }

    /// <summary>Looks at a target, with a camera of some size. Reserved: nothing calls it.</summary>
    public void CameraZoomInstant(Node? target, float size)
    {
        zoomFocus = target;
        CameraZoom(target, size);
    }

    /// <summary>Keeps the close look where it is now. Reserved: nothing calls it.</summary>
    public void SetZoomFocusStop() => zoomFocus = Node;
}
