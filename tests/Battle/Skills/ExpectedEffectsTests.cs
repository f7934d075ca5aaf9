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
    public void Every_line_of_the_table_comes_true(string table)
    {
        var wrong = new List<string>();
        foreach (Expected line in (Expected[])typeof(ExpectedEffects).GetField(table)!.GetValue(null)!)
        {
            using var battle = new SkillBattle(line);
            battle.Play(line.Play);
            if (battle.Compare(line.Expect) is { Length: > 0 } difference)
            {
                wrong.Add($"{line.What}: {difference}");
            }
        }

        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }
}
