using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

public sealed class ResultPlaceTests
{
    /// <summary>Players still press skills when the battle ends. Such a press must not close the result, which nobody has read yet.</summary>
    /// <param name="battle">The template of the battle's screen.</param>
    /// <param name="result">
    /// The result's template, or its name within that screen. In towers and dungeons, a defeat has the same template as a victory.
    /// </param>
    [Theory]
    [InlineData("ScenarioUI", "ResultUI")]
    [InlineData("ScenarioUI", "GameOverUI")]
    [InlineData("TopUI", "won")]
    [InlineData("WeekDungeonUI", "won")]
    [InlineData("ZombieRaideUI", "raidResult")]
    public void No_button_of_a_result_lies_where_a_skill_was(string battle, string result)
    {
        using var stage = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        Node screen = Make(battle);
        Node panel = screen.FindBelow(result) ?? Make(result);

        // By then the result has moved in.
        stage.RunSeconds(2);
        Box[] skills = [.. Enumerable.Range(0, SquadRules.Size).Select(i => AreaOf(screen.FindBelow($"slot{i}")!))];
        List<Button> buttons = panel.GetAllBelow<Button>(inactiveToo: true);
        Assert.NotEmpty(buttons);
        Assert.All(buttons, button => Assert.DoesNotContain(skills, skill => skill.Overlaps(AreaOf(button.Node))));

        static Node Make(string template) => Tov_AssetLoader.Instance.InstantiateFromFile("interface", template)!;

        static Box AreaOf(Node node) => Box.Between(node.ToWorld(node.Place!.Area.Min), node.ToWorld(node.Place.Area.Max));
    }
}
