using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The place of a soldier in the skill preview, who is thrown up by each blow and bounces until it lies still.</summary>
public sealed class PreviewDummy : Component
{
    /// <summary>World units a second, upwards; gravity takes its amount off in each second.</summary>
    private const float StartSpeed = 7, Gravity = 9.8f, RestSpeed = 0.07f;

    /// <summary>The seconds of flight that one frame shows.</summary>
    private const float Step = Clock.FixedStep * 2.5f;

    private const float SpeedKept = 0.5f, LongestBounce = 1.56f;
    private const int MostTilt = 30;

    public Tov_Soldier soldier;

    private Routine? bounce;

    private Node? Body => soldier.anim.Node.Find("unit/body");

    /// <summary>Ends a bounce and stands the soldier on its place.</summary>
    public void Stand()
    {
        bounce?.Stop();
        Lift(0);
        Body?.LocalRotation = Vector3.Zero;
        soldier.anim.SetFlag("hit", false);
        soldier.Node.GetBelow<Tov_ObjectSorting>()?.Sort();
    }

    /// <summary>Throws the soldier up from wherever it is.</summary>
    public void Bounce()
    {
        bounce?.Stop();
        bounce = StartRoutine(Jumpup());
    }

    /// <summary>Shots pass through it, since there is no battle that could deal their damage.</summary>
    protected override void OnStarted()
    {
        soldier.UnitUIManager?.HideSelectCircle();
        foreach (Collider collider in soldier.Node.GetAllBelow<Collider>())
        {
            collider.IsOn = false;
        }
    }

    private IEnumerator<Wait> Jumpup()
    {
        float height = soldier.Node.LocalPosition.Y, speed = StartSpeed, tilt = 0;
        float lastTilt = Chance.Whole(-MostTilt, MostTilt);
        soldier.anim.SetFlag("hit", true);
        for (float time = 0; time < LongestBounce; time += Stage.Clock.Delta)
        {
            speed -= Gravity * Step;
            height = Math.Max(0, height + (speed * Step));
            Lift(height);
            if (height == 0)
            {
                tilt = (tilt + lastTilt) / 2;
                Body?.LocalRotation = new Vector3(0, 0, tilt);
                speed *= -SpeedKept;
                if (Math.Abs(speed) < RestSpeed)
                {
                    break;
                }
            }

            yield return Wait.Frame;
        }

        bounce = null;
        Stand();
    }

    /// <summary>The shadow stays on the floor.</summary>
    private void Lift(float height)
    {
        soldier.Node.LocalPosition = new Vector2(0, height);
        if (soldier.UnitUIManager?.shadow is { } shadow)
        {
            shadow.Position = shadow.Position with { Y = Node.Position.Y };
        }
    }
}
