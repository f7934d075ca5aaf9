using Stagecraft;

namespace Hollin.TovRPG;

// Looks at a boss that falls, and stays there.
public sealed partial class Tov_CameraControl
{
    /// <summary>The seconds for which the camera looks at a fallen boss.</summary>
    private const float LastLook = 0.5f;

    /// <summary>The greatest distance by which the camera stays behind a boss who falls ahead of the army.</summary>
    private const float MostBehindBoss = 6;

    /// <summary>
    /// While the camera looks at a fallen boss, the x at which it would follow the army, a little ahead of the army's front. At all other times it is 0,
    /// which that x never is exactly.
    /// </summary>
    [State]
    public float LeadLastx;

    /// <summary>Whether the camera looks at a fallen boss. It keeps its size meanwhile.</summary>
    private bool LooksAtFallenBoss => LeadLastx != 0;

    /// <summary>Moves to a boss that falls, and stays there.</summary>
    public void CameraMoveDieBoss(Node target, Tov_Soldier soldier)
    {
        LeadLastx = Tov_UnitManager.Instance.GetLeadUitPos().X + Tov_UnitManager.FocusAhead;

        // This look has no end of its own, since the battle's scene is left after it. Only ReturnToHeroes may end it, if a story follows.
        isZooming = true;
        StartRoutine(MoveDieBoss(target, soldier));
    }

    /// <summary>Looks at the boss until it has lain for a moment, and then keeps the camera there.</summary>
    private IEnumerator<Wait> MoveDieBoss(Node target, Tov_Soldier soldier)
    {
        float lastInAir = Stage.Clock.Time;
        while (target.Exists() && Stage.Clock.Time - lastInAir < LastLook)
        {
            // It is set in each frame, because the clip of a skill may still turn the camera to its hero.
            zoomFocus = target;
            yield return Wait.Frame;
            bool isFalling = soldier.Exists() && !soldier.anim.GetFlag("die");
            if (isFalling)
            {
                lastInAir = Stage.Clock.Time;
            }
        }

        LeadLastx = 0;

        // From now on the camera follows itself, and so stands still. With a distance from its aim it would move on.
        zoomFocus = Node;
        targetDeltaX = 0;
    }

    /// <summary>
    /// The x to which the camera goes for a fallen boss. If the boss lies ahead of <see cref="LeadLastx"/>, the camera stays there with the army, but near
    /// enough to see the boss. If the boss lies behind it, the camera goes back beyond the boss by the same distance.
    /// </summary>
    private float BehindFallenBoss(float bossX)
    {
        float ahead = bossX - LeadLastx;
        return bossX - Math.Abs(Math.Min(ahead, MostBehindBoss));
    }
}
