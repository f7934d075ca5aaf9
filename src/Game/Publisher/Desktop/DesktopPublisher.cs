using System.Globalization;
using System.Text.Json.Nodes;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>
/// Does on the player's own machine what the publisher does for phones: it keeps accounts, runs a store and sets reminders. Answers come in later frames.
/// </summary>
public sealed partial class DesktopPublisher : Component, IPublisherFacade
{
    /// <summary>
    /// The letters of the longest answer that is sent in one piece. Longer ones come in several, as they do on phones, so that the game reads them in the same
    /// way everywhere.
    /// </summary>
    private const int PieceLength = 1000;

    /// <summary>The name by which players sign in who have chosen no provider.</summary>
    private const string Guest = "GUEST";

    /// <summary>The providers by the names that the publisher gives them.</summary>
    private static readonly Dictionary<string, Tov_SNS> Providers = new()
    {
        ["GOOGLE"] = Tov_SNS.GOOGLE,
        ["FB"] = Tov_SNS.FACEBOOK,
        ["APPLE"] = Tov_SNS.APPLE,
    };

    private Accounts accounts = null!;

    /// <summary>The member number of the player who is signed in, or 0.</summary>
    private int member;

    /// <summary>The member id under which the game server knows this machine's guest.</summary>
    public string GuestMember => accounts.MemberOf(Guest, accounts.UserOf(Guest)).ToString(CultureInfo.InvariantCulture);

    /// <summary>How the player has signed in last, for a device that has lost its settings.</summary>
    internal Tov_SNS LastSignIn => accounts.LastProvider switch
    {
        null => Tov_SNS.None,
        Guest => Tov_SNS.GUEST,
        var provider => Providers.GetValueOrDefault(provider),
    };

    /// <inheritdoc cref="Accounts.UserOf"/>
    internal string UserOf(string provider) => accounts.UserOf(provider);

    public void initialize(Stage activity) => Log.Info("The desktop's publisher is at hand.");

    public void setProperties(string properties) => appSecret = (string?)JsonNode.Parse(properties)?["app_secret"] ?? "";

    public bool openCustomerCenter(string force_lang, string type_cd) => CustomerCentre.Open(Stage, force_lang, member);

    public void LoginByProviderSNS(string key, string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret)
    {
        // A guest brings no id, so this machine has one for them. Other users bring that of their provider, which must be a known one.
        string? idAtProvider = Providers.ContainsKey(provider) ? provider_user_srl : null;
        string? user = provider == Guest ? accounts.UserOf(Guest) : idAtProvider;
        if (string.IsNullOrEmpty(user))
        {
            Answer(key, "onLoginFail", Constants.RESPONSE_LOGIC_FAIL);
            return;
        }

        member = accounts.MemberOf(provider, user);
        accounts.NoteSignIn(provider);
        AnswerRecord(key, "onLogin", new
        {
            response_code = Constants.ResponseCode.SUCCESS,
            value = new { access_token = Guid.NewGuid().ToString("N"), member = new { member_id = member, nickname = $"{provider}{member}" } },
        });
    }

    public void LogoutByProviderSNS() => member = 0;

    protected override void OnCreated()
    {
        // The player stays signed in from scene to scene.
        Node.Root.SurvivesScenes = true;
        string? folder = Stage.Setup.DataFolder is { } data ? Path.Combine(data, "publisher") : null;
        accounts = new Accounts(folder);
        store = new PlayStore(folder);
        Stage.Device.Alarms.Decide = DecideAlarm;
    }

    /// <summary>Sends a record as JSON.</summary>
    private void AnswerRecord(string key, string method, object record) => Answer(key, method, JSON.ToJson(record));

    /// <summary>Sends a text to the bridge in the next frame, in pieces if it is long.</summary>
    private void Answer(string key, string method, string answer)
    {
        StartRoutine(Later());

        IEnumerator<Wait> Later()
        {
            yield return Wait.Frame;
            if (Stage.FindNode(ZPPlugController.ObjectName) is not { } bridge)
            {
                yield break;
            }

            if (answer.Length <= PieceLength)
            {
                bridge.Send(nameof(ZPPlugController.OnEvent), $"{key}|{method}|{answer}");
                yield break;
            }

            string[] pieces = [.. answer.Chunk(PieceLength).Select(static piece => new string(piece))];
            for (int i = 0; i < pieces.Length; i++)
            {
                bridge.Send(nameof(ZPPlugController.OnEvent2), $"{key}|{method}|{i + 1}|{pieces.Length}|{pieces[i]}");
            }
        }
    }
}
