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

    /// <summary>A new member gets this number plus that of the provider.</summary>
    private const int MembersBeforeNew = 1000;

    /// <summary>The providers by the names that the publisher gives them.</summary>
    private static readonly Dictionary<string, Tov_SNS> Providers = new()
    {
        ["GOOGLE"] = Tov_SNS.GOOGLE,
        ["FB"] = Tov_SNS.FACEBOOK,
        ["APPLE"] = Tov_SNS.APPLE,
        ["GUEST"] = Tov_SNS.GUEST,
    };

    private PublisherMemory memory = null!;

    /// <summary>The member number of the player who is signed in, or 0.</summary>
    private int member;

    /// <summary>The member id under which the game server knows the guest.</summary>
    public string GuestMember => NumberOf(Tov_SNS.GUEST, memory.MembersOf(Tov_SNS.GUEST) ?? []).ToString(CultureInfo.InvariantCulture);

    /// <summary>How the player has signed in last, for a device that has no settings.</summary>
    internal Tov_SNS LastSignIn => memory.Record.LastProvider;

    /// <summary>Whether the save has no account. It is false while the save can't be read, since there may be one.</summary>
    internal bool HasNobody => Providers.Values.All(provider => memory.MembersOf(provider) is { Count: 0 });

    /// <summary>
    /// Asks the player at the next login which account to play, if the save has several for it. It gets their names, and answers with the place of one. Without
    /// it, the account that was played last is taken.
    /// </summary>
    public Action<string[], Action<int>>? AskAccount { get; set; }

    /// <summary>Lets the publisher remember everything in a save. Without one, it forgets everything when the program ends.</summary>
    public void UseSave(IPublisherSave? save)
    {
        memory = new PublisherMemory(save);
        store = new PlayStore(memory);
    }

    /// <summary>
    /// The wished provider if it leads to an account of the save. Otherwise it is another one that does, the one that was used last before all others. If none
    /// does, it is the wished one all the same.
    /// </summary>
    internal Tov_SNS ProviderWithAccount(Tov_SNS wish) => Providers.Values
        .Prepend(LastSignIn)
        .Prepend(wish)
        .FirstOrDefault(provider => memory.MembersOf(provider) is { Count: > 0 }, wish);

    public void initialize(Stage activity) => Log.Info("The desktop's publisher is at hand.");

    public void setProperties(string properties) => appSecret = (string?)JsonNode.Parse(properties)?["app_secret"] ?? "";

    public bool openCustomerCenter(string force_lang, string type_cd) => CustomerCentre.Open(Stage, force_lang, member);

    public void LoginByProviderSNS(string key, string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret)
    {
        // A guest brings no id. Other users bring that of their provider, which must be a known one.
        Tov_SNS sns = Providers.GetValueOrDefault(provider);
        if (sns == Tov_SNS.None || (sns != Tov_SNS.GUEST && string.IsNullOrEmpty(provider_user_srl)))
        {
            Answer(key, "onLoginFail", Constants.RESPONSE_LOGIC_FAIL);
            return;
        }

        if (memory.MembersOf(sns) is not { } known)
        {
            // The save is out of reach for a moment. Whoever came in as somebody new would begin another game.
            Answer(key, "onLoginFail", Constants.RESPONSE_HTTP_FAIL);
            return;
        }

        Action<string[], Action<int>>? ask = AskAccount;
        AskAccount = null;
        if (known.Count > 1 && ask != null)
        {
            ask([.. known.Select(static one => one.Nickname)], place => LogIn(key, sns, known[place].Number));
        }
        else
        {
            LogIn(key, sns, NumberOf(sns, known));
        }
    }

    public void LogoutByProviderSNS() => member = 0;

    protected override void OnCreated()
    {
        // The player stays signed in from scene to scene.
        Node.Root.SurvivesScenes = true;
        UseSave(null);
        Stage.Device.Alarms.Decide = DecideAlarm;
    }

    /// <summary>
    /// The number of the member who signs in through a provider. The save knows it, if there is an account. So whoever has the save reaches its accounts, on
    /// any machine. A new player's number may be any, as long as each provider has its own.
    /// </summary>
    /// <param name="provider">The provider.</param>
    /// <param name="known">The members whom the save has for it. The one who has played last comes first.</param>
    private static int NumberOf(Tov_SNS provider, IReadOnlyList<SavedMember> known) => known.Count > 0 ? known[0].Number : MembersBeforeNew + (int)provider;

    private void LogIn(string key, Tov_SNS provider, int number)
    {
        member = number;
        memory.Change(record => record with { LastProvider = provider });
        AnswerRecord(key, "onLogin", new
        {
            response_code = Constants.ResponseCode.SUCCESS,
            value = new { access_token = Guid.NewGuid().ToString("N"), member = new { member_id = member, nickname = $"{provider}{member}" } },
        });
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
