using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lists the player's cards and explains the selected one.</summary>
public sealed class Tov_Popup_GuildWarCardLis : Tov_Popup
{
    public CellList eventIconList;
    public Text cardName, cardInfo;

    public override void SetPopup() => eventIconList.Show(
        Tov_UserInfo.Instance.guildWarManager.myEvent,
        static (Tov_WarEventIcon icon, Tov_GuildWarEvent card) => icon.SetIcon(card),
        OnSelect);

    public void OnSelect(Tov_GuildWarEvent card)
    {
        cardName.Value = Tov_Language.STR_Data(card.name);
        cardInfo.Value = Tov_Language.STR_Data(card.explain);
    }
}

/// <summary>Shows the whole log of the war, with the newest line first.</summary>
public sealed class Tov_Popup_GuildWarEventInfo : Tov_Popup
{
    public CellList infoList;

    public override void SetPopup() =>
        infoList.Show(Tov_UserInfo.Instance.guildWarManager.logList, static (WarLogLine line, Tov_GuildWarLog entry) => line.Show(entry));
}

/// <summary>A line of the log, with the time that has passed since.</summary>
public sealed class WarLogLine : Component
{
    public Picture icon;
    public Text words, time;

    /// <summary>The icons of the <see cref="Tov_GuildWarLog.ActionType"/>s, of which the first is 1.</summary>
    public Sprite[] icons = [];

    public void Show(Tov_GuildWarLog entry)
    {
        Tov_GuildWarLog.ActionType kind = WarTexts.IsOurs(entry) ? entry.actionType : ForUs(entry.actionType);
        icon.Sprite = icons[Math.Clamp((int)kind, 1, icons.Length) - 1];
        words.Value = WarTexts.Line(entry, Ink.Gain, Ink.Loss, own: Ink.Name) ?? "";
        time.Value = Format.Ago(Stage.Clock.Now - entry.time);
    }

    /// <summary>Turns an enemy's deed into what it means for the player's guild: the enemy's victory is the guild's defeat, and the other way round.</summary>
    private static Tov_GuildWarLog.ActionType ForUs(Tov_GuildWarLog.ActionType enemysDeed) => enemysDeed switch
    {
        Tov_GuildWarLog.ActionType.battle_win => Tov_GuildWarLog.ActionType.battle_lose,
        Tov_GuildWarLog.ActionType.battle_lose => Tov_GuildWarLog.ActionType.battle_win,
        _ => enemysDeed,
    };
}
