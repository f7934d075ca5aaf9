using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The side panels that are made when they are first opened.</summary>
public enum SidePanelType
{
    Mailbox,
    Friends,
    Missions,
}

/// <summary>A panel that lies over a menu: mailbox, friends, options, missions, profile.</summary>
public class Tov_SidePanel : Component
{
    /// <summary>Runs whenever the panel is hidden, so that the menu below resumes.</summary>
    [State]
    public Action? actionClose;

    public virtual void BackButton() => Node.SetActive(false);

    protected override void OnDisabled() => actionClose?.Invoke();
}
