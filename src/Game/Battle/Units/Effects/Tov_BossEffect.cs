using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The effect with which a unit lands.</summary>
public sealed class Tov_BossEffect : Component
{
    /// <summary>Where the unit lands.</summary>
    public Node UnitPostion;

    /// <summary>A banner for bosses.</summary>
    public Node? dropText;

    /// <summary>Puts a unit where it lands.</summary>
    public void SetEffect(Node unit, bool isBoss)
    {
        unit.Position = UnitPostion.Position;
        if (!isBoss)
        {
            ShowBanner(false);
        }
    }

    /// <summary>Whoever takes the effect from its pool next may be a boss.</summary>
    protected override void OnEnabled() => ShowBanner(true);

    private void ShowBanner(bool on)
    {
        if (dropText?.Get<SpriteView>() is { } banner)
        {
            banner.IsOn = on;
        }
    }
}
