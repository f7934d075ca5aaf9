using System.Reflection;

namespace ContentBuilder.Names;

/// <summary>
/// Follows the strings written in an assembly through variables, fields, parameters, results, tuples and collections, so that one can ask which of
/// them may reach an argument of a call. Strings that are read from tables or templates, or handed to a delegate, are not followed.
/// </summary>
internal sealed class StringFlow
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>All that is ever put into each slot.</summary>
    private readonly Dictionary<Slot, List<Origin>> stored = [];

    private readonly HashSet<Module> modules;

    /// <param name="types">The types whose methods are read.</param>
    public StringFlow(IEnumerable<Type> types)
    {
        modules = [.. types.Select(static type => type.Module)];
        foreach (MethodBase method in types.SelectMany(static type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared))))
        {
            if (method.GetMethodBody() is { } body)
            {
                new MethodReader(this, method, body).Read();
            }
        }
    }

    /// <summary>The calls of all methods that <see cref="Covers"/> accepts. The arguments don't include the object that is called.</summary>
    public List<(MethodBase Caller, MethodBase Called, Origin[][] Arguments)> Calls { get; } = [];

    /// <summary>Whether a member belongs to an assembly that is read, rather than to a library.</summary>
    public bool Covers(MemberInfo member) => modules.Contains(member.Module);

    public void Store(Slot slot, Origin[] value)
    {
        if (value.Length > 0 && !stored.TryAdd(slot, [.. value]))
        {
            stored[slot].AddRange(value);
        }
    }

    /// <summary>The written strings that a value may be.</summary>
    public IEnumerable<Literal> Literals(Origin[] value) => Trace(value, []).OfType<Literal>();

    /// <summary>
    /// The string itself, and what it becomes when one of its gaps is filled with a string that is written elsewhere in the code. That place counts as the
    /// place of the whole, since it is where a wrong name is mended.
    /// </summary>
    public IEnumerable<Literal> Variants(Literal joined)
    {
        yield return joined;
        int gap = -1;
        foreach (Origin[] filling in joined.Fillings)
        {
            gap = joined.Text.IndexOf(Literal.Gap, gap + 1);
            foreach (Literal part in Literals(filling).Where(static part => part.Text.Length > 0))
            {
                yield return new Literal(joined.Text[..gap] + part.Text + joined.Text[(gap + 1)..], part.Method, part.Offset);
            }
        }
    }

    /// <summary>Follows a value back through slots and tuples to where it begins.</summary>
    /// <param name="seen">The origins that were looked at already, so that a circle comes to an end.</param>
    private List<Origin> Trace(IEnumerable<Origin> value, HashSet<Origin> seen)
    {
        List<Origin> found = [];
        foreach (Origin origin in value.Where(seen.Add))
        {
            switch (origin)
            {
                case Slot slot:
                    found.AddRange(Trace(stored.GetValueOrDefault(slot) ?? [], seen));
                    break;
                case ItemOf item:
                    // The same tuples may have been looked at before for another of their items. So this search forgets all but the items, which it needs to
                    // come to an end in a circle.
                    HashSet<Origin> seenItems = [.. seen.OfType<ItemOf>()];
                    foreach (TupleOf tuple in Trace(item.Tuples, seenItems).OfType<TupleOf>())
                    {
                        found.AddRange(Trace(tuple.Items.ElementAtOrDefault(item.Index) ?? [], seen));
                    }

                    break;
                default:
                    found.Add(origin);
                    break;
            }
        }

        return found;
    }
}
