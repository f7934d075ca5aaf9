namespace Hollin.TovRPG;

/// <summary>A question whose text stands in its template.</summary>
public sealed class Tov_Popup_Warning : Tov_Popup;
