using System.Globalization;
using System.Xml.Linq;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>What is seen and heard of an active skill: a row of content/tables/design/skillscenes.csv.</summary>
public sealed class SkillScene
{
    /// <summary>The highest number of a shake that the battle's camera knows.</summary>
    private const int StrongestShake = 5;

    public int id;

    /// <summary>The effect that flies or falls, for shots and summons.</summary>
    public string weapon = "";

    /// <summary>The model that the hero changes into.</summary>
    public string model = "";

    /// <summary>
    /// The effects, as "WHEN EFFECT WHERE xSIZE", of which the last two may be left out. "s0 shake 2" shakes the camera instead, with a strength from 1 to 5.
    /// <para>
    /// A skill begins with its cut-in, which announces it while everybody else stands still. WHEN is "aim" for the beginning of that, a number for seconds
    /// after its end, or "s0" for the first strike; "s0+0.1" comes a little later. For shots and summons "s0" means every hit, and there is no "s1".
    /// </para>
    /// <para>
    /// WHERE is a place in front of the hero such as "2" or "2,1.5", or "hit" for everybody who is struck or helped; "hit,0.8" is 0.8 above their feet.
    /// </para>
    /// </summary>
    public string[] looks = [];

    /// <summary>The sounds, as "WHEN SOUND", by their names in content/sounds/soundlist.csv.</summary>
    public string[] sounds = [];

    /// <summary>All cues as the template's list. A text that can't be read fails with a FormatException.</summary>
    /// <param name="basics">What the skill shares with all others.</param>
    /// <param name="soundId">Gives a sound's number. An unknown name fails with a FormatException too.</param>
    internal XElement Cues(SceneBasics basics, Func<string, int> soundId) => new("cues", basics.Looks().Concat(looks).Select(Look)
        .Concat(basics.Sounds().Concat(sounds).Select(text => Sound(text, soundId)))
        .OrderBy(static cue => (float)cue.Attribute("time")!));

    private static XElement Look(string text)
    {
        string[] words = Words(text);
        XElement cue = Cue(words[0]);
        if (words is [_, "shake", var strength])
        {
            int shake = Whole(strength);
            if (shake is < 1 or > StrongestShake)
            {
                throw new FormatException($"\"{text}\" has a strength that isn't from 1 to {StrongestShake}");
            }

            cue.SetAttributeValue("shake", shake);
            return cue;
        }

        cue.SetAttributeValue("effect", $"effect/{words[1]}");
        foreach (string word in words[2..])
        {
            switch (word.Split(','))
            {
                case [['x', .. var size]]:
                    cue.SetAttributeValue("size", Number(size));
                    break;
                case ["hit", .. var height]:
                    cue.SetAttributeValue("place", CuePlace.Targets);
                    cue.SetAttributeValue("at", Point(["0", .. height]));
                    break;
                case var point:
                    cue.SetAttributeValue("at", Point(point));
                    break;
            }
        }

        return cue;
    }

    private static XElement Sound(string text, Func<string, int> soundId)
    {
        string[] words = Words(text);
        if (words.Length > 2)
        {
            throw new FormatException($"\"{text}\" has more than a moment and a sound");
        }

        XElement cue = Cue(words[0]);
        cue.SetAttributeValue("sound", soundId(words[1]));
        return cue;
    }

    /// <summary>The words of a text: a moment, what is seen or heard then, and perhaps more.</summary>
    private static string[] Words(string text)
    {
        string[] words = text.Split(' ');
        return words.Length > 1 && !words.Contains("")
            ? words
            : throw new FormatException($"\"{text}\" is not written as a moment and what is seen or heard then, with one blank between two words");
    }

    /// <summary>A cue that has only its moment so far.</summary>
    /// <param name="when">"aim" or a strike such as "s0", perhaps with "+" and seconds behind it; or only the seconds.</param>
    private static XElement Cue(string when)
    {
        (int moment, string[] seconds) = when.Split('+') switch
        {
            ["aim", .. var later] => ((int)CueMoment.Aim, later),
            [['s', .. var strike], .. var later] => ((int)CueMoment.FirstStrike + Whole(strike), later),
            var later => ((int)CueMoment.Start, later),
        };
        float time = seconds switch
        {
            [] => 0,
            [var number] => Number(number),
            _ => throw new FormatException($"\"{when}\" has more than one \"+\""),
        };
        return new XElement("cue", new XAttribute("moment", moment), new XAttribute("time", time));
    }

    /// <summary>A place as the template has it. Without a height it is on the ground.</summary>
    private static string Point(string[] place) => place switch
    {
        [var x] => FormattableString.Invariant($"{Number(x)} 0"),
        [var x, var y] => FormattableString.Invariant($"{Number(x)} {Number(y)}"),
        _ => throw new FormatException($"\"{string.Join(',', place)}\" has too many numbers for a place"),
    };

    private static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float number)
        ? number
        : throw new FormatException($"\"{text}\" is not a number");

    private static int Whole(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        ? number
        : throw new FormatException($"\"{text}\" is not a whole number");
}
