using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Damage as a number over the unit. Of a blow it is the damage before the unit's defence. Blows that follow each other quickly are added to one number.
/// </summary>
public sealed class InGameNumber : Component
{
    /// <summary>The highest number that is written.</summary>
    private const int Most = 999999;

    /// <summary>The game seconds for which the number shows.</summary>
    private const float Life = 1;

    /// <summary>The game seconds from the first blow within which further ones are added to it.</summary>
    private const float AddsFor = 0.4f;

    /// <summary>The colour of numbers over the player's own units.</summary>
    private static readonly Colour OwnLoss = new(0.88235295f, 0.5176471f, 0.5176471f);

    public Text number;

    /// <summary>The unit that the number follows, or its body.</summary>
    [State]
    public Node? target;

    /// <summary>The pool to which the number returns. If it is empty, the number is destroyed instead.</summary>
    [State]
    public string poolName = "";

    /// <summary>The colour of the template, for numbers over the enemy's units.</summary>
    private Colour? colour;

    /// <summary>The game time of the first blow.</summary>
    private float began;

    /// <summary>The damage that the number shows.</summary>
    public int Sum { get; private set; }

    /// <summary>Shows the damage of a first blow over the target.</summary>
    public void SetNumber(int num)
    {
        began = Stage.Clock.Time;
        Show(num);
        colour ??= number.Colour;
        bool isPlayers = target.Exists() && target.GetAbove<Tov_Soldier>() is { sideLayer: Tov_SideLayer.Player };
        number.Colour = isPlayers ? OwnLoss : colour.Value;

        // Its way through the pool may have given the object another scale.
        Node.LocalScale = Vector2.One;
        StartRoutine(Follow());
    }

    /// <summary>
    /// Adds another blow to the number. Returns false if the blow hits another unit or comes too late, so that it needs a number of its own.
    /// </summary>
    public bool TryAdd(Node other, int num)
    {
        if (target != other || Stage.Clock.Time - began > AddsFor)
        {
            return false;
        }

        Show(Sum + num);
        return true;
    }

    /// <summary>Removes the number, when its time is up or to make room for a larger one.</summary>
    public void Leave() => Tov_Utility.Destroy(Node, poolName);

    /// <summary>Lets go of the unit and of its place on the screen, since the number may wait in the pool for a long time.</summary>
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

    /// <summary>Follows the unit, or stays where it has disappeared.</summary>
    private IEnumerator<Wait> Follow()
    {
        Vector2 last = target?.Position ?? Vector2.Zero;
        float end = Stage.Clock.Time + Life;
        while (Stage.Clock.Time < end)
        {
            last = target.Exists() ? target.Position : last;
            OverTarget.Hold(Node, last);
            yield return Wait.Frame;
        }

        Leave();
    }
}
