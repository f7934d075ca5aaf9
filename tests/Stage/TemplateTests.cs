/*
 * Reads templates from XML and checks the nodes that are made from them. Read collects the
 * mistakes of the source in problems, each with its line, instead of throwing. A template belongs
 * to no stage and stays asleep, and Stage.Copy makes living nodes from it or from another copy.
 * The component Cast has fields of many kinds to be filled, and two counters, Sum and Woken, that
 * show what was called on which copy.
 */
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class TemplateTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly List<string> problems = [];

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_template_gives_independent_copies_with_their_own_references()
    {
        Node template = Read("""
            <object id="root" at="1 2">
              <Cast leader="#first" button="#go" names="Rill|Cinder" mood="Brave" place="3 4">
                <record text="ink" count="3"/>
                <scores><entry key="a" value="1"/><entry key="b" value="2"/></scores>
                <parts><part text="one"/><part text="two" count="2"/></parts>
              </Cast>
              <object id="first" active="no"/>
              <object id="go" size="100 50"><Button click="root.Add(2); root.Add(40)"/></object>
            </object>
            """);
        Assert.Empty(problems);
        Cast original = template.Get<Cast>()!;
        Assert.Null(template.Stage);
        Assert.Equal(0, original.Woken);

        Cast copy = stage.Copy(template).Get<Cast>()!;
        Assert.Equal(1, copy.Woken);
        // The reference was written as "#first". In the copy it must lead to the copy's own child,
        // not to that of the template.
        Assert.Same(copy.Node.Find("first"), copy.Leader);
        Assert.Equal(("Cinder", Mood.Brave, new Vector2(3, 4), 2), (copy.Names[1], copy.Mood, copy.Place, copy.Scores["b"]));
        Assert.Equal(["one", "two"], copy.Parts.Select(static part => part.Text));

        // A press adds 2 and 40.
        copy.Button!.Press();
        Assert.Equal((42, 0), (copy.Sum, original.Sum));

        copy.Record.Count = 7;
        copy.Names.Add("Pin");
        // The record and the list were changed in the copy, but the template still has the count
        // of 3 and the two names from "Rill|Cinder". A copy that shared them would show 7 and 3.
        Assert.Equal((3, 2), (original.Record.Count, original.Names.Count));

        // A copy of the copy takes over its fields, but not its state.
        Cast second = stage.Copy(copy.Node).Get<Cast>()!;
        Assert.Equal((7, 0), (second.Record.Count, second.Sum));
        Assert.NotSame(copy.Leader, second.Leader);
    }

    [Fact]
    public void A_copy_made_inactive_wakes_when_it_is_shown()
    {
        // The callback runs before the copy wakes, so the component is not told of its creation
        // until the node is first shown. Hiding and showing it again doesn't wake it a second
        // time.
        Cast copy = stage.Copy(Read("<object><Cast/></object>"), before: static node => node.SetActive(false)).Get<Cast>()!;
        Assert.Equal(0, copy.Woken);
        copy.Node.SetActive(true);
        copy.Node.SetActive(false);
        copy.Node.SetActive(true);
        Assert.Equal(1, copy.Woken);
    }

    [Theory]
    [InlineData("<Nobody/>", "There is no component Nobody.")]
    [InlineData("<Cast nothing='1'/>", "Cast has no field 'nothing'.")]
    [InlineData("<Cast place='1 2 3'/>", "'1 2 3' has 3 numbers, not 1 or 2.")]
    [InlineData("<Cast mood='Sleepy'/>", "'Sleepy' is none of Calm, Brave.")]
    [InlineData("<Cast leader='#gone'/>", "There is no id 'gone'.")]
    [InlineData("<Cast picture='units/gone'/>", "There is no Sprite 'units/gone'.")]
    [InlineData("<Button click='root.Fly()'/>", "'root' has no public method Fly with 0 values.")]
    public void A_mistake_is_told_with_its_line_and_leaves_the_rest(string part, string problem)
    {
        Node read = Read($"<object id='root'>\n  {part}\n  <Cast count='5'/>\n</object>");
        // The part stands on the second line of the source, after the opening tag, which gives the
        // 2.
        Assert.Equal([$"2: {problem}"], problems);
        // The last component is taken because some of the mistakes stand in a Cast too, which may
        // come before it.
        Assert.Equal(5, read.Components[^1] is Cast cast ? cast.Count : 0);
    }

    private Node Read(string source) =>
        new TemplateReader(static (_, _, _) => null, (line, problem) => problems.Add($"{line}: {problem}")).Read(source, "template");

    public enum Mood
    {
        Calm,
        Brave,
    }

    [Record]
    public sealed class Note
    {
        public string Text = "";
        public int Count = 1;
    }

    /// <summary>A component with a field of each kind that templates can fill.</summary>
    public sealed class Cast : Component
    {
        public Node? Leader;
        public Button? Button;
        public Sprite? Picture;
        public List<string> Names = [];
        public Mood Mood;
        public Vector2 Place;
        public int Count;
        public Note Record = new();
        public Dictionary<string, int> Scores = [];
        public Note[] Parts = [];

        /// <summary>
        /// A field with this mark is left out when a node is copied: after a sum of 42 the copy of
        /// the copy begins at 0, while its record keeps the count of 7.
        /// </summary>
        [State]
        public int Sum;

        [State]
        public int Woken;

        public void Add(int value) => Sum += value;

        protected internal override void OnCreated() => Woken++;
    }
}
