using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows for one kind of draw how near the better chances are, and how near the box is that a full gauge brings.</summary>
public sealed class DrawGauge : Component
{
    private const string PromiseColour = Ink.Gain;

    /// <summary>The lights, one for every draw of eleven since the last one with better chances.</summary>
    public Node[] steps = [];

    public Text line;

    /// <summary>Two marks: that the next draw has the better chances, and that no draw will have them. The server never sends the state for the second one.</summary>
    public Node doubleMark, doubleEnd;

    public Text mileageNum;
    public Picture mileageGauge;

    /// <summary>The animation of the box. Its flag "on" makes the box call for attention.</summary>
    public Animator mileageReward;

    /// <summary>Whether the box can be claimed.</summary>
    public bool IsFull { get; private set; }

    /// <param name="count">The draws of eleven since the last one with better chances.</param>
    /// <param name="state">The server's <c>is_next_double</c>.</param>
    public void ShowDoubleRate(int count, int state)
    {
        doubleEnd.SetActive(state == DrawRules.NoDoubling);
        doubleMark.SetActive(state == DrawRules.NextIsDoubled);
        line.Value = DrawRules.DoubleLine(count, state, PromiseColour);
        if (state != DrawRules.NoDoubling)
        {
            for (int i = 0; i < steps.Length; i++)
            {
                steps[i].SetActive(i < count);
            }
        }
    }

    public void ShowMileage(int points, bool isFull)
    {
        IsFull = isFull;
        mileageNum.Value = Format.Fraction(points, DrawRules.FullGauge);
        mileageGauge.Fill = Math.Min(1, (float)points / DrawRules.FullGauge);
        mileageReward.SetFlag("on", isFull);
    }
}
