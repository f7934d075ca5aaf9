using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Campaign;

public sealed class StoryTests : IDisposable
{
    /// <summary>The stage of the Straw King, counted from 0, and the parts of its story.</summary>
    private const int StrawKing = 7, BeforeFight = 0, AfterFight = 1;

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
        Assert.True(story.StoryCheck(StrawKing));
        story.StoryBegin(BeforeFight);
        Frames(10);
        Overlay.Touch();
        Assert.Equal((1, true), (story.curStep, Overlay.dialogPanel.writing!.IsDone));

        // The Straw King speaks from the right, and Rill, two lines later, from the left. The first touch goes on to the second line, the next one
        // finishes it, and the last one goes on to the third.
        float middle = stage.Screen.Size.X / 2;
        Assert.InRange(Overlay.dialogPanel.heroImage[0].Node.Position.X, middle, 2 * middle);
        Overlay.Touch();
        Overlay.Touch();
        Overlay.Touch();
        Assert.Equal(3, story.curStep);
        Assert.InRange(Overlay.dialogPanel.heroImage[0].Node.Position.X, 0, middle);

        // The player's name shows as it was typed, also while it is being written.
        Frames(4 * FramesInSecond);
        Assert.Equal("I think he only wants a part, <b> Sorrel.", NodeFinder.TextOf(Overlay.dialogPanel.dialog[0].Node));

        // The fourth line is the last one.
        Overlay.Touch();
        Overlay.Touch();
        Overlay.Touch();
        Assert.Equal((1, false), (ends, Overlay.Node.IsActive));
    }

    [Fact]
    public void Lines_hurry_by_themselves_and_can_be_skipped()
    {
        story.StoryCheck(StrawKing);
        story.StoryBegin(BeforeFight);
        Overlay.Hurry();
        Frames(3 * FramesInSecond);
        Assert.Equal((1, false), (ends, Overlay.Node.IsActive));

        story.StoryBegin(AfterFight);
        Frames(FramesInSecond);
        Assert.Equal(1, story.curStep);
        Overlay.Skip();
        Assert.Equal((2, false), (ends, Overlay.Node.IsActive));
    }

    [Fact]
    public void Stories_that_were_seen_and_stages_without_one_begin_at_once()
    {
        // The player has seen the stories up to that of the Straw King.
        const int StageThatIsNotThere = 120;
        Tov_UserInfo.Instance.tutorialLevel = (StrawKing + 1) << Tov_TutorialManager.StoryShift;
        Assert.False(story.StoryCheck(StrawKing));
        Assert.True(story.StoryCheck(StrawKing + 1));
        Assert.False(story.StoryCheck(StageThatIsNotThere));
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
