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
        HashSet<string> exists =
        [
            "text english/Languages", "text english/Languages_UI", "text english/Languages_Data",
            "key Languages/message", "1 value Languages/message", "key Languages/no value", "key Languages/two values", "2 value Languages/two values",
            "key Languages_UI/label", "sprite kit/star1", "template kit/page", "sound sound/tune",
        ];
        Type[] code = [typeof(Tov_Language), typeof(Screen), .. typeof(Screen).GetNestedTypes(System.Reflection.BindingFlags.NonPublic)];

        string[] problems = [.. new NameCheck(AppContext.BaseDirectory, exists).Problems(code)];

        Assert.All(problems, static problem => Assert.Matches(@"NameCheckTests\.cs\(\d+\): ", problem));
        Assert.Equal(
            ["Page", "captured", "in a list", "in a tuple", "in place of none", "label", "message", "no value", "other branch", "starl", "stra*", "tone", "two values"],
            problems.Select(static problem => problem.Split('\'')[1]).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Every_title_of_a_letter_is_a_text()
    {
        var flow = new StringFlow(typeof(Mailbox).Assembly.GetTypes());
        string texts = new PackageShelf(Playing.Content).Open("english")!.Get<string>("Languages")!;

        Literal[] titles = [.. flow.Literals([Slot.Of(typeof(Letter).GetField(nameof(Letter.title))!)])];

        Assert.NotEmpty(titles);
        Assert.All(titles.Where(static title => title.Text.Length > 0), title => Assert.Contains($"name=\"{title.Text}\"", texts, StringComparison.Ordinal));
    }

    /// <summary>Code as in a screen of the game. Whatever it asks for under a name that doesn't exist must be found.</summary>
    private sealed class Screen
    {
        private static readonly (string Key, string Note)[] Rows = [("message", "no key"), ("in a tuple", "no key")];

        private readonly List<string> keys = [];

        public Action Show(bool flag, int grade, Tov_AssetLoader loader)
        {
            Say(flag ? "message" : "other branch");
            Say("label");
            SayAnything(null);
            Tov_Language.STR("no value", "a value");
            Tov_Language.STR("message", "first value", "second value");
            Tov_Language.STR("two values");
            Tov_Language.STR_UI("label");
            Say(Rows[grade].Key);
            keys.Add("in a list");
            Say(keys[0]);
            loader.GetSpriteFromFile("kit", $"star{grade}");
            loader.GetSpriteFromFile("kit", $"stra{grade}");
            loader.GetSpriteFromFile("kit", "star" + (flag ? "1" : "l"));
            loader.InstantiateFromFile("kit", flag ? "page" : "Page");
            loader.GetAssetFromFile<SoundClip>("sound", flag ? "tune" : "tone");
            string later = "captured";
            return () => Say(later);
        }

        private static void Say(string key) => Tov_Language.STR(key, "a value");

        private static void SayAnything(string? key)
        {
            key ??= "in place of none";
            Say(key);
        }
    }
}
