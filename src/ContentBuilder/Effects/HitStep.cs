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
                foreach (string element in (string[])["", .. EffectColours.Elements.Keys.Select(static name => "-" + name)])
                {
                    output.Add("effect", $"template/fx_hit-{blow}{element}", new XElement("use",
                        new XAttribute("template", "effect/hit-spark"),
                        new XAttribute("blow", sounds.Id(sound)),
                        new XAttribute("blows", count),
                        element == "" ? null : new XAttribute("tone", sounds.Id(element[1..] + "-touch")),
                        new XElement("use", new XAttribute("template", $"effect/hit-{blow}{element}"), new XAttribute("part", "yes"))).ToString());
                }
            }
        }
        catch (FormatException fault)
        {
            output.Problem($"{SoundNames.File}: {fault.Message}, which blows need");
        }
    }
}
