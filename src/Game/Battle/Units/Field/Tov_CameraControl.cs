using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Carries the battle's camera: keeps it on the front of the army and within the map.</summary>
public sealed partial class Tov_CameraControl : Component
{
    /// <summary>Half the height that the camera sees, in world units: usually, and on a wide screen.</summary>
    private const float UsualSize = 5.7f, WideSize = 5.4f;

    /// <summary>The camera rests while its goal is no further away along the field than this, in either direction.</summary>
    private const float Slack = 1;

    /// <summary>The distance of the view from the map's sides.</summary>
    private const float Inset = 0.2f;

    /// <summary>The distance from the view's left edge at which the last hero is kept.</summary>
    private const float BehindLast = 2;

    /// <summary>The greatest distance by which the camera goes back for a hero who was thrown behind. The enemies must stay in view.</summary>
    private const float MostBack = 6.5f;

    /// <summary>How fast the camera usually moves to its goal, in world units a second for each unit that it has still to go.</summary>
    private const float Pace = 0.85f;

    /// <summary>The same when the camera goes back for a hero.</summary>
    private const float PaceBack = 3;

    /// <summary>Near its aim the camera is slower than <see cref="Pace"/>: it only has this pace for each world unit of distance.</summary>
    private const float PacePerUnit = 0.65f;

    /// <summary>What the camera follows in normal play.</summary>
    public Node? focus;

    /// <summary>How far to the right of its aim the camera looks.</summary>
    public float targetDeltaX;

    /// <summary>Whether the view is kept within the map's sides too.</summary>
    public bool fixedHorizental;

    [State]
    public Camera? mainCam;

    /// <summary>The camera's size in normal play: half the height that it sees.</summary>
    [State]
    public float orthoSize = UsualSize;

    private static Box? MapBound => Tov_SceneController.Instance.sceneMap is { } map && map.Exists() ? map.mapBound : null;

    /// <summary>
    /// The area that the camera sees, in the shape that the window had when the battle began. On a wide screen the camera hangs a little lower than this
    /// object, which isn't counted here.
    /// </summary>
    public Box CameraBound()
    {
        Vector2 screen = Tov_UnitManager.Instance.View.ScreenSize;
        float height = 2 * (mainCam?.Size ?? orthoSize);
        return Box.Around(Node.Position, new Vector2(height * screen.X / screen.Y, height));
    }

    /// <summary>The place nearest to an aim from which nothing beyond the map is seen. The bottom counts more than the top.</summary>
    public Vector2 CheckBoundPos(Vector2 aim)
    {
        if (MapBound is { } map)
        {
            float half = CameraBound().Size.Y / 2;
            aim.Y = Math.Max(Math.Min(aim.Y, map.Max.Y - half), map.Min.Y + half);
        }

        return KeepAcross(aim, Inset);
    }

    public void SetCameraSize(float camSize)
    {
        if (mainCam.Exists())
        {
            mainCam.Size = camSize;
        }
    }

    /// <summary>
    /// Goes back to the beginning of the field at once, and no longer follows the target of a close look. The zoom of that look goes on: whoever wants
    /// the usual size must stop <see cref="zoomRoutine"/> too.
    /// </summary>
    public void ResetPosition()
    {
        isZooming = false;
        Node.Position = Vector2.Zero;
        if (focus.Exists())
        {
            focus.Position = Vector2.Zero;
        }
    }

    protected override void OnStarted()
    {
        mainCam = Stage.Screen.MainCamera;
        orthoSize = Tov_UnitManager.Instance.View.IsWide ? WideSize : UsualSize;
        SetCameraSize(orthoSize);
        if (mainCam.Exists() && mainCam.Node.Parent == Node)
        {
            // A closer view looks as far down as the usual one, so that nobody's feet are behind the heroes' cards.
            mainCam.Node.LocalPosition = new Vector2(0, orthoSize - UsualSize);
        }
    }

    protected override void OnUpdate()
    {
        if (isZooming)
        {
            MoveToTarget(zoomFocus);
        }
        else if (focus.Exists() && Tov_UnitManager.Instance.focusEnable)
        {
            MoveToFocus(focus.Position + new Vector2(targetDeltaX, 0));
        }
    }

    private void MoveToFocus(Vector2 aim)
    {
        // Further to the right the camera would lose the last hero at the left edge of the view. So it goes back for that hero, but not too far.
        float furthestRight = LastHeroX() + (CameraBound().Size.X / 2) - BehindLast;
        aim.X -= Math.Clamp(aim.X - furthestRight, 0, MostBack);
        Vector2 position = Node.Position;
        Vector2 goal = CheckBoundPos(aim);
        if (Math.Abs(goal.X - position.X) > Slack)
        {
            bool goesBackForHero = goal.X < position.X && furthestRight < position.X;
            float pace = goesBackForHero ? PaceBack : Math.Min(Vector2.Distance(aim, position) * PacePerUnit, Pace);
            position = Vector2.Lerp(position, goal, pace * Stage.Clock.Delta);
        }

        Node.Position = KeepAcross(position, inset: 0);
    }

    /// <summary>The x of the player's last hero after the present push. In a duel, where the camera rests, it is infinite.</summary>
    private static float LastHeroX()
    {
        float last = float.PositiveInfinity;
        bool followsArmy = Tov_UnitManager.Instance.focus.Exists();
        if (!followsArmy)
        {
            return last;
        }

        foreach (Tov_Soldier hero in Tov_UnitManager.Instance.Heroes(Tov_SideLayer.Player))
        {
            if (!hero.isDead)
            {
                last = Math.Min(last, Math.Min(hero.Node.Position.X, hero.PlaceAfterPush.X));
            }
        }

        return last;
    }

    /// <summary>Keeps a place so far from the map's sides that the camera sees nothing beyond them. Only maps with fixed sides need it.</summary>
    /// <param name="place">The camera's place.</param>
    /// <param name="inset">The distance that is left between the view and a side when the place has to be moved.</param>
    private Vector2 KeepAcross(Vector2 place, float inset)
    {
        if (!fixedHorizental || MapBound is not { } map)
        {
            return place;
        }

        float half = CameraBound().Size.X / 2;
        if (place.X + half > map.Max.X)
        {
            place.X = map.Max.X - half - inset;
        }

        if (place.X - half < map.Min.X)
        {
            float beyond = map.Min.X - (place.X - half);
            place.X += beyond + inset;
        }

        return place;
    }

    // The rest is reserved: nothing uses it.

    public float moveThreshold;

    public float maxMapPos;

    public bool camMove;
}
