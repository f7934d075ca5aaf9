namespace Hollin.TovRPG;

/// <summary>The screen around a duel in the arena.</summary>
public sealed class Tov_PvpUI : DuelUI
{
    protected override string SpeedKey => PreferenceKey.ArenaSpeed;

    protected override (string Name, string Guild) Opponent =>
        (Tov_PvpUserInfo.Instance.nickName, Tov_PvpUserInfo.Instance.guildManager.guildInfo.guildName);

    /// <summary>Tells that there is no guild board to which the fight could be posted. Reserved: the result hides the button that calls it.</summary>
    public void OnBtnBoad() => Popups.Toast(Tov_Language.STR(MessageKey.NoGuildBoard));
}
