namespace ContentBuilder.Building;

/// <summary>The folders that the build reads and writes.</summary>
public sealed class Folders(string root)
{
    public string Root => root;

    public string Templates => Path.Combine(root, "content/templates");

    /// <summary>The finished packages.</summary>
    public string Packages => Path.Combine(root, "build/content");

    /// <summary>The icon of the program's file on Windows. That for macOS lies beside it.</summary>
    public string Icon => Path.Combine(root, "build/Tov.ico");

    /// <summary>What is kept so that the next build has less to do. May be deleted at any time.</summary>
    public string Cache => Path.Combine(root, "build/cache");

    /// <summary>The project in which this program was built: the folder above it that holds the solution.</summary>
    public static string FindRoot()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            if (File.Exists(Path.Combine(folder.FullName, "Game.slnx")))
            {
                return folder.FullName;
            }
        }

        throw new DirectoryNotFoundException($"{AppContext.BaseDirectory} lies in no copy of the project.");
    }
}
