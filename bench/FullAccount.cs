using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench;

/// <summary>Fills a player's account with everything for which there is room.</summary>
internal static class FullAccount
{
    private const int OfEachMaterial = 1000;

    /// <summary>The first and the last of the materials. Their numbers follow one another.</summary>
    private const Tov_Property FirstMaterial = Tov_Property.Upgrade_1, LastMaterial = Tov_Property.Equip_Material_4;

    /// <summary>Gives the player heroes, equipment, materials, a campaign that is won with all stars, and a guild.</summary>
    public static void Fill(Call call)
    {
        call.FillInventories();
        List<HeroCopy> heroes = call.Get<HeroBook>().list;
        foreach ((int i, UserEquipData piece) in call.Get<EquipBook>().list.Index())
        {
            // Some heroes get two helmets, for example. Only the number of pieces matters here.
            piece.is_slot = heroes[i / EquipBook.Types].key;
        }

        Bag bag = call.Get<Bag>();
        for (Tov_Property material = FirstMaterial; material <= LastMaterial; material++)
        {
            bag.Add(material, OfEachMaterial);
        }

        call.Get<CampaignBook>().stars.AddRange(Enumerable.Repeat(Tov_Data.StarsInStage, Tov_Data.Stages));
        GuildHall.UpToDate(call).guilds[0].Add(call.UserKey, call);
    }

    /// <summary>Changes a hero and the gold, as a player does between two visits to the lobby.</summary>
    public static void Change(Call call)
    {
        HeroBook heroes = call.Get<HeroBook>();
        heroes.list[call.Random.Next(heroes.list.Count)].exp++;
        call.Get<Bag>().Add(Tov_Property.GoldCoin, 1);
    }
}
