using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The damage that a unit takes, over it. Blows that fall close together are one number.</summary>
public sealed class InGameNumber : Component
{
    private const int Most = 999999;
    private const float Life = 1;

    /// <summary>Game seconds for which further blows are added.</summary>
    private const float AddsFor = 0.4f;

    /// <summary>What the player's own units lose.</summary>
    private static readonly Colour OwnLoss = new(0.88235295f, 0.5176471f, 0.5176471f);

    public Text number;

    /// <summary>The unit that it follows, or its body.</summary>
    [State]
    public Node? target;

    [State]
    public string poolName = "";

    private Colour? colour;
    private float began;

    public int Sum { get; private set; }

    public void SetNumber(int num)
    {
        began = Stage.Clock.Time;
        Show(num);
        colour ??= number.Colour;
        number.Colour = target.Exists() && target.GetAbove<Tov_Soldier>() is { sideLayer: Tov_SideLayer.Player } ? OwnLoss : colour.Value;
        Node.LocalScale = Vector2.One;
        StartRoutine(Follow());
    }

    /// <summary>Takes another blow in. False when it falls on somebody else, or too late.</summary>
    public bool Adds(Node other, int num)
    {
        if (target != other || Stage.Clock.Time - began > AddsFor)
        {
            return false;
        }

        Show(Sum + num);
        return true;
    }

    /// <summary>Makes room for a larger one.</summary>
    public void Leave() => Tov_Utility.Destroy(Node, poolName);

    protected override void OnDisabled()
    {
        target = null;
        Place place = Node.UsePlace();
        place.AnchorMin = place.AnchorMax = Vector2.Zero;
    }

    private void Show(int sum)
    {
        Sum = Math.Min(sum, Most);
        number.Value = Format.Number(Sum);
    }

    private IEnumerator<Wait> Follow()
    {
        Vector2 last = target?.Position ?? Vector2.Zero;
        for (float end = Stage.Clock.Time + Life; Stage.Clock.Time < end;)
        {
            last = target.Exists() ? target.Position : last;
            OverTarget.Hold(Node, last);
            yield return Wait.Frame;
        }

        Leave();
    }
}
