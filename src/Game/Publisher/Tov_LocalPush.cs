namespace Hollin.TovRPG;

/// <summary>The look of a reminder. It is written as JSON with all members in this order.</summary>
public sealed class Tov_LocalPush
{
    public string? type { get; set; }

    public string? title { get; set; }

    public string? content { get; set; }

    /// <summary>The application that opens when the reminder is touched.</summary>
    public string? url { get; set; }

    /// <summary>The colours, each as eight hexadecimal digits that begin with the alpha.</summary>
    public string? title_color { get; set; }

    public string? content_color { get; set; }

    public string? noti_bg_color { get; set; }

    public string? noti_bg_image_url { get; set; }

    public string? gcm_notification_large_icon { get; set; }

    public int[]? vibrates { get; set; }

    public string? priority { get; set; }
}
