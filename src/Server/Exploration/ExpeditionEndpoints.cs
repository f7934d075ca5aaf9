/*
 * Answers the clients' requests about expeditions: listing them, choosing heroes, sending them
 * off, collecting what they bring and calling them back. The handlers hold no state; they get a
 * record through Expeditions, have it changed, and answer with its Row as it stands afterwards.
 * Heroes must be chosen for a chapter before a start can find its record. Reward and cancel both
 * end a running expedition and split the time between them: cancel works until just before its
 * end, reward from the end on.
 */
namespace Hollin.TovRPG.Server;

[Endpoint("user/scenario/explore/info")]
internal sealed class ExpeditionList : Handler<NoData, Tov_NetExploreInfo.ResultInfo>
{
    protected override Tov_NetExploreInfo.ResultInfo Answer(NoData body, Call call)
    {
        List<Expedition> expeditions = call.Get<Expeditions>().list;
        // Reading the list also changes it: places of heroes who are no longer free become 0
        // first, so that the rows don't show them.
        expeditions.ForEach(expedition => expedition.DropUnavailable(call));
        return new() { explore_list = [.. expeditions.Select(expedition => expedition.Row(call))] };
    }
}

[Endpoint("user/scenario/explore/slot")]
internal sealed class ExpeditionSquad : Handler<Tov_NetExploreSlotSet.userData, Tov_NetExploreSlotSet.ResultInfo>
{
    protected override Tov_NetExploreSlotSet.ResultInfo Answer(Tov_NetExploreSlotSet.userData body, Call call) =>
        new() { explore_info = call.Get<Expeditions>().Choose(body.chapter_no, [body.slot1, body.slot2, body.slot3], call).Row(call) };
}

[Endpoint("user/scenario/explore/go")]
internal sealed class ExpeditionStart : Handler<Tov_NetExploreStart.userData, Tov_NetExploreStart.ResultInfo>
{
    protected override Tov_NetExploreStart.ResultInfo Answer(Tov_NetExploreStart.userData body, Call call)
    {
        Expeditions expeditions = call.Get<Expeditions>();
        // This also refuses a second start while the chapter's expedition is away or its reward is
        // uncollected.
        Expedition expedition = expeditions.Require(body.explore_key, isRunning: false);
        expeditions.Send(expedition, body.type, call);
        return new() { explore_info = expedition.Row(call), now_ticket = call.Get<Tickets>().count };
    }
}

/// <summary>Sends the player a letter for each thing that the heroes have brought.</summary>
[Endpoint("user/scenario/explore/reward")]
internal sealed class ExpeditionReward : Handler<Tov_NetExploreReward.userData, Tov_NetExploreReward.ResultInfo>
{
    protected override Tov_NetExploreReward.ResultInfo Answer(Tov_NetExploreReward.userData body, Call call)
    {
        Expedition expedition = call.Get<Expeditions>().Require(body.explore_key, isRunning: true);
        if (expedition.end > call.Now)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"expedition {body.explore_key} is still away");
        }

        // Items and counts belong together by position, and item 0 brings no letter: items 5, 0, 7
        // with counts 2, 0, 1 make two letters.
        foreach ((int item, int count) in expedition.rewards.Zip(expedition.counts).Where(static pair => pair.First > 0))
        {
            call.Get<Mailbox>().Send("letter_expedition", (Tov_Property)item, count, call);
        }

        // Clears isRunning, so that a repeated request finds no running expedition and isn't paid
        // again.
        expedition.Finish(call);
        call.Count(MissionEvent.ExpeditionHome);
        return new() { explore_info = expedition.Row(call) };
    }
}

/// <summary>Calls the heroes back. The tickets are gone. Heroes who are back keep their reward until it is collected.</summary>
[Endpoint("user/scenario/explore/cancel")]
internal sealed class ExpeditionCancel : Handler<Tov_NetExploreCancel.userData, Tov_NetExploreCancel.ResultInfo>
{
    protected override Tov_NetExploreCancel.ResultInfo Answer(Tov_NetExploreCancel.userData body, Call call)
    {
        Expedition expedition = call.Get<Expeditions>().Require(body.explore_key, isRunning: true);
        if (expedition.end <= call.Now)
        {
            throw Refusal.NotPossible($"expedition {body.explore_key} is back");
        }

        expedition.Finish(call);
        return new() { explore_info = expedition.Row(call) };
    }
}
