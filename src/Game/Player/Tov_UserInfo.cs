using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The client's copy of the player. The server owns it all: it comes anew with every entry to the lobby, and answers change single values in between.
/// </summary>
public sealed partial class Tov_UserInfo : kISingleton<Tov_UserInfo>
{
    /// <summary>
    /// Values of <see cref="language"/>. The game has texts in Korean and English, and shows English for every other language. Nothing sets the last one.
    /// </summary>
    public const int English = 10, Japanese = 22, Korean = 23, TraditionalChinese = 41;

    /// <summary>The key that names the account in every request, or 0 before the login.</summary>
    [State]
    public int userKey;

    /// <summary>The publisher's id of the player.</summary>
    [State]
    public string zpKey = "";

    /// <summary>The login provider's id of the player. Reserved: nothing reads it.</summary>
    [State]
    public string snsKey = "";

    /// <summary>Proves that this login is the newest.</summary>
    [State]
    public string authKey = "";

    [State]
    public string nickName = "";

    [State]
    public Tov_SNS snsType;

    /// <summary>The number of the language that the player has chosen; at first it is that of the device.</summary>
    [State]
    public int language;

    /// <summary>The picture that the player has chosen.</summary>
    [State]
    public int profile;

    /// <summary>The level, counted from 0. Players see one more.</summary>
    [State]
    public int level;

    /// <summary>All experience since the first level.</summary>
    [State]
    public long exp;

    /// <summary>The player's gems.</summary>
    [State]
    public int cash;

    /// <summary>
    /// The other things that the player can spend, and the number up to which tickets come back by themselves. The shop's stamps are called mileage.
    /// </summary>
    [State]
    public int gold, ticket, maxTicket, heart, mileage;

    /// <summary>Whether tickets lay in a letter when the client last asked for the letters, as it does at each visit of the lobby.</summary>
    [State]
    public bool hasTicketsInMail;

    /// <summary>The line notice that the lobby shows again at the next visit, because the player had no time to read it. Empty if there is none.</summary>
    [State]
    public string unreadNotice = "";

    /// <summary>The time from which the wait for the next ticket counts.</summary>
    [State]
    public DateTime lastTicketTime;

    /// <summary>How far the gauges towards a sure success are when heroes or equipment are combined, by rarity from the lowest.</summary>
    [State]
    public int[] heroComposeMileage = new int[4], equipComposeMileage = new int[4];

    /// <summary>The levels of the airship's lanterns: fire, light, water, dark.</summary>
    [State]
    public int[] skillPoint = new int[4];

    /// <summary>How often the lanterns were reset.</summary>
    [State]
    public int skillResetCount;

    /// <summary>How far the player is in the tutorial. The bits hold the step, the modes that were introduced, and the stories seen.</summary>
    [State]
    public int tutorialLevel;

    public string LanguageName => language == Korean ? "Korean" : "English";

    /// <summary>
    /// Takes over the account that the server has found or made. If it is another one than before, the old heroes and chat messages are dropped.
    /// </summary>
    public void SetAccount(int key, string name, Tov_SNS provider, string auth)
    {
        if (key != userKey)
        {
            heroInven.Clear();
            Tov_ChatSystem.InstanceOrNone?.messagesList.Clear();
        }

        // An unread notice was for the last login, and may be in another language.
        unreadNotice = "";
        userKey = key;
        nickName = name;
        snsType = provider;
        authKey = auth;
    }

    protected override void OnStarted()
    {
        // The event manager keeps what the player has done in events, so it is emptied when a new copy of the player begins.
        Tov_GameEventManager.Instance.Init();
        Node.Root.SurvivesScenes = true;
    }
}
