using System.Text.Json;

namespace Bench.Month;

/// <summary>Keeps the game's files and the player's diary of every evening in a folder, so that a month can go on from there.</summary>
internal sealed class SavedDays(string folder)
{
    private const string DiaryFile = "diary.json";

    public bool HasEvening(int day) => Directory.Exists(FolderOf(day));

    public void Save(string gameFolder, Diary diary)
    {
        string day = FolderOf(diary.Days.Count);
        Copy(gameFolder, day);
        File.WriteAllText(Path.Combine(day, DiaryFile), JsonSerializer.Serialize(diary));
    }

    /// <summary>Puts the files of the last saved evening before a day into the game's folder, and gives its diary, if there is one.</summary>
    public Diary? LoadBefore(int day, string gameFolder)
    {
        if (Enumerable.Range(1, day - 1).Select(FolderOf).LastOrDefault(Directory.Exists) is not { } saved)
        {
            return null;
        }

        Copy(saved, gameFolder);
        return JsonSerializer.Deserialize<Diary>(File.ReadAllText(Path.Combine(saved, DiaryFile)))!;
    }

    /// <summary>Puts a copy of a folder in the place of another one.</summary>
    private static void Copy(string from, string to)
    {
        if (Directory.Exists(to))
        {
            Directory.Delete(to, recursive: true);
        }

        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
    }

    private string FolderOf(int day) => Path.Combine(folder, $"day{day:00}");
}
