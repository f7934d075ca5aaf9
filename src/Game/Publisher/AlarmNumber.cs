namespace Hollin.TovRPG;

/// <summary>The numbers by which the device knows the game's reminders. One that is set replaces the last one of its number.</summary>
public static class AlarmNumber
{
    /// <summary>All tickets are back: those of the campaign, and those of the arena.</summary>
    public const int Tickets = 1, ArenaTickets = 30;

    /// <summary>The player's ship in the guild war is repaired.</summary>
    public const int ShipRepaired = 40;

    /// <summary>With the chapter added, the heroes of a chapter's expedition are back.</summary>
    public const int Expeditions = 100;
}
