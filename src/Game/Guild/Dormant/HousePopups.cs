using Stagecraft;

namespace Hollin.TovRPG;

// The popups of a guild village's houses. Reserved: nothing opens them, since no screen shows a village.

/// <summary>Shows a house, its owner, and when it has its next gift.</summary>
public sealed class Tov_Popup_GuildHouseInfo : Tov_Popup
{
    public Text guildText, nickName;
    public Countdown getItemTime;

    [State]
    public Tov_GuildMember member;

    [State]
    public GuildHouseData.Param houseParam;

    /// <summary>The time of the house's next gift.</summary>
    [State]
    public DateTime getTime;

    public override void SetPopup()
    {
        // The ids of the table's rows are the levels, counted from 1.
        guildText.Value = $"{Tov_Language.STR_Data(houseParam.name)} {Format.Level(houseParam.id)}";
        nickName.Value = Text.Escape(member.nickName);
        getItemTime.Run(getTime, static left => Tov_Language.STR("value_popup_Guild_ItemGetTime", left));
    }
}

/// <summary>Says that a house has been extended.</summary>
public sealed class Tov_Popup_GuildHouseUpComplete : Tov_Popup
{
    public Text houseName;

    /// <summary>Says how many hours lie between two gifts of the house.</summary>
    public Text getTime;

    public Picture house;

    /// <summary>The level of the house, counted from 0.</summary>
    [State]
    public int houseLevel;

    public override void SetPopup()
    {
        GuildHouseData.Param row = Tov_Data.Instance.GetGuildHouseData(houseLevel)!;
        houseName.Value = $"{Tov_Language.STR_Data(row.name)} {Format.LevelFrom0(houseLevel)}";
        house.Sprite = Tov_GuildMemberHouse.House(houseLevel);
        int hours = (int)TimeSpan.FromMinutes(row.itemtime).TotalHours;
        getTime.Value = Tov_Language.STR("value_popup_Guild_GetTerm", Tov_Language.STR("value_Hour", Format.Number(hours)));
    }
}

/// <summary>Says that a house is being built. The words of this popup and of the next two stand in their templates.</summary>
public sealed class Tov_Popup_GuildHouseInfoBuild : Tov_Popup;

/// <summary>Asks whether a house is to be extended.</summary>
public sealed class Tov_Popup_GuildHouseUp : Tov_Popup;

/// <summary>Asks whether the building work is to be finished at once.</summary>
public sealed class Tov_Popup_GuildHouseUpNow : Tov_Popup;
