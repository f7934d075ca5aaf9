namespace Hollin.TovRPG;

/// <summary>
/// A table of the game's design data: sheets of rows, addressed by position. Tables come out of packages and are shared by everybody who reads
/// them, so nothing may change a row or a list. A text that players see stands in a row as a key of the data texts.
/// </summary>
public abstract class StaticTable<TRow>
    where TRow : class
{
    public List<Sheet> sheets = [];

    /// <summary>The rows of a sheet; none when there is no such sheet.</summary>
    public List<TRow> Rows(int sheet) => sheet >= 0 && sheet < sheets.Count ? sheets[sheet].list : [];

    public sealed class Sheet
    {
        public string name = "";
        public List<TRow> list = [];
    }
}
