/*
 * Checks that a mistake in a script is found while TourStep.Read parses it, before a step is
 * played. The valid first line makes sure that the message counts lines from 1 and names the
 * second.
 */
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class TourStepTests
{
    [Theory]
    [InlineData("jump", "there is no step 'jump'")]
    [InlineData("tap", "'tap' needs a target")]
    [InlineData("sleep soon", "'soon' is no number")]
    [InlineData("key enter twice", "'twice' is no number")]
    [InlineData("clock soon", "'clock' needs a date")]
    public void A_line_that_cannot_be_played_is_found_when_the_script_is_read(string line, string fault)
    {
        FormatException found = Assert.Throws<FormatException>(() => TourStep.Read($"tap ok 2\n{line}"));
        Assert.StartsWith($"line 2: {fault}", found.Message, StringComparison.Ordinal);
    }
}
