/*
 * Checks that FigureCheck.Look reports a node whose sprites should show but are missing from the
 * set of painted ones, and keeps silent when the node lies off the screen or is faded out.
 */
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class FigureCheckTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(0, 1, true, Label = "in the middle of the screen")]
    [InlineData(5000, 1, false, Label = "beside the screen")]
    [InlineData(0, 0, false, Label = "faded out")]
    public void A_figure_that_should_show_is_missed_until_one_of_its_sprites_is_painted(float x, float alpha, bool shows)
    {
        Node canvas = stage.Create("canvas");
        canvas.Add<Canvas>();
        canvas.Add<FadeGroup>().Alpha = alpha;
        Node hero = stage.Create("hero", canvas);
        hero.LocalPosition = new Vector2(x, 0);
        // The figure has two sprites, so painting just the second, as the last assertion does,
        // proves that one painted part is enough for the whole figure.
        SpriteView[] parts = [.. new[] { "body", "head" }.Select(name => stage.Create(name, hero).Add<SpriteView>())];
        Array.ForEach(parts, static part => part.Sprite = new Sprite { Name = "part", Size = Vector2.One });
        stage.RunFrame();
        Assert.Equal(shows ? ["canvas/hero: this figure isn't painted"] : [], FigureCheck.Look(stage, new HashSet<SpriteView>()));
        Assert.Empty(FigureCheck.Look(stage, new HashSet<SpriteView> { parts[1] }));
    }
}
