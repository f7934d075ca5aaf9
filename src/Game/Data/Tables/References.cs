namespace Hollin.TovRPG;

/// <summary>The column holds keys of the data texts. The content build checks that both languages have them.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TextKeyAttribute : Attribute;

/// <summary>
/// The column holds keys of another table's rows, which stand in the first column there; 0 is none. The content build checks that the rows exist.
/// </summary>
public abstract class RowOfAttribute(Type table) : Attribute
{
    public Type Table => table;

    /// <summary>The sheet of the other table, counted from 0.</summary>
    public int Sheet { get; set; }
}

/// <inheritdoc/>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RowOfAttribute<TTable>() : RowOfAttribute(typeof(TTable));
