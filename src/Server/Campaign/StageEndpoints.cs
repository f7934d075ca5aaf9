using System.Globalization;

namespace Hollin.TovRPG.Server;

/// <summary>Begins a battle of the campaign, and takes its tickets.</summary>
internal static class StageBattle
{
    public const string Start = "user/stage/start";

    public static Battle Begin(int stage, int squad, Call call)
    {
        CampaignBook campaign = call.Get<CampaignBook>();
        ScenarioData.Param row = campaign.RequireOpen(stage, call);
        if (squad is < SquadNumber.Campaign1 or > SquadNumber.Campaign3)
        {
            throw Refusal.NotPossible($"squad {squad} doesn't fight in the campaign");
        }

        if (!call.Get<Battle>().IsAlreadyPaid(Start, stage, call))
        {
            call.Get<Tickets>().Take(row.ticket, call);
        }

        campaign.last = stage;
        var battle = Battle.Begin(Start, stage, squad, call);
        battle.tickets = row.ticket;
        return battle;
    }
}

[Endpoint(StageBattle.Start)]
internal sealed class StageStart : Handler<Tov_NetStageStart.userData, Tov_NetStageStart.ResultInfo>
{
    protected override Tov_NetStageStart.ResultInfo Answer(Tov_NetStageStart.userData body, Call call)
    {
        Battle battle = StageBattle.Begin(body.stage_tid, body.slot, call);
        return new() { user_ticket = call.Get<Tickets>().count, time = battle.time.ToString(CultureInfo.InvariantCulture) };
    }
}

/// <summary>Plays the last stage once more, from its result screen.</summary>
[Endpoint("user/scenario/start")]
internal sealed class StageReplay : Handler<Tov_GameStart.userData, Tov_GameStart.ResultInfo>
{
    protected override Tov_GameStart.ResultInfo Answer(Tov_GameStart.userData body, Call call)
    {
        Battle last = call.Get<Battle>();
        int chapter = ((body.stage_no - 1) / Tov_Data.StagesInChapter) + 1;
        if (last.mode != StageBattle.Start || last.place != body.stage_no || body.chapter_no != chapter)
        {
            throw Refusal.NotPossible($"stage {body.stage_no} wasn't the last one");
        }

        Battle battle = StageBattle.Begin(body.stage_no, last.squad, call);
        return new() { ticket_count = call.Get<Tickets>().count, time = battle.time.ToString(CultureInfo.InvariantCulture) };
    }
}

/// <summary>Pays for a battle of the campaign. What was picked up is paid in any case, the rest only for a victory.</summary>
[Endpoint("user/stage/end")]
internal sealed class StageEnd() : BattleReport<Tov_NetStageEnd.userData, Tov_NetStageEnd.ResultInfo>(StageBattle.Start)
{
    /// <summary>The paper lanterns that the last stage of a chapter brings during the festival. Any other stage brings one.</summary>
    private const int LanternsOfChapter = 3;

    protected override bool IsAbout(Battle battle, Tov_NetStageEnd.userData body) => battle.place == body.stage_tid && battle.squad == body.slot;

    protected override Tov_NetStageEnd.ResultInfo Take(Tov_NetStageEnd.userData body, Battle battle, Call call)
    {
        if (body.clear_status is < 0 or > Tov_Data.StarsInStage)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there are no {body.clear_status} stars");
        }

        var answer = new Tov_NetStageEnd.ResultInfo();
        TakePickups(body, battle, answer, call);
        bool isWon = body.clear_status > 0;
        if (isWon)
        {
            // In this request the check value stands in a field called time.
            battle.CheckVictory(body.time, call);
            Win(body.clear_status, battle, answer, call);
        }

        // The opening of a stage's story is told until a battle there has ended, won or lost. Clients tell the end with the first victory.
        PlayerProgress progress = call.Get<PlayerProgress>();
        progress.NoteStory(battle.place);
        answer.char_lv = progress.ShownLevel;
        answer.char_exp = progress.exp;
        answer.max_ticket = Tickets.Most(call);
        answer.mission_list = MissionBook.UpToDate(call).CountsOf(body.mission, call);
        return answer;
    }

    private static void TakePickups(Tov_NetStageEnd.userData body, Battle battle, Tov_NetStageEnd.ResultInfo answer, Call call)
    {
        if (battle.IsTooSoon(call))
        {
            // Nobody can have picked up anything yet.
            return;
        }

        var field = new StageField(battle.place, call);
        answer.reward_gold = field.Gold(body.gold);
        Rewards.Give(Tov_Property.GoldCoin, answer.reward_gold, call);
        foreach ((Tov_Property item, int count) in field.Items(body.item))
        {
            Rewards.Give(item, count, call);
        }

        call.Count(MissionEvent.HeroBeaten, field.HeroesBeaten(body.mission, call));
        call.Count(MissionEvent.BossBeaten, field.BossesBeaten(body.mission, call));
    }

    private static void Win(int stars, Battle battle, Tov_NetStageEnd.ResultInfo answer, Call call)
    {
        int stage = battle.place;
        CampaignBook campaign = call.Get<CampaignBook>();
        ScenarioData.Param row = campaign.RequireOpen(stage, call);

        // If the newcomers' event ended while the player was playing, the stars of this victory come too late for it.
        call.Get<NewcomerStars>().SendRest(call);
        bool isFirstVictory = campaign.Win(stage, stars);
        if (isFirstVictory)
        {
            FirstClear.Param first = call.Table<FirstClear>().Rows()[stage - 1];
            answer.first_type = first.itemId;
            answer.first_cnt = first.count;
            Rewards.Give((Tov_Property)first.itemId, first.count, call);
        }

        call.Get<Trophies>().AwardChapters(call);
        int gold = GuildShop.WithBuff(row.gold, GuildShop.MoreGold, call);
        int experience = GuildShop.WithBuff(row.uexp, GuildShop.MoreExperience, call);
        int heroExperience = GuildShop.WithBuff(row.hexp, GuildShop.MoreExperience, call);

        // The gold that was picked up is in the answer already.
        answer.reward_gold += gold;
        answer.reward_stone = row.elixir;
        answer.reward_guild_pt = row.gp;
        answer.reward_char_exp = experience;
        answer.reward_general_exp = heroExperience;
        Rewards.Give(Tov_Property.GoldCoin, gold, call);
        Rewards.Give(Tov_Property.Upgrade_1, row.elixir, call);
        Rewards.Give(Tov_Property.GuildPoint, row.gp, call);
        Rewards.Give(Tov_Property.UserEXP, experience, call);
        foreach (HeroCopy copy in battle.heroes.Select(call.Get<HeroBook>().Of).OfType<HeroCopy>())
        {
            copy.GainExp(heroExperience, call);
        }

        bool endsChapter = stage % Tov_Data.StagesInChapter == 0;
        answer.collect_event_cnt = call.Get<Festival>().Win(endsChapter ? LanternsOfChapter : 1, call);
        call.Count(MissionEvent.StageWon);
    }
}
