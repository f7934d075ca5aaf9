using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Campaign;

public sealed class StoryTests : IDisposable
{
    /// <summary>The stage of the Straw King, counted from 0, and the parts of its story.</summary>
    private const int StrawKing = 7, BeforeFight = Tov_StageStoryManager.BeforeFight, AfterFight = Tov_StageStoryManager.AfterFight;

    private const int FramesInSecond = 60;

    private readonly Stage stage = new(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
    private readonly Tov_StageStoryManager story = new();

    /// <summary>The number of parts that have ended.</summary>
    private int ends;

    public StoryTests()
    {
        new Tov_Language().SetLanguage("English");
        Tov_UserInfo.Instance.nickName = "<b> Sorrel";
        story.actionEndStory = () => ends++;

        // Stories are told while the battle waits.
        stage.Clock.Scale = 0;
    }

    private static Tov_StoryUI Overlay => Tov_TutorialManager.Instance.StoryUI!;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_touch_finishes_the_line_and_the_next_one_goes_on()
    {
        Begin(BeforeFight);
        Frames(10);
        Overlay.Touch();
        Assert.Equal((1, true), (story.curStep, Overlay.dialogPanel.writing!.IsDone));
        Overlay.Touch();
        Assert.Equal(2, story.curStep);
    }

    [Fact]
    public void The_enemy_speaks_from_the_right_and_the_players_heroes_from_the_left()
    {
        // The first line is the Straw King's, and the third one Rill's.
        float middle = stage.Screen.Size.X / 2;
        Begin(BeforeFight);
        Assert.InRange(Overlay.dialogPanel.heroImage[0].Node.Position.X, middle, 2 * middle);
        TouchUntil(() => story.curStep == 3);
        Assert.InRange(Overlay.dialogPanel.heroImage[0].Node.Position.X, 0, middle);
    }

    [Fact]
    public void The_players_name_shows_as_it_was_typed()
    {
        // The boxed letter takes two chars, and so does a "<" that is no mark. While the line is written, neither may be parted.
        const string Boxed = "\U0001F142";
        Tov_UserInfo.Instance.nickName = $"<b> {Boxed}orrel";
        Begin(BeforeFight);
        TouchUntil(() => story.curStep == 3);
        Text line = Overlay.dialogPanel.dialog[0];
        for (int frame = 0; frame < 4 * FramesInSecond; frame++)
        {
            Assert.True(line.Value.Contains(Boxed, StringComparison.Ordinal) && line.Value.Contains(Text.Escape("<"), StringComparison.Ordinal), line.Value);
            Frames(1);
        }

        Assert.Equal($"I think he only wants a part, <b> {Boxed}orrel.", NodeFinder.TextOf(line.Node));
    }

    /// <summary>What brings a part of the story to its end.</summary>
    public enum Way
    {
        Touches,
        Haste,
        Skip,
    }

    [Theory]
    [InlineData(Way.Touches)]
    [InlineData(Way.Haste)]
    [InlineData(Way.Skip)]
    public void A_part_that_is_over_is_told_once_and_frees_the_screen(Way way)
    {
        Begin(AfterFight);
        switch (way)
        {
            case Way.Touches:
                TouchUntil(() => !Overlay.Node.IsActive);
                break;
            case Way.Haste:
                Overlay.Hurry();
                Frames(3 * FramesInSecond);
                break;
            default:
                Overlay.Skip();
                break;
        }

        Assert.Equal((1, false), (ends, Overlay.Node.IsActive));
    }

    [Fact]
    public void Only_a_story_that_exists_and_is_new_to_the_player_is_told()
    {
        // The player has seen the stories up to that of the Straw King.
        const int StageThatIsNotThere = 120;
        Tov_UserInfo.Instance.tutorialLevel = (StrawKing + 1) << Tov_TutorialManager.StoryShift;
        Assert.False(story.StoryCheck(StrawKing));
        Assert.True(story.StoryCheck(StrawKing + 1));
        Assert.False(story.StoryCheck(StageThatIsNotThere));
    }

    /// <summary>Tells a part of the Straw King's story, up to its first line.</summary>
    private void Begin(int part)
    {
        Assert.True(story.StoryCheck(StrawKing));
        story.StoryBegin(part);
        Assert.Equal((1, true), (story.curStep, Overlay.Node.IsActive));
    }

    private void TouchUntil(Func<bool> isReached)
    {
        const int MostTouches = 20;
        for (int touches = 0; touches < MostTouches && !isReached(); touches++)
        {
            Overlay.Touch();
        }

        Assert.True(isReached());
    }

    /// <summary>Runs so many frames. Game time stands still meanwhile, so it can't tell how long.</summary>
    private void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            stage.RunFrame();
        }
    }
}
