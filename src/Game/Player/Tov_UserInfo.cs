using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The client's copy of the player. The server owns it all: it comes anew with every entry to the lobby, and answers change single values in between.
/// </summary>
public sealed partial class Tov_UserInfo : kISingleton<Tov_UserInfo>
{
    /// <summary>The device's number for Korean; every other language means English.</summary>
    public const int Korean = 23;

    /// <summary>Names the account in every request; 0 before the login.</summary>
    [State]
    public int userKey;

    /// <summary>The publisher's id of the player.</summary>
    [State]
    public string zpKey = "";

    /// <summary>The login provider's id of the player.</summary>
    [State]
    public string snsKey = "";

    /// <summary>Proves that this login is the newest.</summary>
    [State]
    public string authKey = "";

    [State]
    public string nickName = "";

    [State]
    public Tov_SNS snsType;

    [State]
    public int language;

    [State]
    public int profile;

    /// <summary>From 0.</summary>
    [State]
    public int level;

    [State]
    public long exp;

    /// <summary>Gems.</summary>
    [State]
    public int cash;

    /// <summary>What else the player can spend.</summary>
    [State]
    public int gold, ticket, maxTicket, heart, mileage;

    /// <summary>Tickets in letters, when the mailbox was last looked at.</summary>
    [State]
    public int ticketsInMail;

    /// <summary>When the last ticket came back.</summary>
    [State]
    public DateTime lastTicketTime;

    /// <summary>Towards a sure success, for rarities d, c, b and a.</summary>
    [State]
    public int[] heroComposeMileage = new int[4], equipComposeMileage = new int[4];

    /// <summary>Levels of the elements: fire, light, water, dark.</summary>
    [State]
    public int[] skillPoint = new int[4];

    [State]
    public int skillResetCount;

    /// <summary>The tutorial word: step, introduced modes and stories seen, by bits.</summary>
    [State]
    public int tutorialLevel;

    public string LanguageName => language == Korean ? "Korean" : "English";

    /// <summary>The account that the server has found or made. Heroes of another one leave, and so does what its guild has said.</summary>
    public void SetAccount(int key, string name, Tov_SNS provider, string auth)
    {
        if (key != userKey)
        {
            heroInven.Clear();
            Tov_ChatSystem.InstanceOrNone?.Messages.Clear();
        }

        userKey = key;
        nickName = name;
        snsType = provider;
        authKey = auth;
    }

    protected override void OnStarted()
    {
        Tov_GameEventManager.Instance.Init();
        Node.Root.SurvivesScenes = true;
    }
}
