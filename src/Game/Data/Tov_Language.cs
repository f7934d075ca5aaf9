using System.Runtime.CompilerServices;
using System.Xml;
using System.Xml.Linq;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The texts of one language, in three tables: messages, labels of screens, and names that the data tables refer to. The static operations answer
/// in the language that was set last, and expand the marks: "@n" breaks the line, and "#" (or "#1" and "#2") is a value. "@[" and "@]" hold what is coloured,
/// for the operations with "_C", which give it a colour. The others leave these two in the text.
/// </summary>
public sealed class Tov_Language
{
    private static readonly ConditionalWeakTable<Stage, Tov_Language> Instances = [];

    public Dictionary<string, string>? stringTable;
    public Dictionary<string, string>? stringTableUI;
    public Dictionary<string, string>? stringTableData;

    /// <summary>"Korean" or "English".</summary>
    public string languageName = "Korean";

    /// <summary>Makes this one the <see cref="Instance"/> of its stage, which the static operations ask.</summary>
    public Tov_Language() => Instances.AddOrUpdate(Stage.Current, this);

    public static Tov_Language? Instance => Instances.TryGetValue(Stage.Current, out Tov_Language? language) ? language : null;

    /// <summary>Loads all three tables.</summary>
    /// <param name="lang">"Korean" or "English".</param>
    /// <param name="bundle">0 takes the texts that came with the program. Otherwise downloaded ones go first.</param>
    public void SetLanguage(string lang, int bundle = 0)
    {
        languageName = lang;
        LoadString(bundle);
        LoadUIString(bundle);
        LoadDataString(bundle);
    }

    /// <summary>Loads all three tables anew, with the downloaded texts. Before the download the game calls <see cref="SetLanguage"/> instead.</summary>
    public void ChangeLanguage(string lang)
    {
        stringTable = stringTableUI = stringTableData = null;
        SetLanguage(lang, bundle: 1);
    }

    public void LoadString(int bundle) => stringTable = Load("Languages", bundle);

    public void LoadUIString(int bundle) => stringTableUI = Load("Languages_UI", bundle);

    public void LoadDataString(int bundle) => stringTableData = Load("Languages_Data", bundle);

    /// <summary>A text with its marks. If it is missing, the result is empty and the log gets a warning.</summary>
    public string GetString(string key) => Find(stringTable, key);

    /// <inheritdoc cref="GetString"/>
    public string GetStringUI(string key) => Find(stringTableUI, key);

    /// <inheritdoc cref="GetString"/>
    public string GetStringData(string key) => Find(stringTableData, key);

    // STR reads messages, STR_UI labels of screens and STR_Data names from the data tables.
    public static string STR(string key) => Break(Ready().GetString(key));

    public static string STR(string key, string value) => Put(STR(key), "#", value);

    /// <summary>The same for a method that shows many texts, of which some have no place for the value. All others must have one.</summary>
    public static string STR_Optional(string key, string value) => STR(key, value);

    /// <summary>A "#2" in the first value is left alone, and a "#1" in the second.</summary>
    public static string STR(string key, string value1, string value2)
    {
        IEnumerable<string> parts = STR(key).Split("#1").Select(part => Put(part, "#2", value2));
        return string.Join(value1, parts);
    }

    /// <param name="key">The text's key.</param>
    /// <param name="color">As in "#FFD61A".</param>
    public static string STR_C(string key, string color) => Colour(STR(key), color);

    /// <summary>The value goes in first, so marks in it are expanded too.</summary>
    public static string STR_C(string key, string color, string value) => Colour(Break(Put(Ready().GetString(key), "#", value)), color);

    public static string STR_UI(string key) => Break(Ready().GetStringUI(key));

    public static string STR_C_UI(string key, string color) => Colour(STR_UI(key), color);

    public static string STR_Data(string key) => Break(Ready().GetStringData(key));

    /// <summary>Reserved: nothing calls it.</summary>
    public static string STR_C_Data(string key, string color) => Colour(STR_Data(key), color);

    private static string Find(Dictionary<string, string>? table, string key)
    {
        string? text = table?.GetValueOrDefault(key);
        if (text == null && key.Length > 0)
        {
            Log.Warn($"There is no text {key}");
        }

        return text ?? "";
    }

    private static string Break(string text) => Put(text, "@n", "\n");

    private static string Colour(string text, string color) => Put(Put(text, "@[", $"<color={color}>"), "@]", "</color>");

    private static string Put(string text, string mark, string value) => text.Replace(mark, value, StringComparison.Ordinal);

    /// <summary>The language that was set last. Before one has been chosen it is Korean.</summary>
    private static Tov_Language Ready()
    {
        if (Instance is not { } language)
        {
            language = new Tov_Language();
            language.SetLanguage(language.languageName, bundle: 1);
        }

        return language;
    }

    /// <summary>Reads a table of texts: the downloaded one if it is wanted and sound, otherwise the one that came with the program.</summary>
    private Dictionary<string, string> Load(string asset, int bundle)
    {
        string package = languageName.ToLowerInvariant();
        bool isDownloadWanted = bundle != 0;
        if (isDownloadWanted && Read(Tov_AssetLoader.Instance.GetAssetFromFile<string>(package, asset), asset) is { } downloaded)
        {
            return downloaded;
        }

        return Read(Stage.Current.Packages.Open(package)?.Get<string>(asset), asset) ?? [];
    }

    /// <summary>Turns XML into a table of texts. If there is none or it is damaged, the result is null.</summary>
    private Dictionary<string, string>? Read(string? source, string asset)
    {
        if (source == null)
        {
            return null;
        }

        try
        {
            using var reader = XmlReader.Create(new StringReader(source));
            var texts = new Dictionary<string, string>();
            XElement? list = XDocument.Load(reader).Root!.Descendants(languageName).FirstOrDefault();
            foreach (XElement entry in list?.Elements() ?? [])
            {
                texts.TryAdd((string?)entry.Attribute("name") ?? "", entry.Value);
            }

            return texts;
        }
        catch (XmlException fault)
        {
            Log.Error($"{languageName}/{asset} is damaged: {fault.Message}");
            return null;
        }
    }
}
