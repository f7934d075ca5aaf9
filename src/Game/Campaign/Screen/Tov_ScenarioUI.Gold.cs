using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The gold that the battle brings.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The highest amount by which the counter rises in a frame.</summary>
    private const int GoldStep = 5;

    public Text goldText;

    /// <summary>The icon to which the coins fly.</summary>
    public Picture goldIcon;

    /// <summary>Counts the gold up.</summary>
    [State]
    public Routine? goldUp;

    /// <summary>Lets the icon jump.</summary>
    [State]
    public Routine? coGoldIcon;

    public override Node? GoldTarget => goldIcon.Node;

    public override void CountGold()
    {
        GetGold();
        AddGold();
    }

    /// <summary>Lets the icon jump, because a coin has arrived.</summary>
    public void GetGold()
    {
        if (Node.IsActive)
        {
            coGoldIcon?.Stop();
            coGoldIcon = StartRoutine(Jump());
        }
    }

    /// <summary>Counts up to the gold that has arrived, unless that is under way.</summary>
    public void AddGold()
    {
        if (Node.IsActive && goldUp is not { IsDone: false })
        {
            goldUp = StartRoutine(CountUp());
        }
    }

    /// <summary>Lets the counter begin at 0 again.</summary>
    private void ResetGold()
    {
        goldUp?.Stop();
        goldText.Value = "0";
    }

    private IEnumerator<Wait> CountUp()
    {
        // New coins may arrive while it counts. The rest of the gold stands in addGold, and what the counter shows in gainGold.
        Tov_ItemManager items = Tov_ItemManager.Instance;
        while (items.addGold > 0)
        {
            int step = Math.Min(GoldStep, items.addGold);
            items.addGold -= step;
            items.gainGold += step;
            goldText.Value = Format.Number(items.gainGold);
            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> Jump()
    {
        float[] sizes = [1, 1.2f, 1];
        foreach (float size in sizes)
        {
            goldIcon.Node.LocalScale = new Vector2(size);
            yield return Wait.Frame;
        }
    }
}
