using System.Reflection;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;
using ZenvoPlus;

namespace Tests.Publisher;

/// <summary>
/// The bridge between the game and the publisher. The publisher answers with texts such as "main|onLogin|hello": the key of a call, or "main" for none, then
/// the event and its text.
/// </summary>
public sealed class BridgeTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly List<string> log = [];
    private readonly List<string> heard = [];
    private readonly Recorder publisher;

    public BridgeTests()
    {
        stage.Logged += (kind, message, _) => log.Add($"{kind}: {message}");
        IPublisherFacade facade = DispatchProxy.Create<IPublisherFacade, Recorder>();
        publisher = (Recorder)(object)facade;
        stage.Create("ZenvoPlus").Add<ZPPlugController>().Facade = facade;
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void An_answer_goes_to_the_handler_of_its_call_and_others_to_the_events()
    {
        ZPPlugController bridge = ZPPlugController.Instance;
        bridge.OnRetryPurchase += text => heard.Add($"retry {text}");
        bridge.OnPromotionFail += text => heard.Add($"promotion {text}");

        // No call has asked for this purchase, so it is one that an earlier run of the game didn't finish.
        Answer("main|onPurchase|early");
        bridge.LoginByProviderSNS("GUEST", null, null, null, Handler("login"));
        bridge.Purchase("gems", Handler("purchase"));

        // The bridge gives the publisher a key for the login's answer, as the first argument of the call. The key is used up with the first answer.
        string login = publisher.Calls[0];
        string key = login[(login.IndexOf('(') + 1)..login.IndexOf(',')];
        Answer($"{key}|onLoginFailed|no");
        Answer($"{key}|onLogin|twice");

        // Answers without such a key go to the handler that was set last. A text may have bars of its own.
        Answer("main|onLogin|a|b");
        Answer("main|onPurchaseFail|no money");
        Answer("main|onPromotionFail|sold out");

        Assert.Equal(["retry early", "login failed: no", "login: a|b", "purchase failed: no money", "promotion sold out"], heard);
    }

    [Theory]
    [InlineData("Main|onLogin|x", "Warning: Unregistered callback handler: onLogin", Label = "an unknown key")]
    [InlineData("main|onRain|x", "Info: Callback handler method : onRain", Label = "an unknown event")]
    [InlineData("abc|onLogin", "Error: ZPListener parse error. source:abc|onLogin,e:", Label = "no text")]
    public void Strange_answers_are_logged(string message, string line)
    {
        Errors.Allow("ZPListener parse error");
        ZPPlugController.Instance.OnLogin = Handler("login");
        Answer(message);
        Assert.StartsWith(line, log[^1]);
        Assert.Empty(heard);
    }

    [Fact]
    public void A_long_answer_can_come_in_pieces_in_any_order()
    {
        Errors.Expect("this piece has come before", "index and count must be whole numbers");
        ZPPlugController.Instance.OnLogin = Handler("login");
        AnswerPiece("2", "lo|");

        // Two pieces that make no sense are logged and change nothing.
        AnswerPiece("2", "again");
        AnswerPiece("x", "hel");
        Assert.Equal(2, log.Count(static line => line.StartsWith("Error: ZPListener parse error.", StringComparison.Ordinal)));
        AnswerPiece("1", "hel");
        Assert.Equal(["login: hello|"], heard);

        // A piece with a number beyond the last one counts, but adds nothing.
        AnswerPiece("1", "a");
        AnswerPiece("3", "b");
        Assert.Equal("login: a", heard[^1]);

        void AnswerPiece(string number, string text) => Answer($"main|onLogin|{number}|2|{text}", "OnEvent2");
    }

    [Fact]
    public void The_publisher_gets_the_games_settings_and_the_log_doesnt_show_the_secrets()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        const string Settings = """{"zenvoPlus": {"appId": 7, "appKey": "kk\"kk", "appSecret": "ssss"}, "targetServer": "ARGO_QA"}""";
        File.WriteAllText(Path.Combine(folder, "ZenvoPlusSettings.json"), Settings);
        using var configured = new Stage(new StageSetup { ContentFolder = folder });
        configured.Logged += (_, message, _) => log.Add(message);
        configured.Create("ZenvoPlus").Add<ZPPlugController>().Facade = (IPublisherFacade)(object)publisher;

        var sdk = new Tov_ZPSDK { OneStoreID = "OA1" };
        sdk.Init();

        Assert.Equal(1, sdk.zpType);
        Assert.Equal(
            OneLine("""
                setProperties({"app_id":7,"app_key":"kk\"kk","app_secret":"ssss","share_udid":false,"use_analytics":true,
                "target_server":3,"log_level":0,"use_retry_unfinished_purchase_onlogin":false,"android_target_market":0,
                "android_onestore_application_id":"OA1","android_screen_orientation":0,"android_csboard_orientation":0,"use_imei":false})
                """),
            publisher.Calls[0]);
        Assert.Contains(log, static line => line.Contains("\"app_secret\":\"***\"", StringComparison.Ordinal));
        Assert.DoesNotContain(log, static line => line.Contains("kk", StringComparison.Ordinal) || line.Contains("ssss", StringComparison.Ordinal));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_reminder_carries_all_its_members()
    {
        new Tov_ZPSDK().RegisterAlarm(30, 3_000_000_000, "표가 \"가득\"", "a\nb");
        Assert.Equal(
            OneLine("""
                registerAlarm(30,3000000000,{"type":"game","title":"표가 \"가득\"","content":"a\nb","url":"com.hollin.tovrpg",
                "title_color":"FFFFFFFF","content_color":"FFFFFFFF","noti_bg_color":"FF000000","noti_bg_image_url":null,
                "gcm_notification_large_icon":null,"vibrates":null,"priority":"max"})
                """),
            publisher.Calls[0]);
    }

    private static string OneLine(string text) => text.ReplaceLineEndings("");

    /// <summary>Answers as the publisher does.</summary>
    /// <param name="message">The answer, written as the summary of the class says.</param>
    /// <param name="receiver">The method that hears it. OnEvent2 is the one for pieces, whose number and count stand before the text.</param>
    private void Answer(string message, string receiver = "OnEvent") => stage.FindNode("ZenvoPlus")!.Send(receiver, message);

    /// <summary>A handler that writes down what it hears.</summary>
    private ZPEventHandler Handler(string name) => new()
    {
        Success = text => heard.Add($"{name}: {text}"),
        Fail = text => heard.Add($"{name} failed: {text}"),
    };

    /// <summary>A publisher that only writes down how it is called.</summary>
    public class Recorder : DispatchProxy
    {
        public List<string> Calls { get; } = [];

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            Calls.Add($"{targetMethod!.Name}({string.Join(',', args!)})");
            return targetMethod.ReturnType == typeof(bool) ? false : null;
        }
    }
}
