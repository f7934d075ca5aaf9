using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A rabbit that runs to and fro.</summary>
public sealed class Tov_NPC_Rabbit : Tov_NPC
{
    /// <summary>The seconds of a short run. A long one takes twice as long.</summary>
    private const float Dash = 0.6f;

    /// <summary>The least and the most seconds between two runs.</summary>
    private const float ShortestRest = 0.5f, LongestRest = 2;

    /// <summary>The number of runs that go on now, of which a startled rabbit can have two.</summary>
    private int runs;

    /// <summary>Reserved: nothing uses it.</summary>
    public bool play;

    protected override bool LooksRight => true;

    public override void SetNPC()
    {
        base.SetNPC();
        ShowDash();
        Play();
    }

    /// <summary>
    /// Lets the rabbit run, which it does from the start. The stage's event calls this once more when the army comes by. On purpose, a second routine then
    /// runs beside the first: a startled rabbit runs twice as often, and twice as fast while two runs overlap.
    /// </summary>
    public override void Play()
    {
        base.Play();
        StartRoutine(Move());
    }

    private IEnumerator<Wait> Move()
    {
        while (start)
        {
            yield return Wait.Seconds(Chance.Between(ShortestRest, LongestRest));
            runs++;
            ShowDash();
            direction = Chance.Value > 0.5f ? Vector2.UnitX : -Vector2.UnitX;
            TurnPicture();
            float end = Stage.Clock.Time + (Dash * Chance.Whole(1, 3));
            while (Stage.Clock.Time < end)
            {
                Step();
                yield return Wait.GameFrame;
            }

            runs--;
            ShowDash();
        }
    }

    /// <summary>Lets the legs move as long as any run goes on.</summary>
    private void ShowDash()
    {
        animator?.SetFlag("move", runs > 0);
        ShowWalking(runs > 0);
    }
}
