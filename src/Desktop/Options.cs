using System.Globalization;

namespace Hollin.TovRPG.Desktop;

/// <summary>What the command line says.</summary>
internal sealed record Options
{
    public const string Help = """
        dotnet run --project src/Desktop [-- OPTIONS]

          --data FOLDER              keeps all of the player's files there
          --headless                 opens no window
          --speed N                  plays N frames in the time of one
          --tour FILE                plays a script of steps, then ends
          --gallery FOLDER [NAME…]   writes a picture of every screen and checks it
          --page NAME                opens one page of the gallery instead of the game
          --battle [NAME=VALUE…]     fights a stage of the campaign without lobby and server: stage, squad, level, grade, auto, seed, crowd, story, states
          --language ko|en           instead of the system's
        """;

    public string Data { get; private set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Tov");

    public bool IsHeadless { get; private set; }

    public int Speed { get; private set; } = 1;

    public string? Tour { get; private set; }

    public string? Gallery { get; private set; }

    public string? Page { get; private set; }

    public BattleTrial? Battle { get; private set; }

    public string? Language { get; private set; }

    public List<string> GalleryNames { get; } = [];

    /// <summary>A tour or the gallery plays, and any logged error fails the run.</summary>
    public bool IsScripted => Tour != null || Gallery != null;

    /// <summary>Fails with ArgumentException and a sentence for the player.</summary>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Length; i++)
        {
            string name = arguments[i];
            string Value() => i + 1 < arguments.Length ? arguments[++i] : throw new ArgumentException($"{name} needs a value.");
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
                case "--speed":
                    options.Speed = int.TryParse(Value(), CultureInfo.InvariantCulture, out int speed) && speed > 0
                        ? speed
                        : throw new ArgumentException("--speed needs a whole number above 0.");
                    break;
                case "--tour":
                    options.Tour = Value();
                    break;
                case "--page":
                    options.Page = Value();
                    break;
                case "--language":
                    options.Language = Value();
                    break;
                case "--gallery":
                    options.Gallery = Value();
                    options.GalleryNames.AddRange(More());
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
}
