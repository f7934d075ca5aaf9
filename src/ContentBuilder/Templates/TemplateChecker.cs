using System.Collections;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using ContentBuilder.Tables;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>Builds a template as the game will, and looks for what the game would miss.</summary>
internal sealed class TemplateChecker(AssetIndex assets, FlatTemplate flat)
{
    private readonly List<TemplateFault> faults = [];

    /// <summary>The packages whose assets the template uses.</summary>
    private readonly SortedSet<string> packages = new(StringComparer.Ordinal);

    /// <summary>What is wrong, and the packages whose assets the template uses.</summary>
    /// <param name="name">The template's name.</param>
    public (List<TemplateFault> Faults, string[] Packages) Check(string name)
    {
        XElement root = XDocument.Parse(flat.Text, LoadOptions.SetLineInfo).Root!;
        CheckObject(root, new TemplateReader(FindAsset, Tell).Read(root, name));
        return (faults, [.. packages]);
    }

    private object? FindAsset(Type type, string package, string asset)
    {
        packages.Add(package);
        return assets.Find(type, package, asset);
    }

    /// <summary>Notes a fault. Ids inside pieces read "ok--label" in the flat form, but "ok.label" where people write them.</summary>
    private void Tell(int line, string what) => faults.Add(new TemplateFault(flat.At(line), what.Replace("--", ".", StringComparison.Ordinal)));

    /// <summary>Checks an object and all that is in it. Its elements and what was read from them have the same order.</summary>
    private void CheckObject(XElement element, Node node)
    {
        int component = 0, child = 0;
        foreach (XElement inner in element.Elements())
        {
            if (inner.Name.LocalName == "object")
            {
                CheckObject(inner, node.Children[child++]);
            }
            else if (ComponentTypes.Find(inner.Name.LocalName) != null)
            {
                CheckComponent(((IXmlLineInfo)inner).LineNumber, node.Components[component++]);
            }
        }
    }

    private void CheckComponent(int line, Component found)
    {
        if (found is Animator { Graph: { } graph })
        {
            bool IsReceived(string method) => found.Node.Components.Any(other => Messages.Receiver(other.GetType(), method) != null);
            foreach (string method in graph.EventNames.Where(method => !IsReceived(method)))
            {
                Tell(line, $"Nothing on '{found.Node.Name}' receives {method} of the animation {graph.Name}.");
            }
        }

        foreach (int sound in SoundNumbers(found).Where(number => !assets.Names.Contains(AssetIndex.SoundNumber(number))).Distinct())
        {
            Tell(line, $"{TablesStep.Sounds} has no sound {sound}.");
        }

        if (TextKeyOf(found) is { Length: > 0 } key && !assets.Names.Contains(AssetIndex.TextKey("Languages_UI", key)))
        {
            Tell(line, $"There is no text '{key}' in Languages_UI.");
        }

        // The platform's components do without what is missing; the game's may not.
        if (found.GetType().Assembly != typeof(Component).Assembly)
        {
            foreach (string field in EmptyFields(found).Where(field => !flat.IsLeftOut(line, field)))
            {
                Tell(line, $"{found.GetType().Name} needs '{field}'.");
            }
        }
    }

    /// <summary>The key of the text that a label shows. If it has none of its own, that is what its text says. Null for all other components.</summary>
    private static string? TextKeyOf(Component found) => found is not Tov_UI_Localize label ? null
        : label.key.Length > 0 ? label.key
        : found.Node.Get<Text>()?.Value;

    /// <summary>The sounds that a component plays by number, also through the events of an animation.</summary>
    private static IEnumerable<int> SoundNumbers(Component found)
    {
        IEnumerable<int> inFields = found.GetType().GetFields()
            .Where(static field => field.IsDefined(typeof(SoundNumberAttribute), inherit: true))
            .Select(field => (int)field.GetValue(found)!);
        IEnumerable<int> inEvents = found is Animator { Graph: { } graph } && found.Node.Get<Tov_AnimSound>() != null
            ? graph.Events
                .Where(static e => e.Method.StartsWith(nameof(Tov_AnimSound.SoundPlay), StringComparison.Ordinal))
                .SelectMany(static e => Numbers(e.Argument))
            : [];
        IEnumerable<int> variants = found is Tov_SoundEvent some ? Enumerable.Range(some.soundId, Math.Max(1, some.variants)) : [];
        return inFields.Concat(inEvents).Concat(variants).Where(static number => number != 0);
    }

    /// <summary>
    /// The sounds that an event names by its argument: a single number or, for one of several sounds at random, the first number and how many there are (Whole).
    /// </summary>
    private static IEnumerable<int> Numbers(object? argument) => argument switch
    {
        int number => [number],
        EventValues some => Enumerable.Range((int)some.Number, Math.Max(1, some.Whole)),
        _ => [],
    };

    /// <summary>Fields that may not be null but are, also in records and lists of records.</summary>
    private static IEnumerable<string> EmptyFields(object owner)
    {
        foreach (Field field in Fields.Of(owner.GetType()))
        {
            object? value = field.Get(owner);
            if (value == null)
            {
                if (RequiredFields.Contains(owner.GetType(), field.Name))
                {
                    yield return field.Name;
                }

                continue;
            }

            IList items = value is IList list ? list : new[] { value };
            foreach (object? item in items)
            {
                if (item?.GetType().GetCustomAttribute<RecordAttribute>() == null)
                {
                    continue;
                }

                foreach (string inner in EmptyFields(item))
                {
                    yield return $"{field.Name}.{inner}";
                }
            }
        }
    }
}
