namespace Hollin.TovRPG;

/// <summary>
/// A table of the game's design data: sheets of rows, addressed by position. Tables come out of packages and are shared by everybody who reads
/// them, so nothing may change a row or a list. A text that players see stands in a row as a key of the data texts. Columns whose names end in
/// <c>_text</c> are remarks for whoever edits the table, and no code reads them.
/// </summary>
public abstract class StaticTable<TRow>
    where TRow : class
{
    public List<Sheet> sheets = [];

    /// <summary>The rows of a sheet. Most tables have only the first one. If there is no such sheet, the list is empty.</summary>
    public List<TRow> Rows(int sheet = 0) => sheet >= 0 && sheet < sheets.Count ? sheets[sheet].list : [];

    /// <summary>
    /// The first row with an id, or the last one. It suits long sheets that are often asked: the first call makes an index of the sheet. So all calls for a
    /// sheet must agree on what its ids are and which row counts.
    /// </summary>
    public TRow? ById(int sheet, int id, Func<TRow, int> idOf, bool last = false) =>
        sheet >= 0 && sheet < sheets.Count ? sheets[sheet].ById(id, idOf, last) : null;

    public sealed class Sheet
    {
        public string name = "";
        public List<TRow> list = [];

        private Dictionary<int, TRow>? index;

        internal TRow? ById(int id, Func<TRow, int> idOf, bool last) => (index ??= Index(idOf, last)).GetValueOrDefault(id);

        private Dictionary<int, TRow> Index(Func<TRow, int> idOf, bool last)
        {
            var rows = new Dictionary<int, TRow>();
            foreach (TRow row in list)
            {
                if (last || !rows.ContainsKey(idOf(row)))
                {
                    rows[idOf(row)] = row;
                }
            }

            return rows;
        }
    }
}
