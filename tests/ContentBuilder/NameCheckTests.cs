/*
 * Checks the names of texts and assets that code asks for, by following strings through compiled
 * types. StringFlow collects the calls and the literals that reach them. In the first test
 * NameCheck and MarkCheck compare these with a made-up set of names; Screen is there only to be
 * read, and its methods aren't run. The second test follows the server's calls in the same way,
 * and compares them with the English texts of the built content.
 */
using System.IO.Enumeration;
using System.Reflection;
using System.Xml.Linq;
using ContentBuilder.Names;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class NameCheckTests
{
    [Fact]
    public void Mistyped_names_are_found_on_whatever_way_they_reach_the_loader()
    {
        // An entry "1 values in message" says that this text has a place for one value, and
        // "colour in coloured" that it has one for a colour. "no value" and "list 1" exist as keys
        // but lack such an entry, so giving them a value is a fault.
        HashSet<string> exists =
        [
            "text english/Languages", "text english/Languages_UI", "text english/Languages_Data",
            "key Languages/message", "1 values in message", "key Languages/no value", "key Languages/two values", "2 values in two values",
            "key Languages/list 1", "key Languages/list 2", "1 values in list 2", "key Languages/coloured", "colour in coloured",
            "key Languages_UI/label", "sprite kit/star1", "template kit/page", "sound sound/tune",
        ];
        // A lambda that captures a local is compiled into a private nested class. Without the
        // nested types, "captured" at the end of Show would not be followed.
        Type[] code = [typeof(Tov_Language), typeof(Screen), .. typeof(Screen).GetNestedTypes(BindingFlags.NonPublic)];

        var flow = new StringFlow(code);
        string[] problems = [.. new NameCheck(AppContext.BaseDirectory, exists).Problems(flow), .. new MarkCheck(AppContext.BaseDirectory, exists).Problems(flow)];

        Assert.All(problems, static problem => Assert.Matches(@"NameCheckTests\.cs\(\d+\): ", problem));
        // The comparison is by ordinal order, with capitals first, and keeps duplicates: "no
        // value" comes from two calls of STR and one of STR_C. "label" is told because it exists
        // in Languages_UI only, and "message" because one call gives it two values.
        Assert.Equal(
            [
                "Page", "captured", "coloured", "in a list", "in a tuple", "in place of none", "label", "list 1", "message", "no value", "no value", "no value", "other branch", "starl",
                "stra*", "tone", "two values",
            ],
            problems.Select(static problem => problem.Split('\'')[1]).Order(StringComparer.Ordinal));
    }

    /// <summary>The build reads only the client's code, and the server puts texts into letters, chat and news.</summary>
    [Fact]
    public void Every_text_that_the_server_sends_exists_and_has_places_for_its_values()
    {
        var flow = new StringFlow(typeof(Call).Assembly.GetTypes());
        string table = new PackageShelf(Playing.Content).Open("english")!.Get<string>("Languages")!;
        var texts = XDocument.Parse(table).Descendants("text").ToDictionary(static text => text.Attribute("name")!.Value, static text => text.Value);
        // These methods may call one another with a key that they were given. Such calls are left
        // out below, so that a text is judged by the call from outside. As two parameters can't
        // share the name "value", a call counts 0 or 1 values. A key with a gap stands for all
        // keys of the table that fit it.
        MethodBase[] giveTexts = [.. typeof(Call).GetMember(nameof(Call.Text)).Cast<MethodBase>(), typeof(PlayerTexts).GetMethod(nameof(PlayerTexts.Of))!];
        (string Key, int Values)[] sent =
        [
            .. from call in flow.Calls
               where giveTexts.Contains(call.Called) && !giveTexts.Contains(call.Caller)
               from name in flow.Literals(call.Arguments[0])
               where name.Text.Length > 0
               from key in name.Text.Contains(Literal.Gap) ? texts.Keys.Where(key => FileSystemName.MatchesSimpleExpression(name.Text, key)) : [name.Text]
               select (key, call.Called.GetParameters().Count(static parameter => parameter.Name == "value")),
        ];

        // If the flow found no calls, the checks below would pass on an empty list.
        Assert.True(sent.Length > 20);
        // A missing key is replaced by a text with two marks, which neither 0 nor 1 value can
        // equal, so it fails here. The next check can therefore look keys up directly.
        Assert.All(sent, text => Assert.Equal(text.Values, texts.GetValueOrDefault(text.Key, "# is missing #").Count('#')));
        Assert.DoesNotContain(sent, text => texts[text.Key].Contains("@[", StringComparison.Ordinal));
    }

    /// <summary>Code as in a screen of the game. Whatever it asks for under a name that doesn't exist must be found.</summary>
    private sealed class Screen
    {
        /// <summary>
        /// Only the keys reach Say. If the flow mixed up the fields of a tuple, "no key" would be
        /// told as well.
        /// </summary>
        private static readonly (string Key, string Note)[] Rows = [("message", "no key"), ("in a tuple", "no key")];

        private readonly List<string> keys = [];

        /// <summary>
        /// Each call has its counterpart in the names or the expected problems of the first test,
        /// so change them together.
        /// </summary>
        public Action Show(bool flag, int grade, Tov_AssetLoader loader)
        {
            Say(flag ? "message" : "other branch");
            Say("label");
            SayAnything(null);
            Tov_Language.STR("no value", "a value");
            Tov_Language.STR("message", "first value", "second value");
            Tov_Language.STR("two values");
            Tov_Language.STR(flag ? "message" : "no value", "a value");
            Tov_Language.STR($"list {grade}", "a value");
            Tov_Language.STR("coloured");
            Tov_Language.STR_C("no value", "#FFD61A");
            Tov_Language.STR_UI("label");
            Say(Rows[grade].Key);
            keys.Add("in a list");
            Say(keys[0]);
            loader.GetSpriteFromFile("kit", $"star{grade}");
            // The number is unknown, so the name is told as "stra*". The call before it passes,
            // because star1 fits "star*".
            loader.GetSpriteFromFile("kit", $"stra{grade}");
            loader.GetSpriteFromFile("kit", "star" + (flag ? "1" : "l"));
            loader.InstantiateFromFile("kit", flag ? "page" : "Page");
            loader.GetAssetFromFile<SoundClip>("sound", flag ? "tune" : "tone");
            string later = "captured";
            return () => Say(later);
        }

        /// <summary>
        /// This gives one value with whatever key it gets, so a key must have a place for one value
        /// to pass through here.
        /// </summary>
        private static void Say(string key) => Tov_Language.STR(key, "a value");

        private static void SayAnything(string? key)
        {
            key ??= "in place of none";
            Say(key);
        }
    }
}
