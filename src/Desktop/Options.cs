using System.Globalization;
using Hollin.TovRPG.Desktop.Gallery;
using Hollin.TovRPG.DevScenes;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>The options of the command line. <see cref="Help"/> says what each of them does.</summary>
internal sealed record Options
{
    public const string Help = """
        Tov [OPTIONS], or in a copy of the project: dotnet run --project src/Desktop -- [OPTIONS]

          --data FOLDER              keeps all of the player's files there
          --days N                   begins in the lobby of an account that has played N days, at most ten years; after 7 everything is unlocked
          --popups                   with --days: shows the day's popups at every start, as a player meets them
          --full                     with --days: that account's inventories are as large as they get, and full
          --clock "2027-01-04 09:00" starts client and server at that time
          --seed N                   makes chance repeatable, for client and server
          --headless                 opens no window
          --draw all|no-pixels       draws and sounds although there is no window, for measurements; no-pixels leaves out the card's own work
          --real-time                plays 60 frames a second although there is no window, for measurements
          --speed N                  plays N frames in the time of one
          --tour FILE                plays a script of steps, then ends; its first line may give options: "#: --days 7"
          --guild                    with --days: the account is in a guild, and has squads for the raid and the war
          --war                      like --guild, and in the coming war an enemy and a card wait beside the own ship; --full fills both fleets.
                                     Without --clock, the game begins at the next war if there is none on that day
          --chat                     lets a tour connect to the chat, which scripts otherwise do without
          --gallery FOLDER [NAME…]   writes a picture of every screen and checks it
          --share 2/4                takes only the second quarter of the gallery's pages
          --page NAME                opens one page of the gallery instead of the game
          --battle [NAME=VALUE…]     fights a stage of the campaign without lobby and server: stage, squad, level, grade, auto, seed, crowd, story, states
          --scene [NAME]             opens a developer scene; without a name it lists them
          --language ko|en           instead of the system's

        Without --data, a run with --days, --clock, --scene or --tour uses a temporary folder and leaves your own account alone.
        """;

    /// <summary>Ten years. A larger number of days counts as this one, so that the account never began before the calendar.</summary>
    private const int MostDays = 3650;

    /// <summary>The usual folder of the player's files. It isn't made here, since whoever names another may have no home to make it in.</summary>
    private static readonly string UsualData = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tov");

    /// <summary>The folder of the player's files.</summary>
    public string Data { get; private set; } = UsualData;

    /// <summary>Whether the player's files lie in their usual folder, which nothing else uses.</summary>
    public bool HasUsualData => Data == UsualData;

    /// <summary>Whether the data folder was made for this run and is deleted after it.</summary>
    public bool IsDataTemporary { get; private set; }

    public int? Days { get; private set; }

    public bool Popups { get; private set; }

    public bool Full { get; private set; }

    public DateTime? Clock { get; private set; }

    public int? Seed { get; private set; }

    public bool IsHeadless { get; private set; }

    /// <summary>"all", "no-pixels", or null for a run without a window that draws only when a picture is taken.</summary>
    public string? Draw { get; private set; }

    public bool IsRealTime { get; private set; }

    public bool Chat { get; private set; }

    public bool InGuild { get; private set; }

    public bool AtWar { get; private set; }

    public int Speed { get; private set; } = 1;

    public string? Tour { get; private set; }

    public string? Gallery { get; private set; }

    public GalleryPage? Page { get; private set; }

    public BattleTrial? Battle { get; private set; }

    public DevScene? Scene { get; private set; }

    public string? Language { get; private set; }

    public List<string> GalleryNames { get; } = [];

    /// <summary>Which share of the gallery's pages this run takes, counted from 1, so that several runs can work side by side.</summary>
    public (int Number, int Count) Share { get; private set; } = (1, 1);

    /// <summary>Whether a tour or the gallery plays. Then any logged error fails the run.</summary>
    public bool IsScripted => Tour != null || Gallery != null;

