namespace Hollin.TovRPG.Server;

/// <summary>A guild's members fight the same boss for points, a week long.</summary>
internal static class GuildRaid
{
    public const string Start = "user/guild_raid/battle/start";

    public const int TicketsADay = 3;

    private const float ScoreForPower = 10;

    public static int Season(Call call) => Cycles.Number(Cycles.Week, call.Today);

    public static DateTime End(Call call) => Cycles.Begin(Cycles.Week, Season(call) + 1);

    /// <summary>What a squad of some power usually scores in one raid, in hundredths. Grown squads on automatic make 6 to 20 times their power.</summary>
    public static float UsualScore(int power) => power < Tov_GuildRaidPage.EnterPowerScore ? 0 : power * ScoreForPower;

    public static int HourOf(Resident resident) => resident.Dice(20).Next(24);

    /// <summary>A resident uses none, some or all of the day's tickets.</summary>
    public static int DayScore(Resident resident, DateTime day, Call call)
    {
        Random dice = resident.Dice(1000 + (day - resident.born).Days);
        int power = call.Table<Neighbour>().At((day - resident.born).Days * resident.Variation(1)).power;
        return (int)(dice.Next(TicketsADay + 1) * UsualScore(power) * (0.8f + (0.4f * dice.NextSingle())));
    }
}

[Stored("raid")]
internal sealed class RaidTickets
{
    /// <summary>Gifts make it go below 0.</summary>
    public Daily used = new();

    public int Left(Call call) => Math.Max(0, GuildRaid.TicketsADay - used.Today(call));

    public void Take(Call call)
    {
        if (Left(call) == 0)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        used.Add(1, call);
    }
}
