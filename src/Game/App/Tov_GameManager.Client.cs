using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// What the client knows of itself and of the server: versions, web addresses, achievements and the server's clock.
public sealed partial class Tov_GameManager
{
    /// <summary>
    /// Values of <see cref="versionStatus"/>: there is a newer client, and only a newer client lets the player in. The game's own server never sends the
    /// first one.
    /// </summary>
    public const int UpdateOffered = 1, UpdateNeeded = 2;

    /// <summary>The number of the client and of the content that is made for it, which the content's addresses name.</summary>
    public const int ClientVersion = 100;

    /// <summary>The per cent that an achievement has when it is complete.</summary>
    private const float Complete = 100;

    /// <summary>A label of the build, for the title.</summary>
    public string debugBuildNumber = "";

    /// <summary>The game's page in the store. Code reads it as <see cref="MarketURL"/>.</summary>
    public string margetURL = "https://store.tov.example/";

    /// <summary>The players' forum. While it is empty, the options don't offer it.</summary>
    public string cafeURL = "";

    /// <summary>A web page that lists the chances of the draws. While it is empty, the game shows its own table.</summary>
    public string chanceURL = "";

    /// <summary>A web page with the terms of purchase; the code of the player's country is added at the end. While it is empty, the game shows its own.</summary>
    public string termsURL = "";

    /// <summary>The names of the two achievements at the games service.</summary>
    public string firstAchievement = "achievement_1";

    public string secondAchievement = "achievement_2";

    /// <summary>
    /// The number of this client. Newer clients have numbers of four digits, of which the options make a name: 1203 is shown as "1.2.03". This client's
    /// number is too short for that, so <see cref="strVersion"/> has its name.
    /// </summary>
    public int versionCode = ClientVersion;

    /// <summary>The name of this client.</summary>
    public string strVersion = "1.0.0";

    /// <summary>What the server has said: the version of the newest client, and the version of the content.</summary>
    [State]
    public int serverVersionCode, cdnVersion;

    /// <summary>0 when this client is new enough, else <see cref="UpdateOffered"/> or <see cref="UpdateNeeded"/>.</summary>
    [State]
    public int versionStatus;

    /// <summary>
    /// The client's copy of the server's clock, by which tickets come back. It only runs in the main scene, and only while tickets are missing. Otherwise it is
    /// right only just after an answer about the tickets.
    /// </summary>
    [State]
    public DateTime serverTime;

    /// <summary>The server's time when the battle in progress began, in seconds since 1970. The <see cref="VictoryProof"/> is made with it.</summary>
    [State]
    public int startGameTime;

    public string MarketURL => margetURL;

    /// <summary>The window's width divided by its height, rounded down. Reserved: nothing reads it.</summary>
    public float aspect => MathF.Floor(Stage.Screen.Aspect);

    /// <param name="time">Whole seconds, as some answers write them.</param>
    public void SetStartTime(string time) => startGameTime = int.TryParse(time, CultureInfo.InvariantCulture, out int seconds) ? seconds : 0;

    /// <summary>Tells the games service that one of the two achievements is complete.</summary>
    /// <param name="clear">1 for the first one, anything else for the second.</param>
    public void GoogleAcivement(int clear) => ZPSDK.GoogleGetAchievement(clear == 1 ? firstAchievement : secondAchievement, Complete);
}
