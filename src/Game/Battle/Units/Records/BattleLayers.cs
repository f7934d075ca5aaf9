using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Stagecraft;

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

    /// <summary>Gives the layers the names by which templates call them.</summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Every program that uses the game needs them before it reads a template.")]
    internal static void Name()
    {
        foreach (Tov_SideLayer side in Enum.GetValues<Tov_SideLayer>())
        {
            Layers.Set((int)side, side.ToString());
        }

        Layers.Set(Ware, nameof(Ware));
        Layers.Set(Wall, nameof(Wall));
        Layers.Set(NPC, nameof(NPC));
        Layers.Set(Event, nameof(Event));
        Layers.Set(Background, nameof(Background));
        Layers.Set(Dead, nameof(Dead));
    }
}
