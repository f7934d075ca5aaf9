using System.Text;
using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Preview;
using ContentBuilder.Publishing;
using Hollin.TovRPG;

// ContentBuilder                                makes the packages
// ContentBuilder --preview FILE CELL…           also draws templates at any moment, side by side: see PreviewCommand
// ContentBuilder --licences FILE FOLDER         only writes the licences of the libraries that the file lists
// ContentBuilder --sheet PACKAGE FILE [NAME]    also draws the package's sprites, or those with NAME in their names, as a PNG picture
string root = Folders.FindRoot();
if (args is ["--licences", var list, var folder])
{
    string? missing = Licences.Write(root, File.ReadAllLines(list), folder);
    Console.Error.Write(missing == null ? "" : $"licences: error: {missing}\n");
    return missing == null ? 0 : 1;
}

var build = new ContentBuild(root, Steps.All()) { ClassesToCheck = typeof(Tov_Data).Assembly.GetTypes(), BeforeFirstBuild = AskForPatience };
IReadOnlyList<string> problems = build.Run();
foreach (string problem in problems)
{
    Console.Error.WriteLine(problem);
}

// The icon shows a picture of the title, so it is drawn anew when that package is newer. A missing icon counts as very old.
string title = Path.Combine(build.Folders.Packages, "title");
if (problems.Count == 0 && File.GetLastWriteTimeUtc(build.Folders.Icon) < File.GetLastWriteTimeUtc(title))
{
    ProgramIcon.Write(build.Folders.Packages, build.Folders.Icon);
}

if (args is ["--sheet", var package, var file, .. var names])
{
    SpriteSheet.Write(root, Path.Combine(build.Folders.Packages, package), file, names.FirstOrDefault() ?? "");
}

if (args is ["--preview", var picture, .. var cells])
{
    PreviewCommand.Run(build.Folders.Packages, picture, cells);
}

return problems.Count == 0 ? 0 : 1;

// "dotnet run" hides what a build prints, and whoever waits for the game would see nothing for minutes. So this goes straight to the terminal.
static void AskForPatience()
{
    try
    {
        using FileStream terminal = new(OperatingSystem.IsWindows() ? "CONOUT$" : "/dev/tty", FileMode.Open, FileAccess.Write);
        terminal.Write(Encoding.UTF8.GetBytes("The first build makes all pictures and sounds of the game, which takes a minute or two." + Environment.NewLine));
    }
    catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or NotSupportedException)
    {
        // There is no terminal, so nobody waits in front of it.
    }
}
