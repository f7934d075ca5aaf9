using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The hero who presents an event, in a small theatre with the event's own scenery. Its template is <c>event/poster</c>.</summary>
public sealed class EventHost : HeroFigure
{
    /// <summary>The host's id in the hero table.</summary>
    public int hero;

    public Sprite backdrop;

    /// <summary>The light in which the host cheers.</summary>
    public Colour light;

    /// <summary>Celebrates a gift: it flies to the mailbox, whose red mark is lit, and the host of the popup cheers.</summary>
    public static void Celebrate(Node from, Tov_Property item, int count, SoundId sound = SoundId.Reward)
    {
        Flourish.ToMailbox(from, item, count, sound);
        Tov_MainUI.InstanceOrNone?.CheckNewMaile();
        if (from.GetAbove<Tov_Popup>()?.Node.GetBelow<EventHost>() is { } host)
        {
            host.Cheer(host.light);
        }
    }

    /// <summary>
    /// Tells a player whose page was open at the end of an event where the rewards are that hadn't been collected. The server sends them when it is asked for the
    /// letters.
    /// </summary>
    public static void TellRest()
    {
        Popups.Toast(Tov_Language.STR(MessageKey.RewardIsInMailbox));
        Tov_MainUI.InstanceOrNone?.CheckNewMaile();
    }

    protected override void OnStarted()
    {
        Show(hero);
        scenery.Sprite = backdrop;
    }
}
