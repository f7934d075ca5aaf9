namespace Hollin.TovRPG.Server;

/// <summary>Fuel of the player's ship, which comes back with time.</summary>
[Stored("fuel")]
internal sealed class Fuel() : ModeTickets(most: Most, every: TimeSpan.FromMinutes(30))
{
    public const int Most = 10;

    /// <summary>Makes the fuel full. What the player has beyond that stays.</summary>
    public void FillUp(Call call) => count = Math.Max(Most, Left(call));
}
