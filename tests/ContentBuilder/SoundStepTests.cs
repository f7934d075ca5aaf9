using ContentBuilder.Sounds;
using Xunit;

namespace Tests.Content;

public sealed class SoundStepTests
{
    [Fact]
    public void An_effect_that_is_like_an_unknown_one_is_told_with_its_file_and_name()
    {
        using var root = new ContentRoot();
        root.Write("content/sounds/music/instruments.json", "{}");
        root.Write("content/sounds/music/themes.json", "{}");
        root.Write("content/sounds/effects/bells.json", """
            {
              "loudness": -20,
              "effects": {
                "bell": {"layers": [{"play": "sine", "pitch": [700], "env": [0.01, 0.3]}]},
                "high-bell": {"like": "bell", "tune": 7},
                "low-bell": {"like": "bel", "tune": -7}
              }
            }
            """);

        string problem = Assert.Single(root.Build(new SoundStep()));
        Assert.StartsWith("content/sounds/effects/bells.json(1): 'low-bell' can't be rendered: it has no layers", problem);
    }
}
