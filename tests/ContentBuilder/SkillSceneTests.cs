/*
 * Checks that SkillStep tells a faulty row of a table with its file, its line and the reason. Each
 * case copies the step's inputs from the real project into a temporary one, puts the faulty row in
 * place of the first one, and runs the step there. The project's own data must be without
 * problems, as a second one would fail the case.
 */
using ContentBuilder.Building;
using ContentBuilder.Skills;
using Xunit;

namespace Tests.Content;

public sealed class SkillSceneTests
{
    /// <summary>
    /// The row takes the place of skill 5001, which is the first one in both files. The columns of skillscenes are id, note, weapon, model, looks and sounds,
    /// and the seventh column of activeskills has the strikes.
    /// </summary>
    [Theory]
    [InlineData("skillscenes", "5001,An empty piece,,,s0 cut-fire|,", "\"\" is not written as a moment")]
    [InlineData("skillscenes", "5001,Two blanks in a row,,,s0 cut-fire  x1.2,", "\"s0 cut-fire  x1.2\" is not written as a moment")]
    [InlineData("skillscenes", "5001,A misspelt moment,,,amm cut-fire,", "\"amm\" is not a number")]
    [InlineData("skillscenes", "5001,A moment alone,,,s0,", "\"s0\" is not written as a moment")]
    [InlineData("skillscenes", "5001,An unknown sound,,,,s0 no-such-sound", "there is no sound \"no-such-sound\"")]
    [InlineData("skillscenes", "5001,A strike too many,,,s2 cut-fire,", "the skill has no strike s2")]
    [InlineData("skillscenes", "5001,Too strong a shake,,,s0 shake 6,", "\"s0 shake 6\" has a strength that isn't from 1 to 5")]
    [InlineData("skillscenes", "5001,A shot that nobody takes away,,,s0 orb-fire,", "effect/orb-fire would stay for ever")]
    [InlineData("activeskills", "5001,A strike without effects,Single,enemy,1,20,0:4,,,,,,,,,,,,,,,", "\"0:4\" is not written as start:width:effects")]
    [InlineData("activeskills", "5001,No strike,Single,enemy,1,20,,,,,,,,,,,,,,,,", "a skill of the shape Single needs a strike")]
    [InlineData("activeskills", "5001,A misspelt side,Single,Enemy,1,20,0:4:Knockback 1,,,,,,,,,,,,,,,", "there is no side \"Enemy\"")]
    [InlineData("activeskills", "5001,A misspelt placement,Summon,enemy,1,20,,Slow 2,,,,beam,point,1,,,,,,,,", "there is no placement \"point\"")]
    [InlineData("activeskills", "5001,Nobody at the edge,Summon,enemy,1,20,,Slow 2,,,,runner,edge,0,,,,,,,,", "summonCount is 0 for")]
    [InlineData("activeskills", "5001,No points,Summon,enemy,1,20,,Slow 2,,,,beam,points,1,,,,,,,,", "the placement \"points\" needs points")]
    [InlineData("activeskills", "5001,No shots,Range,enemy,1,20,,Slow 2,whirl,0.4,0,,,,,,,,,,,", "a skill of the shape Range needs shots")]
    public void A_skill_that_cant_be_read_is_told_with_its_place_and_the_reason(string table, string row, string reason)
    {
        using var root = new ContentRoot();
        var step = new SkillStep();
        string project = Folders.FindRoot();
        // The inputs are paths relative to a project's root, so the same relative path serves for
        // reading here and writing there.
        foreach (string path in step.Inputs.Select(input => Path.Combine(project, input)))
        {
            // An input may be a folder or a single file. Of a folder, only the files directly in
            // it are copied.
            foreach (string file in Directory.Exists(path) ? Directory.GetFiles(path) : [path])
            {
                root.Write(Path.GetRelativePath(project, file), File.ReadAllText(file));
            }
        }

        string changed = $"content/tables/design/{table}.csv";
        string[] lines = File.ReadAllLines(Path.Combine(project, changed));
        lines[1] = row;
        // This overwrites the copy that the loop made, so it must come after the loop.
        root.Write(changed, string.Join('\n', lines));
        var output = new Output();
        // The step runs directly with an output of its own, so the problems are those of this step
        // alone.
        step.Make(root.Folder, output);
        // The reason is only the beginning of what is told, so more may follow it. Single also
        // demands that one bad row doesn't bring further problems in its wake.
        Assert.StartsWith($"{changed}(2): {reason}", Assert.Single(output.Problems));
    }
}
