using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes units see-through that stand before a hero at work. Its box is as large as the hero.</summary>
public sealed class Tov_SpriteOverlap : Component
{
    private const float Faded = 0.3f;

    public bool bCheckStack;

    /// <summary>The units that are see-through now.</summary>
    [State]
    public List<Node> overlaps = [];

    /// <summary>Looks at who stands in the way; the box is there only as long.</summary>
    public bool CheckOverlap
    {
        get => bCheckStack;
        set
        {
            bCheckStack = value;
            SetBox(value);
        }
    }

    /// <summary>All are to be seen again.</summary>
    public void Reset()
    {
        foreach (Node unit in overlaps)
        {
            Fade(unit, 1);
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

        if (unit.Position.Y > Node.Position.Y)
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

    /// <summary>The field's fade sets whole colours, so the units are faded behind it.</summary>
    protected override void OnLateUpdate()
    {
        for (int i = 0; i < overlaps.Count; i++)
        {
            Fade(overlaps[i], Faded);
        }
    }

    /// <summary>The unit to whose body a collider belongs.</summary>
    private Node? UnitOf(Collider other) =>
        other.Node is { Tag: "unit" or "PlayerBody" or "EnemyBody", Parent: { } unit } && unit != Node && unit != Node.Parent ? unit : null;

    private void Show(Node unit)
    {
        if (overlaps.Remove(unit))
        {
            Fade(unit, 1);
        }
    }

    private static void Fade(Node unit, float alpha)
    {
        if (unit.Exists())
        {
            unit.GetBelow<Tov_SpriteColor>()?.SetSpriteAlpha(alpha);
        }
    }

    private void SetBox(bool on)
    {
        if (Get<BoxCollider>() is { } box)
        {
            box.IsOn = on;
        }
    }
}
