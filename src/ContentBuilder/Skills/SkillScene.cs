using System.Globalization;
using System.Xml.Linq;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>What is seen and heard of an active skill: a row of content/tables/design/skillscenes.csv.</summary>
public sealed class SkillScene
{
    public int id;

    /// <summary>The effect that flies or falls, for shots and summons.</summary>
    public string weapon = "";

    /// <summary>The model that the hero changes into.</summary>
    public string model = "";

    /// <summary>
    /// The effects, as "WHEN EFFECT WHERE xSIZE". "s0 shake 2" shakes the camera instead.
    /// <para>
    /// WHEN is "aim" for the cut-in's beginning, a number for seconds after the cut-in, or "s0" for the first strike; "s0+0.1" comes a little later. For
    /// shots and summons "s0" means every hit.
    /// </para>
    /// <para>
    /// WHERE is a place in front of the hero such as "2" or "2,1.5", or "hit" for everybody who is struck or helped; "hit,0.8" is 0.8 above their feet.
    /// </para>
    /// </summary>
    public string[] looks = [];

    /// <summary>The sounds, as "WHEN SOUND", by their names in content/sounds/soundlist.csv.</summary>
    public string[] sounds = [];

    /// <summary>All cues as the template's list. A text that can't be read fails with a FormatException.</summary>
    /// <param name="basics">What the skill shares with all others; null for none.</param>
    /// <param name="soundId">Gives a sound's number. An unknown name fails with a FormatException too.</param>
    internal XElement Cues(SceneBasics? basics, Func<string, int> soundId) => new("cues", (basics?.Looks() ?? []).Concat(looks).Select(Look)
        .Concat((basics?.Sounds() ?? []).Concat(sounds).Select(text => Sound(text, soundId)))
        .OrderBy(static cue => (float)cue.Attribute("time")!));

    private static XElement Look(string text)
    {
        string[] words = text.Split(' ');
        XElement cue = Cue(words[0]);
        if (words.Length > 2 && words[1] == "shake")
        {
            cue.SetAttributeValue("shake", int.Parse(words[2], CultureInfo.InvariantCulture));
            return cue;
        }

        cue.SetAttributeValue("effect", $"effect/{words.ElementAtOrDefault(1) ?? throw new FormatException($"\"{text}\" shows nothing")}");
        foreach (string word in words[2..])
        {
            switch (word[0])
            {
                case 'x':
                    cue.SetAttributeValue("size", Number(word[1..]));
                    break;
                case 'h':
                    // This is "hit" or "hit,HEIGHT".
                    cue.SetAttributeValue("place", CuePlace.Targets);
                    cue.SetAttributeValue("at", FormattableString.Invariant($"0 {(word.Contains(',') ? Number(word.Split(',')[1]) : 0)}"));
                    break;
                default:
                    string[] at = word.Split(',');
                    cue.SetAttributeValue("at", FormattableString.Invariant($"{Number(at[0])} {(at.Length > 1 ? Number(at[1]) : 0)}"));
                    break;
            }
        }

        return cue;
    }

    private static XElement Sound(string text, Func<string, int> soundId)
    {
        string[] words = text.Split(' ');
        if (words.Length != 2)
        {
            throw new FormatException($"\"{text}\" is not written as a moment and a sound");
        }

        XElement cue = Cue(words[0]);
        cue.SetAttributeValue("sound", soundId(words[1]));
        return cue;
    }

    /// <param name="when">"aim" or a strike such as "s0", perhaps with "+" and seconds behind it; or only the seconds.</param>
    private static XElement Cue(string when)
    {
        string[] parts = when.Split('+');
        int moment = parts[0] switch
        {
            "aim" => (int)CueMoment.Aim,
            ['s', .. var strike] => (int)CueMoment.FirstStrike + int.Parse(strike, CultureInfo.InvariantCulture),
            _ => (int)CueMoment.Start,
        };
        string? seconds = char.IsLetter(parts[0][0]) ? parts.ElementAtOrDefault(1) : parts[0];
        return new XElement("cue", new XAttribute("moment", moment), new XAttribute("time", seconds == null ? 0 : Number(seconds)));
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
