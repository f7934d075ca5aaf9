using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench;

/// <summary>A player who has everything there is room for.</summary>
internal static class FullAccount
{
    public static bool Fill(Call call)
    {
        HeroBook heroes = call.Get<HeroBook>();
        heroes.room = 190;
        while (heroes.list.Count < heroes.room)
        {
            RandomRewards.Hero(heroes.list.Count % 5, 0, call);
        }

        EquipBook pieces = call.Get<EquipBook>();
        pieces.room = 240;
        while (pieces.list.Count < pieces.room)
        {
            UserEquipData piece = RandomRewards.Piece(pieces.list.Count % 5, 0, call);
            piece.is_slot = pieces.list.Count / 4 < heroes.list.Count ? heroes.list[pieces.list.Count / 4].key : 0;
        }

        Bag bag = call.Get<Bag>();
        for (int item = 101; item <= 122; item++)
        {
            bag.Add((Tov_Property)item, 1000);
        }

        call.Get<CampaignBook>().stars.AddRange(Enumerable.Repeat(3, 120));
        GuildHall.Of(call).guilds[0].Add(call.UserKey, call);
        return true;
    }

    /// <summary>A little of everything that a player changes between two visits to the lobby.</summary>
    public static bool Change(Call call)
    {
        HeroBook heroes = call.Get<HeroBook>();
        heroes.list[call.Random.Next(heroes.list.Count)].exp++;
        call.Get<Bag>().Add(Tov_Property.GoldCoin, 1);
        return true;
    }
}
