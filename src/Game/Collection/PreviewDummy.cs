using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The place of a soldier in the skill preview. Each blow throws the soldier up, and it bounces until it lies still.</summary>
public sealed class PreviewDummy : Component
{
    /// <summary>The upward speed with which the soldier is thrown.</summary>
    private const float StartSpeed = 7;

    /// <summary>The most degrees by which a lying soldier is turned to either side.</summary>
    private const int MostTilt = 30;

    public Tov_Soldier soldier;

    private Routine? bounce;

    private Node? Body => soldier.anim.Node.Find("unit/body");

    /// <summary>
    /// Draws a unit among the pictures of the skill, and lets shots pass through it, since there is no battle that could deal their damage.
    /// </summary>
    public static void PutOnShow(Tov_Soldier unit)
    {
        unit.UnitUIManager?.HideSelectCircle();
        if (unit.Node.GetBelow<Tov_ObjectSorting>() is { } sorting)
        {
            sorting.SetSortingLayer("UI");
            sorting.Sort();
        }

        foreach (Collider collider in unit.Node.GetAllBelow<Collider>())
        {
            collider.IsOn = false;
        }
    }

    /// <summary>Ends a bounce and stands the soldier on its place.</summary>
    public void Stand()
    {
        bounce?.Stop();
        soldier.Node.LocalPosition = Vector2.Zero;
        Body?.LocalRotation = Vector3.Zero;
        soldier.anim.SetFlag("hit", false);
    }

    /// <summary>Throws the soldier up from wherever it is.</summary>
    public void Bounce()
    {
        bounce?.Stop();
        bounce = StartRoutine(Jumpup());
    }

    protected override void OnStarted() => PutOnShow(soldier);

    /// <summary>Keeps the shadow on the floor, since the clips move it with the body.</summary>
    protected override void OnLateUpdate()
    {
        if (soldier.anim.Node.Find("unit/character_shadow") is { } shadow)
        {
            shadow.Position = shadow.Position with { Y = Node.Position.Y };
        }
    }

    private IEnumerator<Wait> Jumpup()
    {
        var flight = new Throw(new Vector2(0, StartSpeed), floor: 0, Throw.UnitRest);
        float tilt = 0;
        float lastTilt = Chance.Whole(-MostTilt, MostTilt);
        soldier.anim.SetFlag("hit", true);

        // As in a battle, the soldier stands again after this time even if it still bounces.
        for (float time = 0; time < Tov_Action_HitMotion.LongestFlight && !flight.Rests; time += Stage.Clock.Delta)
        {
            soldier.Node.LocalPosition = flight.Step(soldier.Node.LocalPosition, Throw.UnitStep);
            if (flight.Landed)
            {
                // Each time the soldier hits the ground, it tilts by half of what is left to its last tilt.
                tilt = (tilt + lastTilt) / 2;
                Body?.LocalRotation = new Vector3(0, 0, tilt);
            }

            yield return Wait.Frame;
        }

        // The bounce is over, so Stand has none to stop.
        bounce = null;
        Stand();
    }
}
