namespace Hollin.TovRPG.Server;

/// <summary>Where what a player gets goes to.</summary>
internal static class Rewards
{
    /// <summary>Elixir in the flasks, which are poured out as soon as they are gained.</summary>
    private static readonly Dictionary<Tov_Property, int> Flasks = new()
    {
        [Tov_Property.Upgrade_2] = 20,
        [Tov_Property.Upgrade_3] = 60,
        [Tov_Property.Upgrade_4] = 150,
        [Tov_Property.Upgrade_5] = 400,
    };

    private static readonly Tov_Property[] Stones =
        [Tov_Property.Promotion_1, Tov_Property.Promotion_2, Tov_Property.Promotion_3, Tov_Property.Promotion_4];

    public static void Give(Tov_Property item, int count, Call call)
    {
        Bag bag = call.Get<Bag>();
        if (Flasks.TryGetValue(item, out int elixir))
        {
            bag.Add(Tov_Property.Upgrade_1, count * elixir);
            return;
        }

        switch (item)
        {
            case Tov_Property.Ticket:
                call.Get<Tickets>().Add(count, call);
                break;
            case Tov_Property.UserEXP or Tov_Property.UserEXP_Plus:
                call.Get<Standing>().Learn(count, call);
                break;
            case Tov_Property.Promotion_5:
                foreach (Tov_Property stone in Stones)
                {
                    bag.Add(stone, count);
                }

                break;
            default:
                bag.Add(item, count);
                break;
        }
    }
}
