namespace Hollin.TovRPG;

/// <summary>What a player needs to start a stage of the campaign.</summary>
internal static class StageEntry
{
    /// <summary>Whether there is a squad and enough tickets for the chosen stage. If not, the player is told.</summary>
    public static bool Check()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_ScenarioManager campaign = player.scenarioManager;
        if (player.IsEmptyScenarioHero())
        {
            Popups.Toast(Tov_Language.STR("value_menu_slot_empty"));
        }
        else if (player.ticket < campaign.SelectedTickets)
        {
            Tov_MainUI.Instance.ShortagePopup((int)Tov_Property.Ticket);
        }
        else
        {
            return true;
        }

        Tov_SoundManager.Play(SoundId.Refuse);
        return false;
    }
}
