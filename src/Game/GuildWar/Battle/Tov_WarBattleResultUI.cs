using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what an attack has brought the guild. Even a defeat scores for each enemy hero who fell.</summary>
public sealed class Tov_WarBattleResultUI : DuelResultUI
{
    public Picture guildFlag, guildMark;
    public Text guildName;

    /// <summary>The sign that cards have helped. It doesn't show after a defeat, where it would look as if the cards were lost.</summary>
    public Node eventCard;

    /// <summary>Tells which cards have helped: one or two by name, or the first one and the number of the others.</summary>
    public Text cardNames;

    /// <summary>The bonus for victories in a row.</summary>
    public Tov_WarEventIcon bonusCard;

    public Text bonusScore;

    private static Tov_GuildWarManager War => Tov_UserInfo.Instance.guildWarManager;

    private static Tov_GuildWarGuild Guild => War.ourGuild;

    public override void SetResult(Tov_ResultInfo result)
    {
        base.SetResult(result);
        Tov_SoundManager.Play(result.clear ? SoundId.PanelWon : SoundId.PanelLost);
        GuildLook.ShowBanner(guildFlag, guildMark, Guild.guildInfo);
        guildName.Value = $"{Text.Escape(Guild.guildInfo.guildName)} {Format.Level(Guild.guildInfo.level)}";
        addPoint.Value = Format.Gain(result.getScore);
        string[] cards = HelpfulCards(result.heros);
        eventCard.SetActive(result.clear && result.getEventCount > 0 && cards.Length > 0);
        cardNames.Value = Tov_Language.STR("value_war_cards_helped", Listed(cards));

        bonusCard.Node.SetActive(result.StreakBonus > 0);
        if (result.StreakBonus > 0)
        {
            bonusCard.SetBattleBonus(result.Streak);
            bonusScore.Value = Format.Gain(result.StreakBonus);
        }

        StartRoutine(ScoreUp());
        if (result.clear)
        {
            // The map greets the player with the victory.
            Stage.Preferences.Set(PreferenceKey.WarBattleWon, 1);

            // A victory has more to show, so the player can leave it only after a moment. A defeat can be left at once.
            StartRoutine(WaitExit());
        }
    }

    public IEnumerator<Wait> ScoreUp() => CountScore(Guild.warScore);

    /// <summary>The names of the cards that help at least one hero of the squad. A card for one element does nothing for the others.</summary>
    private static string[] HelpfulCards(int[] squad)
    {
        bool Helps(Tov_GuildWarEvent card) => squad.Select(Tov_Data.Instance.GetHeroParam)
            .Any(hero => hero != null && WarBonus.Helps(card.id, (Tov_Nation)hero.nation));
        return [.. War.myEvent.Where(Helps).Select(static card => Tov_Language.STR_Data(card.name))];
    }

    private static string Listed(string[] names) =>
        names.Length > 2 ? Tov_Language.STR("value_war_cards", names[0], $"{names.Length - 1}") : string.Join(", ", names);
}
