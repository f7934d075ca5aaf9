using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using Hollin.TovRPG;
using Stagecraft;

namespace ZenvoPlus;

/// <summary>
/// The ids and keys by which the publisher knows the game. A build puts its own into ZenvoPlusSettings.json in the content folder. Without that file they
/// are empty, which is enough for the desktop's publisher, and the secret is the <see cref="StoreSecret"/>.
/// </summary>
public sealed class ZenvoPlusSettings
{
    private const string AssetName = "ZenvoPlusSettings";

    private static readonly JsonSerializerOptions Reading = new()
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        Converters = { new JsonStringEnumConverter() },
    };

    private static readonly ConditionalWeakTable<Stage, ZenvoPlusSettings> Loaded = [];

    public ZenvoPlus zenvoPlus = new();

    public Constants.TargetServer targetServer;

    public Constants.LogLevel logLevel;

    public Android android = new();

    public static int ZenvoAppId => Current.zenvoPlus.appId;

    public static string ZenvoAppKey => Current.zenvoPlus.appKey;

    public static string ZenvoAppSecret => Current.zenvoPlus.appSecret is { Length: > 0 } secret ? secret : StoreSecret.OfThisRun;

    public static Constants.TargetServer TargetServer => Current.targetServer;

    public static Constants.LogLevel LogLevel => Current.logLevel;

    public static Constants.Market AndroidMarket => Current.android.market;

    public static Constants.ScreenOrientation AndroidScreenOrientation => Current.android.screenOrientation;

    /// <summary>The orientation of the publisher's board for customer service ("CS").</summary>
    public static Constants.ScreenOrientation AndroidCSBoardOrientation => Current.android.csboardOrientation;

    private static ZenvoPlusSettings Current => Loaded.GetValue(Stage.Current, static stage => Load(stage.Setup.ContentFolder));

    private static ZenvoPlusSettings Load(string? folder)
    {
        string path = Path.Combine(folder ?? "", $"{AssetName}.json");
        if (folder == null || !File.Exists(path))
        {
            return new ZenvoPlusSettings();
        }

        try
        {
            return JsonSerializer.Deserialize<ZenvoPlusSettings>(File.ReadAllText(path), Reading) ?? new ZenvoPlusSettings();
        }
        catch (Exception fault) when (fault is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} can't be read: {fault.Message}");
            return new ZenvoPlusSettings();
        }
    }

    /// <summary>The file's group "zenvoPlus": how the game identifies itself to the publisher.</summary>
    public sealed class ZenvoPlus
    {
        public int appId;
        public string appKey = "";
        public string appSecret = "";
    }

    /// <summary>The file's group "android".</summary>
    public sealed class Android
    {
        public Constants.Market market;
        public Constants.ScreenOrientation screenOrientation;
        public Constants.ScreenOrientation csboardOrientation;
    }
}
