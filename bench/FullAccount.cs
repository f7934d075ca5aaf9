using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench;

/// <summary>Fills a player's account with everything for which there is room.</summary>
internal static class FullAccount
{
    private const int PiecesOfHero = 4, Stages = 120, BestStars = 3;

    /// <summary>The first and the last number of the items that a bag holds.</summary>
    private const int FirstItem = 101, LastItem = 122;

    public static bool Fill(Call call)
    {
        call.FillInventories();
        List<HeroCopy> heroes = call.Get<HeroBook>().list;
        foreach ((int i, UserEquipData piece) in call.Get<EquipBook>().list.Index())
        {
            piece.is_slot = heroes[i / PiecesOfHero].key;
        }

        Bag bag = call.Get<Bag>();
        for (int item = FirstItem; item <= LastItem; item++)
        {
            bag.Add((Tov_Property)item, 1000);
        }

        call.Get<CampaignBook>().stars.AddRange(Enumerable.Repeat(BestStars, Stages));
        GuildHall.Of(call).guilds[0].Add(call.UserKey, call);
        return true;
    }

    /// <summary>Changes a hero and the gold, as a player does between two visits to the lobby.</summary>
    public static bool Change(Call call)
    {
        HeroBook heroes = call.Get<HeroBook>();
        heroes.list[call.Random.Next(heroes.list.Count)].exp++;
        call.Get<Bag>().Add(Tov_Property.GoldCoin, 1);
        return true;
    }
}
