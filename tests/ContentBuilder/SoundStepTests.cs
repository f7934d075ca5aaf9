/*
 * Checks the making of sounds at three places: the strength of the notes that Arranger reads from
 * a score, the problems that SoundStep tells about faulty files, and the reading of a chord by
 * Scale. The tests of the step write a small project and run a whole build on it.
 */
using ContentBuilder.Sounds;
using ContentBuilder.Sounds.Synth;
using Xunit;

namespace Tests.Content;

public sealed class SoundStepTests
{
    [Fact]
    public void All_bars_of_a_tune_in_seven_are_struck_alike()
    {
        const int Beats = 7, Bars = 40;
        var score = new Score
        {
            Beats = Beats,
            Parts = new() { ["lute"] = new Part() },
            Sections = new() { ["all"] = new() { ["chords"] = string.Join('|', Enumerable.Repeat("1", Bars)), ["lute"] = "1 2 3 4 5 6 7" } },
            Song = "all",
        };
        // The lute plays one note on each beat, so chunks of seven notes are bars.
        IEnumerable<double[]> bars = new Arranger(score, new Dictionary<string, string>()).Read().Notes.Select(static note => note.Strength).Chunk(Beats);
        // The first beat is struck fully and the other six at 0.88. The numbers are compared
        // exactly, so a drift in a late bar would show.
        Assert.All(bars, static bar => Assert.Equal([1, 0.88, 0.88, 0.88, 0.88, 0.88, 0.88], bar));
    }

    [Theory]
    [InlineData("""{"like": "bel", "tune": -7}""", "it has no layers")]
    [InlineData("""{"loop": 0.5, "layers": [{"play": "noise", "env": [0.01, 0.3]}]}""", "its layers must last as long as its loop")]
    [InlineData("""{"loop": 0.2, "layers": [{"play": "noise", "env": [0.01, 0.3]}]}""", "it must last longer than 200 ms to repeat")]
    [InlineData("""{"layers": [{"play": "bugle"}]}""", "nothing plays \"bugle\"")]
    [InlineData("""{"layers": [{"pitch": ["H4"]}]}""", "'H' is no note")]
    public void An_effect_that_cannot_be_made_is_told_with_its_file_and_name(string effect, string told)
    {
        using var root = new ContentRoot();
        // The music is empty, so that the only problem can come from the effects.
        root.Write("content/sounds/music/instruments.json", "{}");
        root.Write("content/sounds/music/themes.json", "{}");
        // Only "low-bell" is faulty. "high-bell" shows the right form of what the first case
        // misspells, with "bel" for "bell".
        root.Write("content/sounds/effects/bells.json", $$"""
            {
              "loudness": -20,
              "effects": {
                "bell": {"layers": [{"play": "sine", "pitch": [700], "env": [0.01, 0.3]}]},
                "high-bell": {"like": "bell", "tune": 7},
                "low-bell": {{effect}}
              }
            }
            """);

        string problem = Assert.Single(root.Build(new SoundStep()));
        Assert.StartsWith($"content/sounds/effects/bells.json(1): 'low-bell' can't be rendered: {told}", problem);
    }

    [Fact]
    public void A_file_that_is_no_JSON_is_told_with_its_line()
    {
        using var root = new ContentRoot();
        root.Write("content/sounds/music/instruments.json", "{}");
        root.Write("content/sounds/music/themes.json", "{\n  \"fold\": \"1 2\"\n  \"turn\": \"3\"\n}");
        Assert.StartsWith("content/sounds/music/themes.json(3): ", Assert.Single(root.Build(new SoundStep())));
    }

    /// <summary>
    /// The chord must be refused as a whole, not read as "5" with the rest left out.
    /// </summary>
    [Fact]
    public void A_misspelt_chord_is_no_chord() => Assert.Throws<InvalidDataException>(static () => new Scale("C major").Chord("5N"));
}
