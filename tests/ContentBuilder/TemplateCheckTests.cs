/*
 * Checks what the build says about faulty templates. Each test writes templates into a ContentRoot
 * of its own, builds them together with the output of the step from Kit, and compares the whole
 * list of problems with the expected one. A second message for the same fault would therefore fail
 * the test as surely as a missing one. The components that the templates name come partly from the
 * engine and partly from TestPage and TestCard.
 */
using ContentBuilder.Building;
using SkiaSharp;
using Xunit;

namespace Tests.Content;

/// <summary>Each fault of a template is told where it was written.</summary>
public sealed class TemplateCheckTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Theory]
    [InlineData("""<Nobody/>""", "There is no component Nobody.")]
    [InlineData("""<Text valeu="a"/>""", "Text has no field 'valeu'.")]
    [InlineData("""<Text fontSize="big"/>""", "'big' is no Single.")]
    [InlineData("""<Button click="page.Opne()"/>""", "'page' has no public method Opne with 0 values.")]
    [InlineData("""<TestPage title="#nothing"/>""", "There is no id 'nothing'.")]
    [InlineData("""<Picture sprite="kit/nothing"/>""", "There is no Sprite 'kit/nothing'.")]
    [InlineData("""<SoundPlayer clip="kit/nothing"/>""", "There is no SoundClip 'kit/nothing'.")]
    [InlineData("""<Tov_SoundEvent soundId="247"/>""", "content/sounds/soundlist.csv has no sound 247.")]
    [InlineData("""<TestCard><part place="#page"/></TestCard>""", "TestCard needs 'name'.")]
    [InlineData("""<TestCard name="#words"/>""", "TestCard needs 'part.place'.")]
    [InlineData("""<Animator graph="kit/hits"/>""", "Nothing on 'Node' receives Strike of the animation hits.")]
    [InlineData("""<object stretch="0" anchor="0 0"/>""", "What stretches over its parent has no anchor; an area of the parent is filled by anchor and size 0.")]
    [InlineData("""<use template="kit/nothing"/>""", "There is no template 'kit/nothing'.")]
    [InlineData("""<use template="kit/card" colour="red"/>""", "kit/card has no default for 'colour'.")]
    [InlineData("""<use template="menu/page"/>""", "menu/page includes itself.")]
    [InlineData("""<Text value="{word}"/>""", "{word} has no default.")]
    [InlineData("""<Text>hello</Text>""", "'hello' stands between the elements; values are written as attributes.")]
    public void A_fault_is_told_with_file_and_line(string element, string problem)
    {
        root.Template("kit/card", """<object size="10"/>""");
        root.Template("menu/page", $"""
            <object size="1280 720">
              <object id="page"><TestPage/></object>
              <object id="words"><Text/></object>
              <object>
                {element}
              </object>
            </object>
            """);

        Assert.Equal([$"content/templates/menu/page.xml(5): {problem}"], root.Build(Kit()));

        // The next build tells it again.
        Assert.Single(root.Build(Kit()));
    }

    [Fact]
    public void A_fault_in_a_shared_piece_is_told_once_and_one_in_its_filling_at_the_use()
    {
        root.Template("kit/button", """
            <object defaults="icon=kit/star">
              <Picture sprite="{icon}"/>
              <Text stile="body"/>
            </object>
            """);
        root.Template("menu/one", """<object><use template="kit/button"/></object>""");
        root.Template("menu/two", """
            <object>
              <use template="kit/button"
                icon="kit/moon"/>
            </object>
            """);
        // The one end tag closes the inner object, so the outer one is still open when the file
        // ends.
        root.Template("menu/broken", """
            <object>
              <object>
            </object>
            """);

        Assert.Equal(
            [
                "content/templates/kit/button.xml(3): Text has no field 'stile'.",
                "content/templates/menu/broken.xml(3): Unexpected end of file has occurred. The following elements are not closed: object. Line 3, position 10.",
                "content/templates/menu/two.xml(2): There is no Sprite 'kit/moon'. (This comes from content/templates/kit/button.xml(2).)",
            ],
            root.Build(Kit()));
    }

    /// <summary>
    /// The event Strike in hits needs a receiver. TestCard has such a method, but the page with the
    /// Animator holds no TestCard.
    /// </summary>
    private static TestStep Kit() => new("kit", static (_, output) =>
    {
        output.Add("kit", new SpriteSource("star", new SKBitmap(4, 4), new(0.5f)));
        output.Add("kit", "animation/hits", """{"clips": {"hit": {"length": 1, "events": [[0.5, "Strike"]]}}}""");
    });
}
