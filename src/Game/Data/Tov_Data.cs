using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The game's design data. A table is read from package "data" when somebody first asks for it, and stays for the run. Only that of the collection books is let
/// go at each entry to the lobby. The rows and lists that a table gives are its own, so nobody may change them. A look-up of a single row gives null if it
/// finds none.
/// </summary>
public sealed partial class Tov_Data : kISingleton<Tov_Data>
{
    /// <summary>Whether the hero and skill tables are read at the start, and not when somebody first asks. Reserved: nothing sets it.</summary>
    public bool allLoad;

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    protected override void OnStarted()
    {
        if (allLoad)
        {
            // Somebody may have asked for them already. These take the place of what was read then.
            characters = null;
            skills = null;
            heroSkills = null;
            Table(ref characters);
            Table(ref skills);
            Table(ref heroSkills);
        }
    }

    /// <summary>The table, which is read from the package when it is first asked for. A missing table counts as empty and is asked for again.</summary>
    /// <param name="place">The field that keeps it.</param>
    /// <param name="asset">Its name in the package, where that isn't the class's.</param>
    private static TTable Table<TTable>(ref TTable? place, string? asset = null)
        where TTable : class, new()
    {
        asset ??= typeof(TTable).Name;
        place ??= Tov_AssetLoader.Instance.GetScriptableFromFile<TTable>("data", asset);
        if (place == null)
        {
            Log.Error($"Table {asset} is missing");
            return new TTable();
        }

        return place;
    }
}
