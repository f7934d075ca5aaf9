using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.DevScenes;

public sealed class DropIconTests
{
    [Fact]
    public void A_flight_rises_swings_left_and_falls_to_its_slot()
    {
        // The flight goes up to 70 % of the screen's height, which is 700. It ends at the first point that is no more than 100 above the slot, or 200. Across
        // it goes from 100 to 600. In both directions a step is 0.3 of the way, which is 150.
        const float ScreenHeight = 1000;
        var start = new Vector2(100, 300);
        Vector2[] expected =
        [
            new(100, 450), new(100, 600), new(100, 700), // straight up
            new(-50, 550), // a step to the left, and one down
            new(100, 325), // a step to the right, and one and a half down
            new(600, 25), // two steps down, which is below 200, so it ends here, in line with the slot
        ];
        Assert.Equal(expected, Tov_ItemUI.FlightPath(start, new Vector2(600, 100), ScreenHeight).Select(Vector2.Round));

        // The icon goes straight to a slot that lies too high for a fall.
        foreach (float height in (float[])[650, 599.99f])
        {
            var slot = new Vector2(600, height);
            Assert.Equal([slot], Tov_ItemUI.FlightPath(start, slot, ScreenHeight));
        }
    }

    [Theory]
    [InlineData(0.5f, false, 0.8f, Label = "heals three tenths")]
    [InlineData(0.9f, false, 1, Label = "heals no more than is missing")]
    [InlineData(0, true, 0, Label = "doesn't help the dead")]
    public void An_icon_goes_midway_and_gives_a_living_hero_its_item(float health, bool isDead, float healed)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content, Seed = 1 });
        Node page = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "drop-icons")!;
        stage.RunFrame();
        Tov_Soldier_Hero hero = page.Get<DropIconsPage>()!.hero;
        (hero.status.health, hero.isDead) = (hero.MaxHp() * health, isDead);
        List<Tov_ItemUI> icons = page.GetAllBelow<Tov_ItemUI>();

        // The flight takes half a second for each of its points. An icon is whole for 33 % of that time and fades in the next 20 %.
        float flight = 0.5f * Tov_ItemUI.FlightPath(icons[0].startPosition, icons[0].target.Position, stage.Screen.Height).Count;
        Assert.True(stage.RunUntil(() => !icons[0].Exists(), frames: 600));
        Assert.Equal((0.33f + 0.2f) * flight, stage.Clock.Time, 0.1f);
        Assert.True(stage.RunUntil(() => !icons[1].Exists(), frames: 600));

        // The first icon heals three tenths of the full health, and the second one charges three tenths of the skill.
        Assert.Equal(healed, hero.status.health / hero.MaxHp(), 0.001f);
        Assert.Equal(!isDead, hero.skillCool >= 0.3f * hero.maxCool);
    }
}
