using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the card that a move has found.</summary>
public sealed class Tov_Popup_GuildWarCardGet : Tov_Popup
{
    public Tov_WarEventIcon icon;
    public Text cardName, cardInfo;

    [State]
    public Tov_GuildWarEvent guildWarEvent;

    public override void SetPopup()
    {
        icon.SetIcon(guildWarEvent);
        cardName.Value = Tov_Language.STR("value_Guild_war_get_event", Tov_Language.STR_Data(guildWarEvent.name));
        cardInfo.Value = $"{Tov_Language.STR_Data(guildWarEvent.effectName)}: {Tov_Language.STR_Data(guildWarEvent.explain)}";
    }
}

/// <summary>Shows the item that a move has found. The player has got it already.</summary>
public sealed class Tov_Popup_GuildWarGetFieldEvent : Tov_Popup
{
    public RewardCell image;
    public Text itemName;

    /// <summary>The find's id in <see cref="GuildWarMoveEventData"/>.</summary>
    [State]
    public int eventId;

    public override void SetPopup()
    {
        if (Tov_Data.Instance.GetGuildWarMoveEventData(eventId) is { } found)
        {
            image.Show((Tov_Property)found.type, (int)found.count);
            itemName.Value = Tov_Language.STR_Data(found.explain);
        }
    }
}

/// <summary>Tells that a move has found nothing. That happens to almost half of all moves, so nobody has to press this away.</summary>
public sealed class Tov_Popup_GuildWarMoveEnd : Tov_Popup
{
    /// <summary>The seconds after which the popup closes by itself.</summary>
    private const float ShownFor = 3;

    public override void SetPopup() => After(ShownFor, () =>
    {
        Close();

        // The ship's buttons lie where OK was, so a press that comes a moment too late mustn't reach them.
        Stage.Input.TakeBySurprise();
    });
}
