namespace Hollin.TovRPG.Server;

/// <summary>What a player got in one go, after everything that opens by itself was opened.</summary>
internal sealed class Haul
{
    /// <summary>How many more of each, in the order in which they came.</summary>
    public OrderedDictionary<Tov_Property, int> Items { get; } = [];

    public List<HeroCopy> Heroes { get; } = [];

    public List<UserEquipData> Equipment { get; } = [];
}

/// <summary>Gives players their rewards, each in the way that its kind needs.</summary>
internal static class Rewards
{
    /// <summary>
    /// Gives the player something, and returns what it was. Pouches, flasks and the like are opened at once. Boxes of heroes and equipment go by mail, where
    /// the player opens them.
    /// </summary>
    public static Haul Give(Tov_Property item, int count, Call call)
    {
        var haul = new Haul();
        Give(item, count, haul, call);
        return haul;
    }

    /// <summary>
    /// Whether something is a box of heroes, equipment or random items. A letter with one is opened on its own, so that the player sees what comes out.
    /// </summary>
    public static bool IsBox(Tov_Property item, Call call) => BoxOf(item, call) is { kind: not BoxContent.Kind.All };

    /// <summary>Opens boxes of any kind, or refuses when there is no room for what is inside.</summary>
    public static Haul Open(Tov_Property item, int count, Call call)
    {
        BoxContent.Param? box = BoxOf(item, call);
        if (box?.kind is not (BoxContent.Kind.Hero or BoxContent.Kind.Equipment))
        {
            return Give(item, count, call);
        }

        var haul = new Haul();
        for (int i = count * box.count; i > 0; i--)
        {
            int worth = RandomRewards.Pick(box.chance, call.Random);
            if (box.kind == BoxContent.Kind.Hero)
            {
                haul.Heroes.Add(RandomRewards.GiveHero(worth, box.element, call));
                call.Count(MissionEvent.HeroDrawn);
            }
            else
            {
                haul.Equipment.Add(RandomRewards.GivePiece(worth, box.type, call));
                call.Count(MissionEvent.EquipmentGot);
            }
        }

        return haul;
    }

    private static BoxContent.Param? BoxOf(Tov_Property item, Call call) => call.Data.GetBoxContents().Find(row => row.itemId == (int)item);

    private static void Give(Tov_Property item, int count, Haul haul, Call call)
    {
        BoxContent.Param? box = BoxOf(item, call);
        switch (box?.kind)
        {
            case BoxContent.Kind.All:
                foreach ((int reward, int each) in box.reward.Zip(box.rewardCount))
                {
                    Give((Tov_Property)reward, count * each, haul, call);
                }

                return;
            case BoxContent.Kind.Any:
                for (int i = count * box.count; i > 0; i--)
                {
                    int pick = call.Random.Next(box.reward.Length);
                    Give((Tov_Property)box.reward[pick], box.rewardCount[pick], haul, call);
                }

                return;
            case BoxContent.Kind.Hero or BoxContent.Kind.Equipment:
                call.Get<Mailbox>().Send("letter_box", item, count, call);
                return;
        }

        haul.Items[item] = haul.Items.GetValueOrDefault(item) + count;
        Credit(item, count, call);
    }

    /// <summary>Puts something that needs no opening where it belongs.</summary>
    private static void Credit(Tov_Property item, int count, Call call)
    {
        switch (item)
        {
            case Tov_Property.Ticket:
                call.Get<Tickets>().Add(count, call);
                break;
            case Tov_Property.DragonGem:
                call.Get<Fuel>().Add(count, call);
                break;
            case Tov_Property.Ticket_PVP:
                call.Get<ArenaTickets>().Add(count, call);
                break;
            case Tov_Property.Ticket_Week:
                call.Get<DungeonTickets>().Add(count, call);
                break;
            case Tov_Property.Ticket_Power:
                // The raid counts the tickets that were used today, so a new one makes that number smaller.
                call.Get<RaidTickets>().used.Add(-count, call);
                break;
            case Tov_Property.GuildPoint:
                call.Get<Bag>().Add(item, count);
                GuildHall.AddPoints(count, call);
                break;
            case Tov_Property.UserEXP or Tov_Property.UserEXP_Plus:
                call.Get<PlayerProgress>().Learn(count, call);
                break;
            default:
                call.Get<Bag>().Add(item, count);
                break;
        }
    }
}
