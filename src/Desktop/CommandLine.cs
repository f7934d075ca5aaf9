using System.CommandLine;
using System.CommandLine.Parsing;
using System.Globalization;
using Hollin.TovRPG.Desktop.Gallery;
using Hollin.TovRPG.DevScenes;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>The options of the command line, which developers use. A player's start gives none and never comes here.</summary>
internal static class CommandLine
{
    /// <summary>The exit code for options that make no sense.</summary>
    private const int Refused = 2;

    /// <summary>Ten years. A larger number of days counts as this one, so that the account never began before the calendar.</summary>
    private const int MostDays = 3650;

    private static readonly Option<string> Data = Value("--data", "FOLDER", "Keeps all of the player's files there.", FullPath);

    private static readonly Option<int?> Days = Number(
        "--days", least: 0, "Begins in the lobby of an account that has played N days, at most ten years. After 7 everything is unlocked.");

    private static readonly Option<bool> Popups = Switch("--popups", "With --days: shows the day's popups at every start, as a player meets them.");

    private static readonly Option<bool> Full = Switch("--full", "With --days: that account's inventories are as large as they get, and full.");

    private static readonly Option<bool> InGuild = Switch("--guild", "With --days: the account is in a guild, and has squads for the raid and the war.");

    private static readonly Option<bool> AtWar = Switch("--war", """
        Like --guild, and in the coming war an enemy and a card wait beside the own ship; --full fills both fleets. Without --clock, the game begins at the
        next war if there is none on that day.
        """.ReplaceLineEndings(" "));

    private static readonly Option<DateTime?> Clock = Value<DateTime?>(
        "--clock",
        "TIME",
        "Starts client and server at that time, such as \"2027-01-04 09:00\".",
        static text => ClockChange.Read(text, DateTime.Now) ?? throw new ArgumentException("--clock needs a time such as \"2027-01-04 09:00\"."));

    private static readonly Option<int?> Seed = Number("--seed", least: 0, "Makes chance repeatable, for client and server.");

    private static readonly Option<string> Language = Choice("--language", "Speaks this language instead of the system's.", "ko", "en");

    private static readonly Option<bool> IsHeadless = Switch("--headless", "Opens no window.");

    private static readonly Option<string> Draw = Choice(
        "--draw", "Draws and sounds although there is no window, for measurements. With no-pixels, the card's own work is left out.", "all", "no-pixels");

    private static readonly Option<bool> IsRealTime = Switch("--real-time", "Plays 60 frames a second although there is no window, for measurements.");

    private static readonly Option<int?> Speed = Number("--speed", least: 1, "Plays N frames in the time of one.");

    private static readonly Option<string> Tour = Value(
        "--tour", "FILE", "Plays a script of steps, then ends. Its first line may give options: \"#: --days 7\".", static file => file);

    private static readonly Option<bool> Chat = Switch("--chat", "Lets a tour connect to the chat, which scripts otherwise do without.");

    private static readonly Option<string[]> Pictures = new("--gallery")
    {
        HelpName = "FOLDER [NAME…]",
        Description = "Writes a picture of every screen, or of those with these names, and checks it.",
        Arity = ArgumentArity.OneOrMore,
        AllowMultipleArgumentsPerToken = true,
    };

    private static readonly Option<(int Number, int Count)?> Share = Value<(int, int)?>(
        "--share", "2/4", "Takes only the second quarter of the gallery's pages.", static text => ReadShare(text));

    private static readonly Option<GalleryPage> Page = Value(
        "--page",
        "NAME",
        "Opens one page of the gallery instead of the game.",
        static name => GalleryPage.All([name]).FirstOrDefault() ?? throw new ArgumentException($"No page's name begins with {name}."));

    private static readonly Option<BattleTrial> Battle = new("--battle")
    {
        HelpName = "NAME=VALUE…",
        Description = "Fights a stage of the campaign without lobby and server: stage, squad, level, grade, auto, seed, crowd, story, states.",
        Arity = ArgumentArity.ZeroOrMore,
        AllowMultipleArgumentsPerToken = true,
        CustomParser = static words => Try(words, () => BattleTrial.Read([.. words.Tokens.Select(static word => word.Value)])),
    };

    private static readonly Option<DevScene> Scene = Value(
        "--scene", "NAME", "Opens a developer scene. Without a name, and as the only option, it lists them.", DevScene.Named);

    private static readonly RootCommand All = new("""
        Plays Tov.

        Without --data, a run with --days, --clock, --scene or --tour uses a temporary folder and leaves your own account alone.
        """)
    {
        Data, Days, Popups, Full, InGuild, AtWar, Clock, Seed, Language, IsHeadless, Draw, IsRealTime, Speed, Tour, Chat, Pictures, Share, Page, Battle, Scene,
    };

