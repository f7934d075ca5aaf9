/*
 * Checks that BattleTrial.Read turns key=value words into the settings of a battle and throws for
 * a word it can't use.
 */
using Hollin.TovRPG;
using Xunit;

namespace Tests.DevScenes;

public sealed class BattleTrialTests
{
    [Fact]
    public void Words_of_the_command_line_describe_a_battle()
    {
        BattleTrial trial = BattleTrial.Read(["stage=120", "squad=2017,1001", "auto=no"]);
        Assert.Equal((120, false), (trial.Stage, trial.Auto));
        Assert.Equal([2017, 1001], trial.Squad);
    }

    /// <summary>
    /// Stage 120 passes above, so 121 is just past the end; the level overflows an int.
    /// Assert.Throws wants exactly ArgumentException, so a derived type fails too.
    /// </summary>
    [Theory]
    [InlineData("stage=0")]
    [InlineData("stage=121")]
    [InlineData("level=99999999999")]
    [InlineData("squad=2017,")]
    [InlineData("squad=1001,1002,1003,1004,1005,1006")]
    [InlineData("auto=on")]
    [InlineData("weather=rain")]
    public void A_word_that_makes_no_sense_is_refused(string word) => Assert.Throws<ArgumentException>(() => BattleTrial.Read([word]));
}
