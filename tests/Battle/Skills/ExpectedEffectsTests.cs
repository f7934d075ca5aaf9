/*
 * Plays each case of a named table in a battle of its own, and only then fails, with the
 * differences of all wrong cases in one message.
 */
using Xunit;

namespace Tests.Battle.Skills;

public sealed class ExpectedEffectsTests
{
    [Theory]
    [InlineData(nameof(ExpectedEffects.Conditions))]
    [InlineData(nameof(ExpectedEffects.ActiveSkills))]
    [InlineData(nameof(ExpectedEffects.Summons))]
    [InlineData(nameof(ExpectedEffects.Designs))]
    [InlineData(nameof(ExpectedEffects.Passives))]
    [InlineData(nameof(ExpectedEffects.Leaders))]
    public void Every_case_of_the_table_comes_true(string table)
    {
        var wrong = new List<string>();
        // GetField finds only public fields, so for a table that is private or a property it
        // returns null, and the test throws.
        foreach (Expected test in (Expected[])typeof(ExpectedEffects).GetField(table)!.GetValue(null)!)
        {
            using var battle = new SkillBattle(test);
            battle.Play(test.Play);
            if (battle.Compare(test.Expect) is { Length: > 0 } difference)
            {
                wrong.Add($"{test.What}: {difference}");
            }
        }

        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }
}
