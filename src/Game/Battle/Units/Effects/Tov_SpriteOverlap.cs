using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Makes the units in front of a hero transparent while the player casts its skill by hand. They are those that touch a box as large as the hero.
/// </summary>
public sealed class Tov_SpriteOverlap : Component
{
    /// <summary>The alpha of a transparent unit.</summary>
    private const float Faded = 0.3f;

    /// <summary>The value of <see cref="CheckOverlap"/>.</summary>
    public bool bCheckStack;

    /// <summary>The units that are transparent now.</summary>
    [State]
    public List<Node> overlaps = [];

    /// <summary>Whether such a cast is running. The box is switched on only then, and all units show fully again afterwards.</summary>
    public bool CheckOverlap
    {
        get => bCheckStack;
        set
        {
            bCheckStack = value;
            SetBox(value);
            if (!value)
            {
                Reset();
            }
        }
    }

    /// <summary>Shows all units fully again.</summary>
    public void Reset()
    {
        foreach (Node unit in overlaps)
        {
            ColoursOf(unit)?.SetSpriteAlpha(1);
        }

        overlaps.Clear();
    }

    protected override void OnStarted() => SetBox(bCheckStack);

    protected override void OnTouchStay(Collider other)
    {
        if (!bCheckStack || UnitOf(other) is not { } unit)
        {
            return;
        }

        bool isBehind = unit.Position.Y > Node.Position.Y;
        if (isBehind)
        {
            Show(unit);
        }
        else if (!overlaps.Contains(unit))
        {
            overlaps.Add(unit);
        }
    }

    protected override void OnTouchExit(Collider other)
    {
        if (bCheckStack && UnitOf(other) is { } unit)
        {
            Show(unit);
        }
    }

    /// <summary>
    /// Makes the units transparent again in every frame, since conditions such as poison set their colours anew. A dead one that is fading away goes on with
    /// that.
    /// </summary>
    protected override void OnLateUpdate()
    {
        foreach (Node unit in overlaps)
        {
            if (ColoursOf(unit) is { } colours)
            {
                colours.SetSpriteAlpha(Math.Min(Faded, colours.GetSpriteColor().A));
            }
        }
    }

    /// <summary>The unit to whose body a collider belongs. It is null for the hero itself, and for what is no unit.</summary>
    private Node? UnitOf(Collider other)
    {
        // The first of these tags is reserved: no body has it.
        Node? unit = other.Node.Tag is "unit" or BodyTags.Player or BodyTags.Enemy ? other.Node.Parent : null;
        bool isOwnHero = unit == Node || unit == Node.Parent;
        return isOwnHero ? null : unit;
    }

    private void Show(Node unit)
    {
        if (overlaps.Remove(unit))
        {
            ColoursOf(unit)?.SetSpriteAlpha(1);
        }
    }

    private static Tov_SpriteColor? ColoursOf(Node unit) => unit.Exists() ? unit.GetBelow<Tov_SpriteColor>() : null;

    private void SetBox(bool on)
    {
        if (Get<BoxCollider>() is { } box)
        {
            box.IsOn = on;
        }
    }
}
