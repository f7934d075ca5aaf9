using System.Collections;

namespace Stagecraft;

/// <summary>
/// Marks a plain class that belongs to the component that holds it: a copied component gets a copy of it, as it does of arrays, lists, maps and signals. Other
/// objects are shared.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RecordAttribute : Attribute;

/// <summary>Copies an object tree. References inside the tree lead to the copies, those to the outside stay.</summary>
internal static class Copier
{
    public static Node Copy(Node source)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        Node copy = CopyTree(source, copies);

        // The loop needs a list of its own, since copying the fields adds records to the copies.
        foreach ((object from, object to) in copies.ToArray())
        {
            if (from is Component)
            {
                CopyFields(from, to, copies);
            }
        }

        return copy;
    }

    private static Node CopyTree(Node source, Dictionary<object, object> copies)
    {
        var copy = new Node(source.Name) { Tag = source.Tag, Layer = source.Layer, SurvivesScenes = source.SurvivesScenes };
        copies.Add(source, copy);
        copy.SetActive(source.ActiveSelf);
        copy.LocalRotation = source.LocalRotation;
        copy.LocalScale = source.LocalScale;
        if (source.Place is { } place)
        {
            Place own = copy.UsePlace();
            own.AnchorMin = place.AnchorMin;
            own.AnchorMax = place.AnchorMax;
            own.Pivot = place.Pivot;
            own.Position = place.Position;
            own.Size = place.Size;
        }
        else
        {
            copy.LocalPosition = source.LocalPosition;
        }

        foreach (Component component in source.Components)
        {
            copies.Add(component, copy.Add((Component)Activator.CreateInstance(component.GetType())!));
        }

        foreach (Node child in source.Children)
        {
            CopyTree(child, copies).SetParent(copy, keepWorld: false);
        }

        return copy;
    }

    private static void CopyFields(object from, object to, Dictionary<object, object> copies)
    {
        foreach (Field field in Fields.Of(from.GetType()))
        {
            field.Set(to, CopyValue(field.Get(from), copies));
        }
    }

    private static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            case null or string or ValueType:
                return value;
            case Node or Component:
                return copies.GetValueOrDefault(value, value);
            case Array array:
                return CopyArray(array, copies);
            case IDictionary map when value.GetType().IsGenericType:
                return CopyMap(map, copies);
            case IList list when value.GetType().IsGenericType:
                return CopyList(list, copies);
            case Signal signal:
                return signal.CopyFor(target => (Component)copies.GetValueOrDefault(target, target));
            default:
                return value.GetType().IsDefined(typeof(RecordAttribute), inherit: true) ? CopyRecord(value, copies) : value;
        }
    }

    private static Array CopyArray(Array array, Dictionary<object, object> copies)
    {
        var copy = (Array)array.Clone();
        if (!array.GetType().GetElementType()!.IsValueType)
        {
            for (int i = 0; i < copy.Length; i++)
            {
                copy.SetValue(CopyValue(copy.GetValue(i), copies), i);
            }
        }

        return copy;
    }

    private static IDictionary CopyMap(IDictionary map, Dictionary<object, object> copies)
    {
        var copy = (IDictionary)Activator.CreateInstance(map.GetType())!;
        foreach (DictionaryEntry entry in map)
        {
            // The keys are numbers and words, which need no copy.
            copy.Add(entry.Key, CopyValue(entry.Value, copies));
        }

        return copy;
    }

    private static IList CopyList(IList list, Dictionary<object, object> copies)
    {
        var copy = (IList)Activator.CreateInstance(list.GetType())!;
        foreach (object? item in list)
        {
            copy.Add(CopyValue(item, copies));
        }

        return copy;
    }

    /// <summary>Copies an object whose class has the <see cref="RecordAttribute"/>. One that is held by two fields stays one object.</summary>
    private static object CopyRecord(object value, Dictionary<object, object> copies)
    {
        if (copies.TryGetValue(value, out object? known))
        {
            return known;
        }

        object record = Activator.CreateInstance(value.GetType())!;
        copies[value] = record;
        CopyFields(value, record, copies);
        return record;
    }
}