    /// <summary>Reads the options.</summary>
    /// <param name="arguments">The command line.</param>
    /// <param name="result">The exit code if there is nothing to run.</param>
    /// <returns>Null if the options asked for nothing but an answer, such as the help, or if they make no sense. Then the console has been told.</returns>
    public static Options? Read(string[] arguments, out int result)
    {
        if (arguments is ["--scene"])
        {
            Console.WriteLine($"These are the developer scenes:\n{DevScene.List}");
            result = 0;
            return null;
        }

        ParseResult typed = All.Parse(arguments);
        if (IsAnswered(typed, out result))
        {
            return null;
        }

        // The command line comes first, so it wins over the tour's first line.
        List<ParseResult> lines = [typed];
        if (typed.GetValue(Tour) is { } tour && File.Exists(tour))
        {
            lines.Add(All.Parse(TourStep.OptionsOf(File.ReadAllText(tour))));
            if (IsAnswered(lines[1], out result))
            {
                return null;
            }
        }

        Options options = Gather(lines);
        if (options.Days == null && (options.Popups || options.Full || options.InGuild || options.AtWar))
        {
            // The player's own account gets no such gifts, and its game mustn't begin at the next war.
            Console.Error.WriteLine("--popups, --full, --guild and --war need --days.");
            result = Refused;
            return null;
        }

        // After a war, the clock still tells of it until the next season begins.
        if (options.AtWar && options.Clock is { } time && time >= WarClock.At(time).WarEnds)
        {
            Console.Error.WriteLine("At that time no war is coming. Wars begin on Mondays and Thursdays.");
            result = Refused;
            return null;
        }

        // This comes last, so that a refused command line leaves no folder behind.
        bool keepsAccount = lines.Exists(static line => line.GetResult(Data) != null) || (options.Tour == null && options.Days == null && options.Clock == null);
        return keepsAccount ? options : options with { Data = Directory.CreateTempSubdirectory("tov").FullName, IsDataTemporary = true };
    }

    /// <summary>Answers a line that asks for help or for the version, or that can't be understood.</summary>
    private static bool IsAnswered(ParseResult line, out int result)
    {
        result = 0;
        if (line.Action != null)
        {
            result = line.Invoke() == 0 ? 0 : Refused;
        }

        return line.Action != null;
    }

    /// <summary>Puts the options together. Each comes from the first line that has it.</summary>
    private static Options Gather(List<ParseResult> lines)
    {
        ParseResult? LineWith(Option option) => lines.Find(line => line.GetResult(option) is { Implicit: false });
        T? Get<T>(Option<T> option) => LineWith(option) is { } line ? line.GetValue(option) : default;

        var usual = new Options();
        string[] pictures = Get(Pictures) ?? [];
        DevScene? scene = Get(Scene);
        return usual with
        {
            Data = Get(Data) ?? usual.Data,

            // Scenes open from the lobby, so they need an account.
            Days = Get(Days) is { } days ? Math.Min(days, MostDays) : scene == null ? null : 1,
            Popups = Get(Popups),
            Full = Get(Full),
            InGuild = Get(InGuild),
            AtWar = Get(AtWar),
            Clock = Get(Clock),
            Seed = Get(Seed),
            Language = Get(Language),
            IsHeadless = Get(IsHeadless),
            Draw = Get(Draw),
            IsRealTime = Get(IsRealTime),
            Speed = Get(Speed) ?? usual.Speed,
            Tour = Get(Tour),
            Chat = Get(Chat),
            Gallery = pictures.FirstOrDefault(),
            GalleryNames = [.. pictures.Skip(1)],
            Share = Get(Share) ?? usual.Share,
            Page = Get(Page),
            Battle = LineWith(Battle) == null ? null : Get(Battle) ?? new BattleTrial(),
            Scene = scene,
        };
    }

    private static Option<bool> Switch(string name, string help) => new(name) { Description = help };

    private static Option<int?> Number(string name, int least, string help) => Value<int?>(
        name,
        "N",
        help,
        text => int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number >= least
            ? number
            : throw new ArgumentException($"{name} needs a whole number of at least {least}."));

    private static Option<string> Choice(string name, string help, params string[] values)
    {
        Option<string> option = new(name) { Description = help };
        return option.AcceptOnlyFromAmong(values);
    }

    /// <param name="name">The option.</param>
    /// <param name="value">What the help calls its value.</param>
    /// <param name="help">What the option does.</param>
    /// <param name="read">Reads the value, and throws an ArgumentException with a sentence for the developer if that makes no sense.</param>
    private static Option<T> Value<T>(string name, string value, string help, Func<string, T> read) => new(name)
    {
        HelpName = value,
        Description = help,
        Arity = ArgumentArity.ExactlyOne,
        CustomParser = word => Try(word, () => read(word.Tokens[0].Value)),
    };

    private static T? Try<T>(ArgumentResult words, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (ArgumentException fault)
        {
            words.AddError(fault.Message);
            return default;
        }
    }

    /// <summary>A folder's path, without the separator that a shell may have put at its end. Others compare it with paths that have none.</summary>
    private static string FullPath(string folder) => Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));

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
