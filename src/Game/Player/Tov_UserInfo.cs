using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The client's copy of what the server knows of the player. It is loaded anew with every entry to the lobby, and answers change single values in
/// between.
/// </summary>
public sealed partial class Tov_UserInfo : kISingleton<Tov_UserInfo>
{
    /// <summary>The device's number for Korean; every other language means English.</summary>
    public const int Korean = 23;

    /// <summary>The key that names the account in every request. It is 0 before the login.</summary>
    [State]
    public int userKey;

    /// <summary>The publisher's id of the player.</summary>
    [State]
    public string zpKey = "";

    /// <summary>The login provider's id of the player.</summary>
    [State]
    public string snsKey = "";

    /// <summary>The key that proves that this login is the newest.</summary>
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

    /// <summary>The player's level, counted from 0.</summary>
    [State]
    public int level;

    [State]
    public long exp;

    /// <summary>The player's gems.</summary>
    [State]
    public int cash;

    /// <summary>What else the player can spend: gold, tickets and the highest number of them, hearts, and the stamps of the draws.</summary>
    [State]
    public int gold, ticket, maxTicket, heart, mileage;

    /// <summary>The number of tickets that were in letters when the mailbox was last opened.</summary>
    [State]
    public int ticketsInMail;

    /// <summary>The time at which the last ticket came back.</summary>
    [State]
    public DateTime lastTicketTime;

    /// <summary>The gauges that make a better result of combining sure, for the ranks D, C, B and A.</summary>
    [State]
    public int[] heroComposeMileage = new int[4], equipComposeMileage = new int[4];

    /// <summary>The levels of the airship's four elements: fire, light, water, dark.</summary>
    [State]
    public int[] skillPoint = new int[4];

    [State]
    public int skillResetCount;

    /// <summary>How far the player is in the tutorial. Its bits hold the step, the modes that were introduced and the stories that were seen.</summary>
    [State]
    public int tutorialLevel;

    public string LanguageName => language == Korean ? "Korean" : "English";

    /// <summary>
    /// Takes over the account that the server has found or made. If it is another one than before, its heroes and the chat of its guild are
    /// forgotten.
    /// </summary>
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
