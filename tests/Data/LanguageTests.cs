/*
 * Checks how Tov_Language finds texts and expands their marks, and how Tov_UI_Localize writes them
 * into a Text. The constructor puts a small English and a partly damaged Korean package into a
 * folder and opens a Stage on it. Tests then choose a language, or leave it unchosen, and read
 * through the static STR methods. Dispose closes the stage before it removes the folder.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Data;

/// <summary>
/// Texts and their marks: "@n" breaks the line, "#" (or "#1" and "#2") is a value, and "@[" and "@]" hold what is coloured. <c>STR</c> puts a value in last,
/// so marks in it stay as they are. <c>STR_C</c> puts it in first, so they are expanded too.
/// </summary>
public sealed class LanguageTests : IDisposable
{
    private const string Yellow = "#FFD61A";

    private readonly PackageFolder folder = new();
    private readonly Stage stage;

    public LanguageTests()
    {
        folder.Add(
            "english",
            ("text/Languages", Texts("English", ("lines", "one@ntwo"), ("value", "# of #1@n#"), ("values", "#2 before #1"), ("colour", "a @[b # b@] c@n"))),
            ("text/Languages_UI", Texts("English", ("start", "Start@n@[now@]"))),
            ("text/Languages_Data", Texts("English", ("hero", "Pin@n"))));

        // Two files are damaged: one is no XML, and the other is in the wrong language.
        folder.Add(
            "korean",
            ("text/Languages", Texts("Korean", ("lines", "하나"))),
            ("text/Languages_UI", "<broken"),
            ("text/Languages_Data", Texts("English", ("hero", "Pin"))));
        stage = new Stage(new StageSetup { Seed = 1, ContentFolder = folder.Path });
    }

    /// <summary>
    /// The cases are functions because the texts can be read only after the test has chosen a
    /// language. In "# of #1@n#" a single value replaces each #, so the 1 after the second one
    /// stays as plain text: "5@n of 5@n1", a break, and "5@n". With two values #1 and #2 are places
    /// instead. STR_C without a value leaves # as it is, and STR leaves the marks of colour.
    /// </summary>
    public static TheoryData<Func<string>, string> Marks => new()
    {
        { static () => Tov_Language.STR("lines"), "one\ntwo" },
        { static () => Tov_Language.STR("value", "5@n"), "5@n of 5@n1\n5@n" },
        { static () => Tov_Language.STR("values", "x", "y"), "y before x" },
        { static () => Tov_Language.STR_C("colour", Yellow), "a <color=#FFD61A>b # b</color> c\n" },
        { static () => Tov_Language.STR_C("colour", Yellow, "5@n"), "a <color=#FFD61A>b 5\n b</color> c\n" },
        { static () => Tov_Language.STR_UI("start"), "Start\n@[now@]" },
        { static () => Tov_Language.STR_C_UI("start", Yellow), "Start\n<color=#FFD61A>now</color>" },
        { static () => Tov_Language.STR_Data("hero"), "Pin\n" },
        { static () => Tov_Language.STR("nobody", "5"), "" },
    };

    public void Dispose()
    {
        stage.Dispose();
        folder.Dispose();
    }

    [Theory]
    [MemberData(nameof(Marks))]
    public void Marks_are_expanded_in_their_order(Func<string> text, string expected)
    {
        new Tov_Language().SetLanguage("English");
        Assert.Equal(expected, text());
    }

    [Fact]
    public void Without_a_choice_texts_are_Korean_and_what_is_damaged_stays_empty()
    {
        // The damaged file writes an error to the log, which is announced before the first text is
        // read. Languages_Data is sound XML but has no Korean element, so its hero isn't found and
        // no such error is expected.
        Errors.Expect("Languages_UI is damaged");
        Assert.Equal("하나", Tov_Language.STR("lines"));
        Assert.Equal("", Tov_Language.STR_UI("start"));
        Assert.Equal("", Tov_Language.STR_Data("hero"));

        // Damage in one language must not hinder a later change to the other.
        Tov_Language.Instance!.ChangeLanguage("English");
        Assert.Equal("one\ntwo", Tov_Language.STR("lines"));
    }

    /// <summary>
    /// An empty key means that the label takes the text already shown, "start", as its key. An
    /// empty colour leaves the marks of colour in the text.
    /// </summary>
    [Theory]
    [InlineData("start", "", "Start\n@[now@]")]
    [InlineData("", "", "Start\n@[now@]")]
    [InlineData("", Yellow, "Start\n<color=#FFD61A>now</color>")]
    [InlineData("nobody", "", "")]
    public void A_label_writes_itself_before_it_shows(string key, string colour, string expected)
    {
        new Tov_Language().SetLanguage("English");
        Node node = stage.Create("label");
        // The node stays inactive until key and colour are set, since the label writes its text
        // when the node becomes active.
        node.SetActive(false);
        Text text = node.Add<Text>();
        text.Value = "start";
        Tov_UI_Localize label = node.Add<Tov_UI_Localize>();
        (label.key, label.color) = (key, colour);

        node.SetActive(true);

        Assert.Equal(expected, text.Value);
        // The key taken from the text must be kept: afterwards the text holds the translation,
        // which is no key.
        Assert.Equal(key.Length == 0 ? "start" : key, label.key);
    }

    /// <summary>A file of texts as it stands in a package.</summary>
    private static string Texts(string language, params (string Key, string Text)[] texts)
    {
        // The text goes into the XML unescaped, so samples must not contain < or &.
        IEnumerable<string> elements = texts.Select(static text => $"<text name=\"{text.Key}\">{text.Text}</text>");
        return $"<Languages><{language}>{string.Concat(elements)}</{language}></Languages>";
    }
}
