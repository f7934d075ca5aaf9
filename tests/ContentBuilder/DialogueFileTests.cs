/*
 * Checks that a fault in a written dialogue reaches the caller's callback as a text with its file
 * and line. Each test writes talk.md into a temporary project and reads it with a list as the
 * collector of problems.
 */
using ContentBuilder.Texts;
using Xunit;

namespace Tests.Content;

public sealed class DialogueFileTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    /// <summary>The second speaker lacks the English line, whatever follows.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\n")]
    [InlineData("**Bo** · 보\n- 응.\n- Yes.\n")]
    [InlineData("## Closing\n")]
    public void A_line_that_is_written_in_one_language_only_is_told(string rest)
    {
        root.Write("talk.md", $"""
            **Pin** · 핀
            - 안녕!
            - Hello!

            **Mo** · 모
            - 안녕.
            {rest}
            """);

        var problems = new List<string>();
        DialogueFile talk = DialogueFile.Read(root.Folder, "talk.md", problems.Add);

        Assert.Equal(["talk.md(5): Mo needs a line in Korean and one in English"], problems);
        Assert.Equal(("Pin", "Hello!"), (talk.Lines[0].Speaker, talk.Lines[0].English));
        Assert.DoesNotContain(talk.Lines, static line => line.Speaker == "Mo");
    }

    /// <summary>Otherwise its lines would be said before the battle.</summary>
    [Fact]
    public void A_misspelt_part_is_told()
    {
        root.Write("talk.md", "## Closng\n");
        var problems = new List<string>();
        DialogueFile.Read(root.Folder, "talk.md", problems.Add);
        Assert.StartsWith("talk.md(1): ", Assert.Single(problems));
    }
}
