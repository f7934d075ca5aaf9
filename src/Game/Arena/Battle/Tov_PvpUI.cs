namespace Hollin.TovRPG;

/// <summary>The screen around a duel in the arena.</summary>
public sealed class Tov_PvpUI : DuelUI
{
    protected override string SpeedKey => PreferenceKey.ArenaSpeed;

    protected override (string Name, string Guild) Opponent =>
        (Tov_PvpUserInfo.Instance.nickName, Tov_PvpUserInfo.Instance.guildManager.guildInfo.guildName);

    /// <summary>Tells that there is no guild board to which the fight could be posted.</summary>
    public void OnBtnBoad() => Popups.Toast(Tov_Language.STR("ToastMessage_43"));
}

// Others reach this screen through the battle's conductor.
public partial class Tov_SceneController
{
    public Tov_PvpUI? PvpUI => gameUI as Tov_PvpUI;
}
