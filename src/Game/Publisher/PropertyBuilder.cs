namespace ZenvoPlus;

/// <summary>
/// Collects the properties with which the publisher is set up. A switch or a text that is never set is left out, while most enumerations are always sent. The
/// game sets only those of <see cref="Hollin.TovRPG.Tov_ZPSDK.Init"/>, and the methods for all others are reserved.
/// </summary>
public sealed class PropertyBuilder(int appId, string appKey, string appSecret)
{
    /// <summary>All members in the order in which they are written; null while unset.</summary>
    private readonly OrderedDictionary<string, object?> members = new()
    {
        ["app_id"] = appId,
        ["app_key"] = appKey,
        ["app_secret"] = appSecret,
        ["display_sdk_version"] = null,
        ["request_timeout"] = null,
        ["require_age_verification"] = null,
        ["enable_camera_gallery_profile"] = null,
        ["old_policy"] = null,
        ["share_udid"] = null,
        ["is_dsa"] = null,
        ["use_urlsession"] = null,
        ["use_analytics"] = null,
        ["target_server"] = default(Constants.TargetServer),
        ["log_level"] = default(Constants.LogLevel),
        ["use_retry_unfinished_purchase_onlogin"] = null,
        ["extra_session_info"] = null,
        ["external_platform_session_id"] = null,
        ["external_platform_code"] = null,
        ["external_access_token"] = null,
        ["external_nickname"] = null,
        ["external_profile_img_url"] = null,
        ["android_target_market"] = default(Constants.Market),
        ["android_onestore_application_id"] = null,
        ["android_screen_orientation"] = default(Constants.ScreenOrientation),
        ["android_csboard_orientation"] = default(Constants.ScreenOrientation),
        ["use_imei"] = null,
    };

    public PropertyBuilder DisplaySdkVersion(bool value) => Set("display_sdk_version", value);

    /// <summary>Whether requests may time out. The publisher knows no number of seconds here, only this switch.</summary>
    public PropertyBuilder RequestTimeout(bool value) => Set("request_timeout", value);

    public PropertyBuilder RequireAgeVerification(bool value) => Set("require_age_verification", value);

    public PropertyBuilder EnableCameraGalleryProfile(bool value) => Set("enable_camera_gallery_profile", value);

    public PropertyBuilder AllowOldPolicy(bool value) => Set("old_policy", value);

    public PropertyBuilder ShareUdid(bool value) => Set("share_udid", value);

    public PropertyBuilder IS_DSA(bool value) => Set("is_dsa", value);

    public PropertyBuilder USE_Urlsession(bool value) => Set("use_urlsession", value);

    public PropertyBuilder UseAnalytics(bool value) => Set("use_analytics", value);

    public PropertyBuilder TargetServer(Constants.TargetServer value) => Set("target_server", value);

    public PropertyBuilder LogLevel(Constants.LogLevel value) => Set("log_level", value);

    public PropertyBuilder UseRetryUnfinishedPurchaseOnLogin(bool value) => Set("use_retry_unfinished_purchase_onlogin", value);

    public PropertyBuilder ExtraSessionInfo(string value) => Set("extra_session_info", value);

    public PropertyBuilder ExternalPlatformSessionId(string value) => Set("external_platform_session_id", value);

    public PropertyBuilder ExternalPlatformCode(Constants.PlatformCode value) =>
        Set("external_platform_code", value == Constants.PlatformCode.NONE ? null : value);

    public PropertyBuilder ExternalAccessToken(string value) => Set("external_access_token", value);

    public PropertyBuilder ExternalNickname(string value) => Set("external_nickname", value);

    public PropertyBuilder ExternalProfileImgUrl(string value) => Set("external_profile_img_url", value);

    public PropertyBuilder AndroidMarket(Constants.Market value) => Set("android_target_market", value);

    public PropertyBuilder AndroidOnestoreApplicationId(string value) => Set("android_onestore_application_id", value);

    public PropertyBuilder AndroidScreenOrientation(Constants.ScreenOrientation value) => Set("android_screen_orientation", value);

    public PropertyBuilder AndroidCsboardOrientation(Constants.ScreenOrientation value) => Set("android_csboard_orientation", value);

    public PropertyBuilder AndroidUseImei(bool value) => Set("use_imei", value);

    /// <summary>The properties that were set, in order. Empty texts are left out too, except those of the account.</summary>
    public OrderedDictionary<string, object?> Build() =>
        new(members.Where(static member => member.Value is not (null or "") || member.Key is "app_key" or "app_secret"));

    public string ToJSON() => JSON.ToJson(Build());

    private PropertyBuilder Set(string key, object? value)
    {
        members[key] = value;
        return this;
    }
}
