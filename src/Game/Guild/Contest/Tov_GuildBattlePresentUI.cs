using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows what has happened in the match of the player's guild since the player last looked: the gauges of both guilds drain from the values seen then.
/// </summary>
public sealed class Tov_GuildBattlePresentUI : Component
{
    /// <summary>The part of a gauge that drains in a second.</summary>
    private const float DrainPace = 0.5f;

    public ContestSide ours, theirs;
    public Text battleFieldNum, winNotice;
    public Countdown endTime;

    /// <summary>The effect between the two guilds, which appears when the gauges have come to rest.</summary>
    public Node matchEffect;

    private Tov_GuildBattleVersus match = new();

    /// <summary>Both sides, with the preferences that keep the values which the player has last seen.</summary>
    private (ContestSide Side, Tov_BattleGuild Guild, string HealthKey, string ShieldKey)[] Sides =>
    [
        (ours, match.ourGuild, PreferenceKey.ContestOurHealth, PreferenceKey.ContestOurShield),
        (theirs, match.enemyGuild, PreferenceKey.ContestEnemyHealth, PreferenceKey.ContestEnemyShield),
    ];

    public void SetInfo(Tov_GuildBattleVersus ownMatch, DateTime end)
    {
        match = ownMatch;
        Node.SetActive(true);
        matchEffect.SetActive(false);
        battleFieldNum.Value = Tov_Language.STR("value_Guild_battle_field", Format.Number(match.battleField));
        winNotice.Value = match.LeadText;
        endTime.Run(end, static left => Tov_Language.STR("value_Guild_battle_endtime_1", left));
        foreach ((ContestSide side, Tov_BattleGuild guild, string healthKey, string shieldKey) in Sides)
        {
            side.Show(guild);

            // The names appear with the effect, when the gauges have come to rest.
            side.guildName.Node.SetActive(false);

            // Behind each gauge lies a second one. It begins at the value that the player saw last, and drains from there. At the first look at a new match that
            // is still a value of the last match. If it is lower than the present one, the gauge in front hides it.
            side.healthEff.Fill = Tov_BattleGuild.Part(Stage.Preferences.GetInt(healthKey), guild.totalHp);
            side.shieldEff.Fill = Tov_BattleGuild.Part(Stage.Preferences.GetInt(shieldKey), guild.totalShield);
        }
    }

    /// <summary>Lets the gauges drain. The opening animation calls it at its end.</summary>
    public void OpenEnd() => StartRoutine(DrainGauges());

    private IEnumerator<Wait> DrainGauges()
    {
        while (ours.HasLoss || theirs.HasLoss)
        {
            float step = DrainPace * Stage.Clock.Delta;
            ours.Drain(step);
            theirs.Drain(step);
            yield return Wait.Frame;
        }

        matchEffect.SetActive(true);
        Tov_SoundManager.Play(SoundId.Match);
        foreach ((ContestSide side, Tov_BattleGuild guild, string healthKey, string shieldKey) in Sides)
        {
            Stage.Preferences.Set(healthKey, guild.hp);
            Stage.Preferences.Set(shieldKey, guild.shield);
            side.guildName.Node.SetActive(true);
        }
    }
}
