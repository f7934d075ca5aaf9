using Hollin.TovRPG;

namespace Tests.Tutorial;

/// <summary>Reads what guides and stories say.</summary>
internal static class Reading
{
    private static bool IsTalking => Tov_TutorialManager.Instance.StoryUI!.dialogPanel.Node.IsActive;

    /// <summary>Waits for a line, touches the screen until no other follows at once, and gives the numbers of the lines.</summary>
    public static List<int> ReadLines(this GameRun game)
    {
        game.Play("""
            wait panel/page 60
            gone loading
            gone toWorld
            """);
        List<int> lines = [];
        while (IsTalking)
        {
            // The first touch may only complete a line that is still being written.
            int line = Tov_TutorialManager.Instance.dialogData!.step;
            if (lines.LastOrDefault() != line)
            {
                lines.Add(line);
            }

            game.Play("tap panel/page");
        }

        return lines;
    }
}
