using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells that a war is near and that the player should set a squad.</summary>
public sealed class Tov_Popup_GuildWarReady : Tov_Popup;

/// <summary>Tells that the war has begun. Reserved: no screen opens it, since <see cref="Tov_Popup_GuildWarMatch"/> says so too.</summary>
public sealed class Tov_Popup_GuildWarStart : Tov_Popup;

/// <summary>Tells what attacks and the end of the war bring. The words stand in its template.</summary>
public sealed class Tov_Popup_GuildWarRules : Tov_Popup;

/// <summary>Greets the player on the map after a victory.</summary>
public sealed class Tov_Popup_GuildWarBattleWin : Tov_Popup;

/// <summary>Presents the enemy at the first visit to the map.</summary>
public sealed class Tov_Popup_GuildWarMatch : Tov_Popup
{
    public Text guildName;
    public Picture flag, mark;

    public override void SetPopup()
    {
        Tov_GuildInfo enemy = Tov_UserInfo.Instance.guildWarManager.enemyGuild.guildInfo;
        guildName.Value = $"{Text.Escape(enemy.guildName)} {Format.Level(enemy.level)}";
        GuildLook.ShowBanner(flag, mark, enemy);
    }
}
