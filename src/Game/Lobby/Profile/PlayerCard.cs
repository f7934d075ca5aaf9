using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the player's name, level, experience and portrait on each screen that has them.</summary>
public static class PlayerCard
{
    /// <param name="name">The text for name and level.</param>
    /// <param name="experience">The text for the experience within the level.</param>
    /// <param name="gauge">The gauge for the same experience.</param>
    /// <param name="portrait">The place of the portrait.</param>
    public static void Show(Text name, Text experience, Picture? gauge, Picture? portrait)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_Data data = Tov_Data.Instance;

        // The player's experience counts from the very first level on. Here only that within the present level shows.
        double levelBegins = data.GetUserLevelData(player.level - 1)?.totalexp ?? 0;
        long gained = (long)(player.exp - levelBegins);
        int needed = data.GetUserLevelData(player.level)?.exp ?? 0;
        name.Value = $"{Text.Escape(player.nickName)} <color={Ink.Name}>{Format.LevelFrom0(player.level)}</color>";
        experience.Value = Format.Fraction(gained, needed);
        gauge?.Fill = needed > 0 ? Math.Clamp((float)gained / needed, 0, 1) : 1;
        portrait?.Sprite = HeroPortrait.Small(player.profile);
    }

    /// <summary>Lets the player choose another portrait, and saves it.</summary>
    /// <param name="screen">The screen that asks the server.</param>
    /// <param name="changed">Runs when the server has taken the choice.</param>
    public static void ChoosePortrait(Component screen, Action changed) =>
        Popups.Open<Tov_Popup_ProfileSelect>(popup => popup.actionOk = () => RequestProfileSet(screen, popup, changed));

    private static void RequestProfileSet(Component screen, Tov_Popup_ProfileSelect popup, Action changed) => screen.Ask(
        new Tov_NetProfileSetting { data = new() { profile_num = popup.selectId } },
        apply: static answer => Tov_UserInfo.Instance.profile = answer.profile_num,
        show: _ =>
        {
            popup.Close();
            changed();
            Tov_MainUI.InstanceOrNone?.SetUserInfo();
        });
}
