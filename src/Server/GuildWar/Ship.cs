namespace Hollin.TovRPG.Server;

/// <summary>A member of one of the two guilds on the map. Residents sail towards the other side; players go where they want.</summary>
internal sealed class Ship
{
    private const float CellsAnHour = 1.1f;
    private const float ScoreAnHour = 6;

    /// <summary>Minutes that a sunk ship needs, more with each time.</summary>
    private const int FirstRepair = 60;
    private const int MoreRepair = 30;
    private const int LongestRepair = 180;

    public int key;

    /// <summary>Where a resident has set out, or where a player is.</summary>
    public int x;
    public int y;

    /// <summary>Slots of the squad that have fallen, from 1.</summary>
    public List<int> fallen = [];

    public int defeats;

    /// <summary>Ships that this one has sunk.</summary>
    public int kills;

    public int score;

    /// <summary>Victories in a row.</summary>
    public int streak;

    public DateTime repaired;

    public bool IsSunk(Call call)
    {
        if (fallen.Count > 0 && repaired > DateTime.MinValue && repaired <= call.Now)
        {
            fallen.Clear();
            repaired = DateTime.MinValue;
        }

        return repaired > call.Now;
    }

    /// <param name="part">Of the usual time.</param>
    public void Sink(float part, Call call)
    {
        repaired = call.Now.AddMinutes(part * Math.Min(LongestRepair, FirstRepair + (MoreRepair * defeats)));
        defeats++;
        streak = 0;
    }

    /// <param name="hours">Since the war began.</param>
    /// <param name="isOurs">Ours sail to the right.</param>
    public (int X, int Y) Place(double hours, bool isOurs, Call call)
    {
        if (Town.Of(call).Find(key) is not { } resident)
        {
            return (x, y);
        }

        int way = (int)(hours * CellsAnHour * resident.Variation(50));
        return (Math.Clamp(isOurs ? x + way : x - way, 0, War.Size - 1), y);
    }

    public int Score(double hours, Call call) => score + (Town.Of(call).Find(key) is { } resident ? (int)(hours * ScoreAnHour * resident.Variation(51)) : 0);

    public Tov_GuildWarUser.WarState State(Call call) => IsSunk(call) ? Tov_GuildWarUser.WarState.dead : Tov_GuildWarUser.WarState.stand;
}
