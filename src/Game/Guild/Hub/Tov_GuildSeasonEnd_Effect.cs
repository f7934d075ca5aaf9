using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Celebrates the end of a raid season, and tells the server that the player has seen it. The gems come by mail.</summary>
public sealed class Tov_GuildSeasonEnd_Effect : Component
{
    public Text rank, point, gem;

    public void SetEffect(int guildRank, int points, int gems, int season)
    {
        rank.Value = Tov_Language.STR("value_guild_rank", Format.Number(guildRank));
        point.Value = Format.Number(points);
        gem.Value = Format.Gain(gems);
        RequestGuildSeason(season);

        // It can't be seen again, so a press that was meant for the hub mustn't close it.
        Stage.Input.TakeBySurprise();
    }

    public void Closed() => Node.Destroy();

    /// <summary>Tells the server that the player has seen the season's end.</summary>
    private void RequestGuildSeason(int season) => this.Ask(
        new Tov_NetGuildSeasonReward { data = new() { season_idx = season } },
        apply: static _ => Tov_UserInfo.Instance.guildManager.isSeasonReward = false);
}
