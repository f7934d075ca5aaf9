using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The purse of the battle.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The counter rises by so much a frame.</summary>
    private const int GoldStep = 5;

    public Text goldText;

    /// <summary>Coins fly here.</summary>
    public Picture goldIcon;

    [State]
    public Routine? goldUp;

    [State]
    public Routine? coGoldIcon;

    public override Node? GoldTarget => goldIcon.Node;

    public override void CountGold()
    {
        GetGold();
        AddGold();
    }

    /// <summary>A coin has arrived: the icon jumps.</summary>
    public void GetGold()
    {
        if (Node.IsActive)
        {
            coGoldIcon?.Stop();
            coGoldIcon = StartRoutine(Jump());
        }
    }

    public void AddGold()
    {
        if (Node.IsActive && goldUp is not { IsDone: false })
        {
            goldUp = StartRoutine(CountUp());
        }
    }

    private IEnumerator<Wait> CountUp()
    {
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
        foreach (float size in (float[])[1, 1.2f, 1])
        {
            goldIcon.Node.LocalScale = new Vector2(size);
            yield return Wait.Frame;
        }
    }
}
