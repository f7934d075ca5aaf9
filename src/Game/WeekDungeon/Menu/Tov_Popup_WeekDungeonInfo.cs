namespace Hollin.TovRPG;

/// <summary>The rules of the weekday dungeons, as its template tells them.</summary>
public sealed class Tov_Popup_WeekDungeonInfo : Tov_Popup;
