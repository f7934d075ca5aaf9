using System.IO.Compression;
using System.Text.Json;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>Finds the game's own files, and tells if a player has copied or unpacked them only in part.</summary>
internal static class GameFiles
{
    /// <summary>The folder of the built packages.</summary>
    public static string ContentFolder { get; } = AppContext.GetData("ContentFolder") as string ?? Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>What to tell a player whose packages aren't all there and whole, or null. Their texts can't be relied on then.</summary>
    /// <param name="language">As the command line names it, or null for that of the system.</param>
    public static string? FindFault(string? language)
    {
        if (PackageNames() is { } names && names.AsParallel().All(IsWhole))
        {
            return null;
        }

        // Only a stage knows the language of the system, and the game's own doesn't exist yet.
        using var stage = new Stage(new StageSetup());
        bool isKorean = (language ?? stage.Device.Language) == "ko";

        // On Linux the font of the system's message box has no Hangul.
        return isKorean && !OperatingSystem.IsLinux()
            ? $"게임 데이터 폴더가 없거나 손상되었어요. 게임을 다시 복사하거나 압축을 다시 풀어 주세요.\n{ContentFolder}"
            : $"This folder of the game is missing or damaged, so please copy or unpack the game again:\n{ContentFolder}";
    }

    /// <summary>The names of all packages, or null if the file that lists them is missing or damaged.</summary>
    private static IEnumerable<string>? PackageNames()
    {
        try
        {
            return IsWhole(Tov_AssetLoader.Manifest) ? new PackageShelf(ContentFolder).Open(Tov_AssetLoader.Manifest)?.Dependencies.Keys : null;
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or JsonException)
        {
            return null;
        }
    }

    /// <summary>
    /// Whether a package is there and complete. The list of what is in it stands at its end, so a file that was copied in part has none.
    /// </summary>
    private static bool IsWhole(string package)
    {
        try
        {
            using ZipArchive archive = ZipFile.OpenRead(Path.Combine(ContentFolder, package));
            return archive.Entries.Count > 0;
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
