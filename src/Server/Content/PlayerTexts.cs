namespace Hollin.TovRPG.Server;

/// <summary>
/// Texts that the server writes, in each player's language. It can only be used on the game server's stage, which has the packages with the texts.
/// </summary>
internal sealed class PlayerTexts
{
    /// <summary>Asks for the texts of the packages before those that come with the program.</summary>
    private const int ContentBundle = 1;

    private readonly Dictionary<string, Tov_Language> languages = [];

    /// <param name="key">The key of one of the client's messages.</param>
    /// <param name="language">The language's number, as clients send it when they log in.</param>
    public string Of(string key, int language)
    {
        string name = language == Tov_UserInfo.Korean ? "Korean" : "English";
        if (!languages.TryGetValue(name, out Tov_Language? texts))
        {
            languages[name] = texts = new Tov_Language { languageName = name };
            texts.LoadString(ContentBundle);
        }

        // "@n" breaks the line. The client's screens know more such marks, but no text of a letter or the chat has one.
        return texts.GetString(key).Replace("@n", "\n");
    }
}
