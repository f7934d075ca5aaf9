using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Skills;
using ContentBuilder.Tables;

namespace ContentBuilder.Effects;

/// <summary>
/// Makes the sparks of blows, "fx_hit-cut-fire" and so on: each way to strike has its own look and sound, and each element adds its own. Soldiers have no
/// element, so there is also a plain "fx_hit-cut".
/// </summary>
public sealed class HitStep : IStep
{
    /// <summary>The ways to strike. Each has a few sounds, which follow each other in the table of sounds: here are the first one and their number.</summary>
    private static readonly (string Way, string FirstSound, int SoundCount)[] Blows =
        [("cut", "cut-1", 3), ("blunt", "blunt-1", 3), ("shot", "arrow-hit-1", 2)];

    public string Name => "hits";

    public IEnumerable<string> Inputs => [SoundNames.File];

    public void Make(string root, Output output)
    {
        var sounds = new SoundNames(new RowReader(root, output.Problem));
        try
        {
            foreach ((string way, string firstSound, int soundCount) in Blows)
            {
                output.Add("effect", $"template/fx_hit-{way}", Spark(way, sounds.Id(firstSound), soundCount));
                foreach (string element in EffectColours.Elements.Keys)
                {
                    int elementSound = sounds.Id($"{element}-touch");
                    output.Add("effect", $"template/fx_hit-{way}-{element}", Spark($"{way}-{element}", sounds.Id(firstSound), soundCount, elementSound));
                }
            }
        }
        catch (FormatException fault)
        {
            output.Problem($"{SoundNames.File}: {fault.Message}, which blows need");
        }
    }

    /// <summary>The template of a spark: the usual object with its sounds, and in it the picture of this spark.</summary>
    private static string Spark(string picture, int firstSound, int soundCount, int? elementSound = null)
    {
        var content = new XElement("use", new XAttribute("template", $"effect/hit-{picture}"), new XAttribute("part", "yes"));
        return new XElement(
            "use",
            new XAttribute("template", "effect/hit-spark"),
            new XAttribute("sound", firstSound),
            new XAttribute("variants", soundCount),
            elementSound is { } id ? new XAttribute("elementSound", id) : null,
            content).ToString();
    }
}
