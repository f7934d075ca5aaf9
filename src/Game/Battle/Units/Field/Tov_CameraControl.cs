using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Carries the battle's camera: follows the army, looks closer, shakes.</summary>
public sealed class Tov_CameraControl : Component
{
    public Node? focus;
    public float moveThreshold;
    public float targetDeltaX;
    public float maxMapPos;
    public bool smooth;

    /// <summary>Keeps the view within the map's sides too.</summary>
    public bool fixedHorizental;

    public bool camMove;

    [State]
    public Camera? mainCam;

    /// <summary>The size in normal play.</summary>
    [State]
    public float orthoSize = 5.7f;

    [State]
    public bool isZooming;

    public void SetShakeValue(int type)
    {
    }

    public void CameraShake()
    {
    }

    public void SetShakeTypeValue()
    {
    }

    public void SetCameraSize(float camSize)
    {
    }

    public void CameraZoomWithLevel(Node? target, int level)
    {
    }

    public void CameraZoom(Node? target, float size)
    {
    }

    public void CameraZoomInstant(Node? target, float size)
    {
    }

    public void ZoomReset()
    {
    }

    public void SetZoomFocusStop()
    {
    }

    public void ResetPosition()
    {
    }

    /// <summary>Swings over to a boss that falls.</summary>
    public void CameraMoveDieBoss(Node target, Tov_Soldier soldier)
    {
    }
}
