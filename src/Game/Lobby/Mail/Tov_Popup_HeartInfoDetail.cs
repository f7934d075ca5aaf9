namespace Hollin.TovRPG;

/// <summary>Explains where hearts come from and what they buy.</summary>
public sealed class Tov_Popup_HeartInfoDetail : Tov_Popup;
