using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The slide of a unit that a hit has pushed, and the end of every reaction.
public sealed partial class Tov_Action_HitMotion
{
    /// <summary>How fast a unit slides, in world units a second for each unit that it has still to go.</summary>
    private const float SlidePace = 4;

    /// <summary>Slides the unit over the ground, quickly at first and then more slowly.</summary>
    /// <param name="goal">The place towards which it slides.</param>
    /// <param name="seconds">The time after which it stops, even if it hasn't arrived.</param>
    /// <param name="isPull">Whether it is pulled. A pull may take it to the field's ends, and lets even a frozen unit lean.</param>
    private IEnumerator<Wait> Slide(Vector2 goal, float seconds, bool isPull)
    {
        floorHeight = Shadow?.Position.Y ?? gameObject.Position.Y;
        Vector2 place = gameObject.Position;
        float lean = RandomLean;
        float angle = 0;
        for (float elapsed = 0; elapsed < seconds; elapsed += FrameTime)
        {
            if (isPull || !soldier.conditionManager.CheckCondition(Tov_Condition.Freezing))
            {
                angle = (angle + lean) / 2;
                LeanTo(angle);
            }

            place = Vector2.Lerp(place, goal, Math.Min(SlidePace * FrameTime, 1));
            if (checkBound && !isPull)
            {
                place.X = Math.Clamp(place.X, xBounds.Left, xBounds.Right);
            }

            gameObject.Position = place;
            yield return Wait.GameFrame;
        }

        Straighten();

        // A pull beside a heavy knock-back goes on when a later hit throws the unit into the air. The flag then belongs to that flight.
        if (!isPull)
        {
            soldier.isJump = false;
        }

        soldier.knockbackPos = Vector2.Zero;
        End();
        soldier.CheckIsDead();
    }

    private void LeanTo(float angle)
    {
        if (soldier.Torso is { } body)
        {
            body.LocalRotation = body.LocalRotation with { Z = angle };
        }
    }

    private void Straighten() => LeanTo(0);

    /// <summary>
    /// Draws the unit at its true height again, after <see cref="ShowBelowPanels"/>. Its shadow stays on the ground, because the next hit in the air begins
    /// from there.
    /// </summary>
    private void ShowAtTrueHeight()
    {
        if (soldier.Model.Figure is { } figure)
        {
            Vector2 ground = Shadow?.Position ?? default;
            figure.LocalPosition = figure.LocalPosition with { Y = 0 };
            Shadow?.Position = ground;
        }
    }

    private void PutOnFloor(Node? node)
    {
        node?.Position = node.Position with { Y = floorHeight };
    }

    /// <summary>Ends a reaction: the unit stands on the ground again, and on the layer on which it now belongs.</summary>
    private void End()
    {
        PutOnFloor(gameObject);
        ShowAtTrueHeight();
        PutOnFloor(Shadow);
        gameObject.Layer = soldier.isDead ? BattleLayers.Dead : (int)soldier.sideLayer;
        soldier.anim.SetFlag("hit", false);
        latest = null;
        finished = true;
    }
}
