namespace Hollin.TovRPG.Server;

/// <summary>The rules of the raid, in which a guild's members fight the same two bosses for points for a week.</summary>
internal static class GuildRaid
{
    public const string Start = "user/guild_raid/battle/start";

    /// <summary>The text of <see cref="MessageKey.NoRaidTickets"/> names this number too.</summary>
    public const int TicketsADay = 3;

    /// <summary>
    /// The usual score of a raid, as real squads reach it on automatic. With the power that they have on the third day it is 125 points. From there it first
    /// grows with the square of the power, and then ever more slowly, to 8,500 points at the campaign's end. Scores are counted in hundredths of a point.
    /// </summary>
    private const float EarlyPower = 6400, EarlyScore = 12_500, Growth = 2.15f, Slowing = 0.18f;

    /// <summary>The raids that a resident fights in a week on average. They use half of their tickets.</summary>
    private const float RaidsAWeek = TicketsADay * Cycles.Week / 2f;

    public static int Season(Call call) => Cycles.Number(Cycles.Week, call.Today);

    public static DateTime SeasonBegin(Call call) => Cycles.FirstDay(Cycles.Week, Season(call));

    public static DateTime SeasonEnd(Call call) => Cycles.FirstDay(Cycles.Week, Season(call) + 1);

    /// <summary>
    /// What a squad of some power usually scores in one raid, in hundredths. A stronger one both hits harder and stands longer. One that is too weak to
    /// be let in scores nothing.
    /// </summary>
    public static float UsualScore(int power)
    {
        float lead = MathF.Log(power / EarlyPower);
        return power < Tov_GuildRaidPage.EnterPowerScore ? 0 : EarlyScore * MathF.Exp(lead * (Growth - (Slowing * lead)));
    }

    /// <summary>What a resident with some power usually scores in a week, in hundredths.</summary>
    public static float UsualWeek(int power) => RaidsAWeek * UsualScore(power);

    /// <summary>The hour of the day at which a resident raids.</summary>
    public static int HourOf(Resident resident) => resident.Dice(ResidentChance.RaidHour).Next(24);

    /// <summary>What a resident scores on a day, with none, some or all of the day's tickets.</summary>
    public static int DayScore(Resident resident, DateTime day, Call call)
    {
        int days = (day - resident.born).Days;
        int power = call.Table<ProgressCurve>().At(resident.DaysPlayed(day)).power;
        Random dice = resident.Dice(ResidentChance.Raids, days);
        int raids = dice.Next(TicketsADay + 1);

        // The score of a day is up to a fifth above or below the usual one.
        float luck = 0.8f + (0.4f * dice.NextSingle());
        return (int)(raids * UsualScore(power) * luck);
    }
}

/// <summary>The player's tickets for the guild raid, which are new every day.</summary>
[Stored("raid")]
internal sealed class RaidTickets
{
    /// <summary>How many were used today. Tickets that the player gets count as fewer, so it can fall below 0.</summary>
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
