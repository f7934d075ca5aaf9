using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The numbers of a battlefield's collision layers, except those of the sides.</summary>
public static class BattleLayers
{
    /// <summary>The layer of boxes and jars, which are called wares.</summary>
    public const int Ware = 11;

    /// <summary>The layer of units that a critical hit throws back. Meanwhile neither the land's hazards nor weapons that run across the field hit them.</summary>
    public const int Wall = 12;

    /// <summary>The layer of walkers who belong to no side, such as a cart.</summary>
    public const int NPC = 13;

    /// <summary>The layer of the triggers of stage events, and of what sets them off.</summary>
    public const int Event = 14;

    /// <summary>The layer of edges and things of the land that shots would meet. Reserved: no land has any.</summary>
    public const int Background = 15;

    /// <summary>The layer of dead units, which nothing can reach.</summary>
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