    /// <summary>Reads the options. If one is wrong, this fails with an ArgumentException that has a sentence for the player.</summary>
    public static Options Read(string[] arguments)
    {
        Options options = Parse(arguments);
        if (options.Tour is { } tour && File.Exists(tour))
        {
            // The command line comes last, so it wins over the tour's first line.
            arguments = [.. TourStep.OptionsOf(File.ReadAllText(tour)), .. arguments];
            options = Parse(arguments);
        }

        if (options.AtWar && options.Clock is { } time && time >= WarClock.At(time).WarEnds)
        {
            throw new ArgumentException("At that time no war is coming. Wars begin on Mondays and Thursdays.");
        }

        // This comes last, so that a refused command line leaves no folder behind.
        if (!arguments.Contains("--data") && (options.Tour != null || options.Days != null || options.Clock != null))
        {
            options.Data = Directory.CreateTempSubdirectory("tov").FullName;
            options.IsDataTemporary = true;
        }

        return options;
    }

    private static Options Parse(string[] arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Length; i++)
        {
            string name = arguments[i];

            // The next word.
            string Value()
            {
                i++;
                return i < arguments.Length ? arguments[i] : throw new ArgumentException($"{name} needs a value.");
            }

            int Number(int least) => int.TryParse(Value(), CultureInfo.InvariantCulture, out int number) && number >= least
                ? number
                : throw new ArgumentException($"{name} needs a whole number of at least {least}.");

            // All words up to the next option.
            string[] More()
            {
                string[] more = [.. arguments.Skip(i + 1).TakeWhile(static word => !word.StartsWith('-'))];
                i += more.Length;
                return more;
            }

            switch (name)
            {
                case "--data":
                    options.Data = Path.GetFullPath(Value());
                    break;
                case "--headless":
                    options.IsHeadless = true;
                    break;
                case "--draw":
                    options.Draw = Value();
                    if (options.Draw is not ("all" or "no-pixels"))
                    {
                        throw new ArgumentException("--draw needs all or no-pixels.");
                    }

                    break;
                case "--popups":
                    options.Popups = true;
                    break;
                case "--guild":
                    options.InGuild = true;
                    break;
                case "--war":
                    options.AtWar = true;
                    break;
                case "--real-time":
                    options.IsRealTime = true;
                    break;
                case "--chat":
                    options.Chat = true;
                    break;
                case "--speed":
                    options.Speed = Number(least: 1);
                    break;
                case "--days":
                    options.Days = Math.Min(Number(least: 0), MostDays);
                    break;
                case "--full":
                    options.Full = true;
                    break;
                case "--seed":
                    options.Seed = Number(least: 0);
                    break;
                case "--clock":
                    options.Clock = ClockChange.Read(Value(), DateTime.Now) ?? throw new ArgumentException("--clock needs a time such as \"2027-01-04 09:00\".");
                    break;
                case "--tour":
                    options.Tour = Value();
                    break;
                case "--page":
                    string page = Value();
                    options.Page = GalleryPage.All([page]).FirstOrDefault()
                        ?? throw new ArgumentException($"No page's name begins with {page}.");
                    break;
                case "--language":
                    options.Language = Value();
                    break;
                case "--gallery":
                    options.Gallery = Value();
                    options.GalleryNames.AddRange(More());
                    break;
                case "--scene":
                    options.Scene = DevScene.Named(Value());

                    // Scenes open from the lobby, so they need an account.
                    options.Days ??= 1;
                    break;
                case "--share":
                    options.Share = ReadShare(Value());
                    break;
                case "--battle":
                    options.Battle = BattleTrial.Read(More());
                    break;
                default:
                    throw new ArgumentException($"There is no option {name}.");
            }
        }

        return options;
    }

    private static (int Number, int Count) ReadShare(string text)
    {
        if (text.Split('/') is [var first, var second]
            && int.TryParse(first, out int number)
            && int.TryParse(second, out int count)
            && number >= 1
            && number <= count)
        {
            return (number, count);
        }

        throw new ArgumentException("--share needs a value such as 2/4.");
    }
}
