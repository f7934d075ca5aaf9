using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A banner that shows for a moment and leads somewhere when touched.</summary>
public sealed class Tov_AlarmBanner : Component
{
    /// <summary>The seconds for which the banner shows.</summary>
    private const float ShowTime = 3.2f;

    /// <summary>Leads to what the banner tells about.</summary>
    [State]
    public Action? actionMove;

    public void Move() => actionMove?.Invoke();

    public void OnClose() => Node.SetActive(false);

    protected override void OnEnabled() => After(ShowTime, OnClose);

    /// <summary>Ends the banner when the player leaves its menu. Otherwise the next visit would begin with the same news.</summary>
    protected override void OnDisabled() => OnClose();
}
