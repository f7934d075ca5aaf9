namespace Hollin.TovRPG;

/// <summary>Numbers of the collision layers of a battlefield beside those of the sides.</summary>
public static class BattleLayers
{
    public const int Ware = 11;

    /// <summary>Units that a critical hit throws back.</summary>
    public const int Wall = 12;

    public const int NPC = 13;

    /// <summary>Triggers of stage events and what sets them off.</summary>
    public const int Event = 14;

    public const int Background = 15;

    /// <summary>Dead units, out of everybody's reach.</summary>
    public const int Dead = 30;
}
