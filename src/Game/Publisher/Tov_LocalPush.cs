namespace Hollin.TovRPG;

/// <summary>A reminder as the publisher reads it: JSON with all members, in this order. Those that the game doesn't fill are null.</summary>
public sealed class Tov_LocalPush
{
    public string? type { get; set; }

    public string? title { get; set; }

    public string? content { get; set; }

    /// <summary>The application that a touch opens.</summary>
    public string? url { get; set; }

    /// <summary>Colours are eight hexadecimal digits, alpha first.</summary>
    public string? title_color { get; set; }

    public string? content_color { get; set; }

    public string? noti_bg_color { get; set; }

    public string? noti_bg_image_url { get; set; }

    public string? gcm_notification_large_icon { get; set; }

    public int[]? vibrates { get; set; }

    public string? priority { get; set; }
}
