namespace Hollin.TovRPG;

/// <summary>The column holds keys of the data texts. The content build checks that both languages have them.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TextKeyAttribute : Attribute;

/// <summary>The column names rows of another table by their first column; 0 names none. The content build checks that they exist.</summary>
public abstract class RowOfAttribute(Type table) : Attribute
{
    public Type Table => table;

    public int Sheet { get; set; }
}

/// <inheritdoc/>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RowOfAttribute<TTable>() : RowOfAttribute(typeof(TTable));
