using System.Text.Json;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The date for client and server. Usually it is the machine's. When the machine's clock has leapt far ahead or back, the game's date doesn't follow at once.
/// Otherwise a clock that is wrong for once would end seasons and letters, and no new day would begin until the real date has caught up.
/// </summary>
/// <param name="folder">The folder with the dates of the last start. They are read at once, since nobody else can read the save while the server has it.</param>
/// <param name="machine">The machine's date and time.</param>
public sealed class GameCalendar(string folder, Func<DateTime> machine)
{
    /// <summary>The number of years by which one date may be ahead of another. One that is further ahead was never real.</summary>
    internal const int Furthest = 100;

    /// <summary>The number of days without a start after which a new date is no longer believed at once.</summary>
    private const int LongestAway = 14;

    /// <summary>The date on which the game begins if the machine's is too far ahead at the very first start.</summary>
    private static readonly DateOnly FirstDay = new(2026, 12, 1);

    private readonly Lock gate = new();
    private readonly string file = FileIn(folder);
    private Dates? dates = Load(folder);

    /// <summary>The game's date and time. Any thread may call it.</summary>
    public DateTime Read()
    {
        lock (gate)
        {
            DateTime now = machine();
            var date = DateOnly.FromDateTime(now);
            if (dates?.Machine != date)
            {
                dates = dates?.GoTo(date) ?? Dates.Begin(date);
                Save();
            }

            return now.AddDays(dates.Game.DayNumber - dates.Machine.DayNumber);
        }
    }

    /// <summary>
    /// The dates of the last start. If the save has seen a later day, that one counts: the dates are lost, or the save was played elsewhere meanwhile.
    /// </summary>
    private static Dates? Load(string folder)
    {
        Dates? known = ReadFile(FileIn(folder));
        DateOnly? saved = SaveFile.LatestDay(folder) is { } day ? DateOnly.FromDateTime(day) : null;
        return saved == null || known?.Latest >= saved ? known : Dates.From(saved.Value);
    }

    private static Dates? ReadFile(string file)
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Dates>(File.ReadAllBytes(file)) : null;
        }
        catch (Exception fault) when (fault is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{file} can't be read: {fault.Message}");
            return null;
        }
    }

    private static string FileIn(string folder) => Path.Combine(folder, "calendar.json");

    private void Save()
    {
        try
        {
            SafeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(dates));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{file} can't be written: {fault.Message}");
        }
    }

    /// <param name="Machine">The machine's date when the game last saw a new one.</param>
    /// <param name="Game">The game's date at that time.</param>
    /// <param name="Latest">The latest date that the game has had.</param>
    private sealed record Dates(DateOnly Machine, DateOnly Game, DateOnly Latest)
    {
        public static Dates From(DateOnly day) => new(day, day, day);

        /// <summary>The dates of the very first start.</summary>
        public static Dates Begin(DateOnly date) => date.Year > FirstDay.Year + Furthest ? new(date, FirstDay, FirstDay) : From(date);

        /// <summary>The dates after these, when the machine has a new one.</summary>
        public Dates GoTo(DateOnly date)
        {
            if (Latest.Year > date.Year + Furthest)
            {
                // The game's date comes from a clock that was wrong, so it begins anew with the machine's.
                return From(date);
            }

            DateOnly game = Follow(date);
            return new Dates(date, game, game > Latest ? game : Latest);
        }

        /// <summary>The game's date for a new date of the machine.</summary>
        private DateOnly Follow(DateOnly date) => (date.DayNumber - Latest.DayNumber) switch
        {
            // One day back is no fault: a clock does that when its owner travels to the west.
            < -1 => BehindGame(date),
            <= LongestAway => date,
            _ => AfterLeap(date),
        };

        /// <summary>
        /// The game's date for a clock that is far ahead of it. That may be a long absence or a mistake. So the game first goes on by one day, and believes the
        /// clock only when that has reached its next date. Say the game was last played on 1 March. When the clock says 1 June, the game has 2 March, and when
        /// the clock says 2 June, so does the game.
        /// </summary>
        private DateOnly AfterLeap(DateOnly date)
        {
            // A clock that the game believes is never ahead of its latest date. So if the machine's was, the game has seen the leap before.
            bool hadLeapt = Machine > Latest;
            bool isNextDate = hadLeapt && date > Machine;
            bool canBeReal = date.Year <= Latest.Year + Furthest;
            return isNextDate && canBeReal ? date : Latest.AddDays(1);
        }

        /// <summary>
        /// The game's date for a clock that is days behind it. The game doesn't follow it back. Whenever the clock reaches a new date, the game goes on to its
        /// next day with the same name. Say the game has come to Tuesday, 1 June 2027, by mistake. When the clock is set to Monday, 1 March, the game stays where
        /// it is. When the clock reaches Tuesday, the game goes on to Tuesday, 8 June.
        /// </summary>
        private DateOnly BehindGame(DateOnly date)
        {
            bool wasSetBack = date < Machine;
            int daysToSameName = 1 + ((date.DayOfWeek - Latest.DayOfWeek + 6) % 7);
            return wasSetBack ? Latest : Latest.AddDays(daysToSameName);
        }
    }
}
