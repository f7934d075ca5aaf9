using ContentBuilder.Building;
using ContentBuilder.Skills;
using Xunit;

namespace Tests.Content;

public sealed class SkillSceneTests
{
    private const string Scenes = "content/tables/design/skillscenes.csv";

    [Fact]
    public void Scenes_that_cant_be_read_are_told_with_their_lines()
    {
        using var root = new ContentRoot();
        var step = new SkillStep();
        string project = Folders.FindRoot(AppContext.BaseDirectory);
        foreach (string path in step.Inputs.Select(input => Path.Combine(project, input)))
        {
            foreach (string file in Directory.Exists(path) ? Directory.GetFiles(path) : [path])
            {
                root.Write(Path.GetRelativePath(project, file), File.ReadAllText(file));
            }
        }

        // An empty piece, two blanks in a row, an unknown moment, a moment alone, and a size without a number.
        string[] looks = ["s0 cut-fire|", "s0 cut-fire  x1.2", "amm cut-fire", "s0", "s0 cut-fire x"];
        string[] lines = File.ReadAllLines(Path.Combine(project, Scenes));
        foreach ((int i, string look) in looks.Index())
        {
            // The first line has the names of the columns: id, note, weapon, model, looks and sounds.
            lines[i + 1] = $"{lines[i + 1].Split(',')[0]},,,,{look},";
        }

        root.Write(Scenes, string.Join('\n', lines));
        var output = new Output();
        step.Make(root.Folder, output);
        Assert.Equal(looks.Select(static (_, i) => $"{Scenes}({i + 2})"), output.Problems.Select(static problem => problem.Split(": ")[0]));
    }
}
