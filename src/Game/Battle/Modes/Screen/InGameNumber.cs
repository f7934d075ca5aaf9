using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The damage of a hit, over the unit that took it.</summary>
public sealed class InGameNumber : Component
{
    private const int Most = 999999;
    private const float Life = 1;

    /// <summary>What the player's own units lose.</summary>
    private static readonly Colour OwnLoss = new(0.88235295f, 0.5176471f, 0.5176471f);

    public Text number;

    /// <summary>The unit that it follows, or its body.</summary>
    [State]
    public Node? target;

    [State]
    public string poolName = "";

    private Colour? colour;

    public void SetNumber(int num)
    {
        colour ??= number.Colour;
        number.Value = Math.Min(num, Most).ToString(CultureInfo.InvariantCulture);
        number.Colour = target.Exists() && target.GetAbove<Tov_Soldier>() is { sideLayer: Tov_SideLayer.Player } ? OwnLoss : colour.Value;
        Node.LocalScale = Vector2.One;
        StartRoutine(Follow());
    }

    protected override void OnDisabled()
    {
        target = null;
        Place place = Node.UsePlace();
        place.AnchorMin = place.AnchorMax = Vector2.Zero;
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

        Tov_Utility.Destroy(Node, poolName);
    }
}
