/*
 * Checks what a content build makes again, what it leaves alone and what it reports. Most tests
 * write a few inputs into a temporary root, build, change something and build again, then compare
 * the steps run, the packages written or the entries read back. Every build uses a new
 * ContentBuild, so whatever it knows of earlier ones comes from the folder and not from memory.
 * The order of the builds within a test therefore matters, as each starts from what the last one
 * left.
 */
using System.Text;
using ContentBuilder;
using ContentBuilder.Building;
using SkiaSharp;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class BuildTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Fact]
    public void Only_steps_and_packages_whose_inputs_have_changed_are_made_again()
    {
        WriteSmallProject();

        // The package "Android" is the manifest, which is written anew with every change of a template.
        Expect(steps: ["a", "b"], packages: ["Android", "kit", "menu"]);
        // Nothing has changed since the build above, so this one must do no work.
        Expect(steps: [], packages: []);

        root.Write("content/b.txt", "3");
        // Both steps fill "kit", yet only "b" runs. The star checked below must come from what "a"
        // made earlier.
        Expect(steps: ["b"], packages: ["kit"]);
        Assert.Equal("3", root.Open("kit").Get<string>("b"));
        Assert.NotNull(root.Open("kit").Get<Sprite>("star"));

        // The input of step "a" is a folder, so a new file in it counts as a change.
        root.Write("content/a/two.txt", "4");
        Expect(steps: ["a"], packages: ["kit"]);

        root.Template("menu/page", """<object><Text value="new"/></object>""");
        Expect(steps: [], packages: ["Android", "menu"]);
        Assert.Equal("new", root.Open("menu").Get<Node>("page")!.Get<Text>()!.Value);
    }

    [Fact]
    public void A_step_runs_again_when_its_code_has_changed()
    {
        root.Write("content/b.txt", "2");
        // Both steps agree in name, input and result and differ only in their class. The first
        // runs because it is new, the second only because its code is another.
        foreach (IStep step in new IStep[] { Files("b", "content/b.txt"), new RewrittenStep(Files("b", "content/b.txt")) })
        {
            var build = new ContentBuild(root.Folder, [step]);
            Assert.Empty(build.Run());
            Assert.Equal(["b"], build.StepsRun);
        }
    }

    [Fact]
    public void A_build_removes_what_is_no_longer_made_and_mends_what_is_missing_or_damaged()
    {
        WriteSmallProject();
        Expect(steps: ["a", "b"], packages: ["Android", "kit", "menu"]);

        File.Delete(Path.Combine(root.Folder, "content/templates/menu/page.xml"));
        // The page was the only content of "menu", so the whole package goes. Removing isn't
        // writing, which is why only the manifest is listed.
        Expect(steps: [], packages: ["Android"]);
        Assert.False(File.Exists(Path.Combine(root.Packages, "menu")));

        File.Delete(Path.Combine(root.Packages, "kit"));
        // The lost package is put together again from the stored results, without running a step.
        Expect(steps: [], packages: ["kit"]);

        // What a step has made is looked at only when there is something to build.
        File.Delete(Path.Combine(root.Packages, "kit"));
        // The package has been deleted once more so that there is something to build. Only "a" has
        // a damaged result and must run, while that of "b" is still used.
        File.WriteAllText(Path.Combine(root.Folder, "build/cache/steps/a"), "cut short");
        Expect(steps: ["a"], packages: ["kit"]);
    }

    [Fact]
    public void After_a_build_that_was_broken_off_the_packages_are_looked_at_again()
    {
        WriteSmallProject();
        Assert.Empty(SmallBuild().Run());

        // A folder stands where the last package should go, so the build breaks off when the others are written.
        string obstacle = Path.Combine(root.Packages, "zoo");
        Directory.CreateDirectory(obstacle);
        root.Template("zoo/page", "<object/>");
        // This change belongs to the build that breaks off, so "kit" may already hold "3" when the
        // exception comes.
        root.Write("content/b.txt", "3");
        Assert.ThrowsAny<Exception>(() => SmallBuild().Run());

        Directory.Delete(obstacle);
        File.Delete(Path.Combine(root.Folder, "content/templates/zoo/page.xml"));
        // The inputs are now the same as at the last complete build. A build that trusted this
        // alone would take "kit" for current and could leave the "3" in it.
        root.Write("content/b.txt", "2");
        Assert.Empty(SmallBuild().Run());
        Assert.Equal("2", root.Open("kit").Get<string>("b"));
    }

    [Fact]
    public void The_manifest_names_all_that_a_package_needs()
    {
        // The page takes its button from "kit", and the button its picture from "art". The
        // expected needs of "menu" hold only "art", so a used template brings its own needs along
        // without its package.
        root.Template("menu/page", """<object><use template="kit/button"/></object>""");
        root.Template("kit/button", """<object><Picture sprite="art/star"/></object>""");
        root.Template("popup/question", """<object><TestPage first="menu/page"/></object>""");

        Assert.Empty(root.Build(new TestStep("art", static (_, output) => output.Add("art", new SpriteSource("star", new SKBitmap(4, 4), new(0.5f))))));

        IReadOnlyDictionary<string, string[]> needs = root.Open("Android").Dependencies;
        Assert.Equal(["art"], needs["menu"]);
        // "art" is listed here only by way of "menu", so needs are followed through other
        // packages.
        Assert.Equal(["art", "menu"], needs["popup"]);
        Assert.Empty(needs["art"]);
    }

    [Fact]
    public void Faults_of_steps_are_told_each_time_and_stop_nobody_else()
    {
        // One step throws, one reports a problem but still adds its text, and one adds an entry
        // that exists already. That makes three problems, and the page with the missing button
        // must not become a fourth.
        TestStep[] steps =
        [
            new("careless", static (_, _) => throw new InvalidOperationException("no paper left")),
            new("careful", static (_, output) =>
            {
                output.Problem("content/list.csv(3): no such colour");
                output.Add("kit", "text/good", "good");
            }),
            new("double", static (_, output) => output.Add("kit", "text/good", "again")),
        ];

        // This page misses what the careless step would have made, which is no fault of its own.
        root.Template("menu/page", """<use template="kit/button"/>""");

        // The inputs are the same both times, so the second build must not hide faults because
        // nothing has changed.
        foreach (IReadOnlyList<string> problems in new[] { root.Build(steps), root.Build(steps) })
        {
            Assert.Equal(3, problems.Count);
            Assert.Contains(problems, problem => problem.StartsWith("careless: ", StringComparison.Ordinal) && problem.Contains("no paper left"));
            Assert.Contains("content/list.csv(3): no such colour", problems);
            Assert.Contains("kit: text/good is made twice.", problems);
        }

        // Of two entries with one name the first is kept, and "again" is dropped.
        Assert.Equal("good", root.Open("kit").Get<string>("good"));
    }

    [Fact]
    public void An_entry_that_takes_long_is_made_again_only_when_its_own_text_or_the_code_has_changed()
    {
        // Lives outside the step and is never cleared, so it lists the work of all builds in
        // order.
        var made = new List<string>();
        var step = new TestStep(
            "slow",
            (folder, output) =>
            {
                foreach (string line in File.ReadLines(Path.Combine(folder, "content/songs.txt")))
                {
                    // The line is handed over twice: as the text that decides whether the entry is
                    // current, and inside the function that does the slow work. Its first letter
                    // is the name, so "a1" becomes text/a, and a line must not be empty.
                    output.Add("kit", $"text/{line[0]}", line, () =>
                    {
                        made.Add(line);
                        return Encoding.UTF8.GetBytes(line);
                    });
                }
            },
            "content/songs.txt");

        root.Write("content/songs.txt", "a1\nb1");
        Assert.Empty(root.Build(step));
        root.Write("content/songs.txt", "a1\nb2");
        Assert.Empty(root.Build(step));
        // The changed file makes the whole step run again, but "a1" is still the same and its
        // function isn't called.
        Assert.Equal(["a1", "b1", "b2"], made);
        Assert.Equal(("a1", "b2"), (root.Open("kit").Get<string>("a"), root.Open("kit").Get<string>("b")));

        // Now the text is unchanged and only the code differs, so both entries are made anew.
        Assert.Empty(root.Build(new RewrittenStep(step)));
        Assert.Equal(["a1", "b1", "b2", "a1", "b2"], made);
    }

    /// <summary>Two steps fill the package "kit" from files, and a template in package "menu" uses a sprite of it.</summary>
    private void WriteSmallProject()
    {
        root.Write("content/a/one.txt", "1");
        root.Write("content/b.txt", "2");
        root.Template("menu/page", """<object><Picture sprite="kit/star"/></object>""");
    }

    private ContentBuild SmallBuild() => new(root.Folder, [Files("a", "content/a"), Files("b", "content/b.txt")]);

    /// <summary>Builds the small project, and checks which steps had to run and which packages were written.</summary>
    private void Expect(string[] steps, string[] packages)
    {
        ContentBuild build = SmallBuild();
        Assert.Empty(build.Run());
        // Steps are sorted before they are compared, but packages are not, so the expected names
        // must stand in the order of writing.
        Assert.Equal(steps, build.StepsRun.Order());
        Assert.Equal(packages, build.PackagesWritten);
    }

    /// <summary>A step that puts files into the package "kit" as one text. Step "a" adds a sprite.</summary>
    private static TestStep Files(string name, string input) => new(
        name,
        (folder, output) =>
        {
            string path = Path.Combine(folder, input);
            string[] files = Directory.Exists(path) ? Directory.GetFiles(path) : [path];
            // GetFiles promises no order, so the paths are sorted to give the same text each time.
            // Files holding "1" and "4" become "14".
            output.Add("kit", $"text/{name}", string.Concat(files.Order().Select(File.ReadAllText)));
            if (name == "a")
            {
                output.Add("kit", new SpriteSource("star", new SKBitmap(4, 4), new(0.5f)));
            }
        },
        input);

    /// <summary>Does the same as another step by other code.</summary>
    private sealed class RewrittenStep(IStep step) : IStep
    {
        /// <summary>
        /// Name, inputs and work are passed on, which leaves the class as the only difference to
        /// the wrapped step.
        /// </summary>
        public string Name => step.Name;

        public IEnumerable<string> Inputs => step.Inputs;

        public void Make(string root, Output output) => step.Make(root, output);
    }
}
