using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The dungeons' squad at a glance.</summary>
public sealed class Tov_WD_FormationPanel : Component
{
    /// <summary>The sign that the squad is empty.</summary>
    public Node slotAlarm;

    public Tov_HeroIcon_F[] heroIcon = [];
    public SquadStrength strength;

    public void SetPanel()
    {
        HeroIcons.Show(heroIcon, PlayerSquad.WeekDungeon.Heroes, markNew: true);
        slotAlarm.SetActive(Tov_UserInfo.Instance.IsEmptyWDHero());
        strength.Show(PlayerSquad.WeekDungeon);
    }
}
