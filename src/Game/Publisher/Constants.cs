namespace ZenvoPlus;

/// <summary>The words and numbers that the game and the publisher share.</summary>
public static class Constants
{
    /// <summary>The key of notices, and of the answers whose handler doesn't wait for a single call: see <see cref="ZPPlugController"/>.</summary>
    public const string MainKey = "main";

    // The answers that are always the same. The desktop's publisher never sends the one for a timeout, nor the one for a missing permission.

    public static readonly string RESPONSE_SUCCESS = JSON.ToJson(new Dictionary<string, object?> { ["response_code"] = ResponseCode.SUCCESS });
    public static readonly string RESPONSE_TIMEOUT = Refusal(ResponseCode.TIMEOUT, "TIMEOUT");
    public static readonly string RESPONSE_HTTP_FAIL = Refusal(ResponseCode.HTTP_STATUS_FAIL, "HTTP_STATUS_FAIL");
    public static readonly string RESPONSE_LOGIC_FAIL = Refusal(ResponseCode.LOGIC_FAIL, "LOGIC_FAIL");
    public static readonly string RESPONSE_MARKET_FAIL = Refusal(ResponseCode.MARKET_FAIL, "MARKET_FAIL");
    public static readonly string RESPONSE_USER_CANCEL = Refusal(ResponseCode.USER_CANCEL, "USER_CANCEL");
    public static readonly string RESPONSE_PERMISSION_REQUIRED = Refusal(ResponseCode.PERMISSION_REQUIRED, "PERMISSION_REQUIRED");

    /// <summary>The member "response_code" of the publisher's answers.</summary>
    public enum ResponseCode
    {
        SUCCESS = 0,
        TIMEOUT = 100,
        HTTP_STATUS_FAIL = 200,
        LOGIC_FAIL = 300,
        MARKET_FAIL = 400,
        USER_CANCEL = 500,
        UNKNOWN = 600,
        PERMISSION_REQUIRED = 900,
    }

    /// <summary>The publisher's servers for tests and for players.</summary>
    public enum TargetServer
    {
        ARGO_QA = 3,
        ARGO_LIVE = 4,
    }

    public enum LogLevel
    {
        DEBUG = 0,
        ERROR = 1,
    }

    public enum Market
    {
        GOOGLEPLAY = 0,
        TSTORE_deprecate = 1,
        OLLEHMARKET_deprecate = 2,
        OZSTORE_deprecate = 3,
        NSTORE_deprecate = 4,
        ONESTORE = 5,
    }

    public enum ScreenOrientation
    {
        LANDSCAPE = 0,
        PORTRAIT = 1,
        SENSOR_LANDSCAPE = 2,
    }

    /// <summary>An external platform that a sign-in comes from.</summary>
    public enum PlatformCode
    {
        NONE = -1,
        KAKAO = 0,
        T_GAME_CENTER = 1,
        DAUM = 2,
        NAVER = 3,
        BAND = 4,
    }

    private static string Refusal(ResponseCode code, string name) =>
        JSON.ToJson(new Dictionary<string, object?> { ["response_code"] = code, ["result_msg"] = name });
}

/// <summary>The version of the bridge and the day of its release, as year, month and day. Reserved: nothing reads them.</summary>
public static class ZPVersion
{
    public const string VERSION = "1.8";
    public const string RELEASE_DATE = "161220";
}
