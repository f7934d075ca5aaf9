using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The effect with which any unit lands.</summary>
public sealed class Tov_BossEffect : Component
{
    /// <summary>The place where the unit lands.</summary>
    public Node UnitPostion;

    /// <summary>A banner that announces a boss. The game's effect has none, since the battle's screen announces bosses.</summary>
    public Node? dropText;

    /// <summary>Puts a unit at the place where it lands, and hides the banner if the unit is no boss.</summary>
    public void SetEffect(Node unit, bool isBoss)
    {
        unit.Position = UnitPostion.Position;
        if (!isBoss)
        {
            ShowBanner(false);
        }
    }

    /// <summary>Shows the banner again, because the next unit that uses the effect may be a boss.</summary>
    protected override void OnEnabled() => ShowBanner(true);

    private void ShowBanner(bool on)
    {
        if (dropText?.Get<SpriteView>() is { } banner)
        {
            banner.IsOn = on;
        }
    }
}
