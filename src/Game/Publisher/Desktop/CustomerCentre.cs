using System.Net;
using System.Reflection;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Opens the game's help page in the browser.</summary>
internal static class CustomerCentre
{
    /// <summary>
    /// Opens the page. It names the player and the player's folder, so it is written for them first, into that folder. Returns false if there is no folder or
    /// the page can't be written.
    /// </summary>
    /// <param name="stage">The stage whose device opens the page.</param>
    /// <param name="language">"KO" for the Korean page. Anything else opens the English one.</param>
    /// <param name="member">The player's member number, or 0 before the login.</param>
    public static bool Open(Stage stage, string language, int member)
    {
        if (stage.Setup.DataFolder is not { } folder)
        {
            return false;
        }

        string path = Path.Combine(folder, "publisher", "customer-centre.html");
        try
        {
            string page = Page(language == "KO" ? "ko" : "en")
                .Replace("{member}", member == 0 ? "-" : $"{member}")
                .Replace("{folder}", WebUtility.HtmlEncode(Path.GetFullPath(folder)));
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, page);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} can't be written: {fault.Message}");
            return false;
        }

        stage.Device.OpenAddress(new Uri(Path.GetFullPath(path)).AbsoluteUri);
        return true;
    }

    private static string Page(string language)
    {
        using Stream source = Assembly.GetExecutingAssembly().GetManifestResourceStream($"customer-centre.{language}.html")!;
        using var reader = new StreamReader(source);
        return reader.ReadToEnd();
    }
}
