namespace Hollin.TovRPG.Server;

/// <summary>How the last war ended. Its rewards come by mail.</summary>
[Endpoint("user/guild_war/season/result")]
internal sealed class WarResult : Handler<NoData, Tov_NetGuildWarEndResult.ResultInfo>
{
    private const int BestPlayersGems = 50;

    private static readonly (Tov_Property Item, int Count)[] Won = [(Tov_Property.Gem, 60), (Tov_Property.GuildPoint, 200), (Tov_Property.Equip_Material_4, 5)];
    private static readonly (Tov_Property Item, int Count)[] Lost = [(Tov_Property.Gem, 20), (Tov_Property.GuildPoint, 80)];

    /// <summary>The war that is over and that the player fought in, if there is one he hasn't seen the end of.</summary>
    public static War? Unseen(Guild guild, Call call) =>
        WarClock.Now(call).Phase != Tov_GuildWarManager.WarState.war && WarOffice.Of(guild, call) is { } war
        && war.season > call.Get<Captain>().seen && war.ours.Exists(ship => ship.key == call.UserKey) ? war : null;

    protected override Tov_NetGuildWarEndResult.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        War war = Unseen(guild, call) ?? throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "no war has ended");
        (Tov_Property Item, int Count)[] rewards = war.IsWon(call) ? Won : Lost;
        Ship best = war.ours.MaxBy(ship => ship.Score(war.Hours(call), call))!;
        Captain captain = call.Get<Captain>();
        if (captain.paid < war.season)
        {
            captain.paid = war.season;
            foreach ((Tov_Property item, int count) in best.key == call.UserKey ? [.. rewards, (Tov_Property.Gem, BestPlayersGems)] : rewards)
            {
                call.Get<Mailbox>().Send("letter_war", item, count, call);
            }
        }

        return new()
        {
            match = war.Row(guild, call),
            mvp_user_key = best.key,
            mvp_nick_name = PublicProfile.Of(best.key, call)?.Name ?? "",
            mvp_reward_type = (int)Tov_Property.Gem,
            mvp_reward_cnt = BestPlayersGems,
            my_kill_cnt = war.ours.Sum(static ship => ship.kills),
            my_defeat_cnt = war.ours.Sum(static ship => ship.defeats),
            enemy_kill_cnt = war.theirs.Sum(static ship => ship.kills),
            enemy_defeat_cnt = war.theirs.Sum(static ship => ship.defeats),
            reward_type_1 = (int)rewards[0].Item,
            reward_cnt_1 = rewards[0].Count,
            reward_type_2 = (int)rewards[1].Item,
            reward_cnt_2 = rewards[1].Count,
            reward_type_3 = (int)rewards.ElementAtOrDefault(2).Item,
            reward_cnt_3 = rewards.ElementAtOrDefault(2).Count,
        };
    }
}
