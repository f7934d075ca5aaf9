using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Skills;
using ContentBuilder.Tables;

namespace ContentBuilder.Effects;

/// <summary>
/// Makes the sparks of blows, "fx_hit-cut-fire" and so on: each way to strike has its own look and sound, and each element adds its own.
/// </summary>
public sealed class HitStep : IStep
{
    /// <summary>The ways to strike, each with the first of its sounds and how many it has.</summary>
    private static readonly (string Blow, string Sound, int Count)[] Blows = [("cut", "cut-1", 3), ("blunt", "blunt-1", 3), ("shot", "arrow-hit-1", 2)];

    public string Name => "hits";

    public IEnumerable<string> Inputs => [SoundNames.File];

    public void Make(string root, Output output)
    {
        var sounds = new SoundNames(new RowReader(root, output.Problem));
        try
        {
            foreach ((string blow, string sound, int count) in Blows)
            {
                // Soldiers have no element, so each blow also comes without one.
                foreach (string? element in (string?[])[null, .. EffectColours.Elements.Keys])
                {
                    string name = element == null ? blow : $"{blow}-{element}";
                    output.Add("effect", $"template/fx_hit-{name}", new XElement("use",
                        new XAttribute("template", "effect/hit-spark"),
                        new XAttribute("blow", sounds.Id(sound)),
                        new XAttribute("blows", count),
                        element == null ? null : new XAttribute("tone", sounds.Id($"{element}-touch")),
                        new XElement("use", new XAttribute("template", $"effect/hit-{name}"), new XAttribute("part", "yes"))).ToString());
                }
            }
        }
        catch (FormatException fault)
        {
            output.Problem($"{SoundNames.File}: {fault.Message}, which blows need");
        }
    }
}
