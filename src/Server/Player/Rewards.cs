namespace Hollin.TovRPG.Server;

/// <summary>Where what a player gets goes to.</summary>
internal static class Rewards
{
    /// <summary>Pouches, flasks and the like are opened at once. Boxes of heroes and equipment wait in the bag for whoever opens them.</summary>
    public static void Give(Tov_Property item, int count, Call call)
    {
        switch (item)
        {
            case Tov_Property.Ticket:
                call.Get<Tickets>().Add(count, call);
                return;
            case Tov_Property.UserEXP or Tov_Property.UserEXP_Plus:
                call.Get<Standing>().Learn(count, call);
                return;
        }

        BoxContent.Param? box = Call.Table<BoxContent>().Rows(0).Find(row => row.itemId == (int)item);
        switch (box?.kind)
        {
            case BoxContent.Kind.All:
                foreach ((int reward, int each) in box.reward.Zip(box.rewardCount))
                {
                    Give((Tov_Property)reward, count * each, call);
                }

                break;
            case BoxContent.Kind.Any:
                for (int i = count * box.count; i > 0; i--)
                {
                    int pick = call.Random.Next(box.reward.Length);
                    Give((Tov_Property)box.reward[pick], box.rewardCount[pick], call);
                }

                break;
            default:
                call.Get<Bag>().Add(item, count);
                break;
        }
    }
}
