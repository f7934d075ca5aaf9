using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place in the trophy cabinet.</summary>
public sealed class Tov_UserTropyItem : Component
{
    /// <summary>The kind of a trophy for a cleared chapter. Its <c>season</c> is the chapter, and its <c>rank</c> only gives the metal.</summary>
    public const int ChapterTrophy = 5;

    /// <summary>What was won, by the trophy's kind.</summary>
    private static readonly string[] strTrophy =
        ["value_contents_pvp", "value_contents_guild", "value_contents_power", "value_contents_tower", "value_contents_pvp2"];

    /// <summary>By rank, in package "menuui".</summary>
    private static readonly string[] torphyIcon = ["UI_PVP_RankB00", "UI_PVP_RankB01", "UI_PVP_RankB02"];

    public Picture tropyImage;
    public Node shadow;
    public Text tropyName, tropyDate;

    /// <summary>Fills a cabinet with whole rows of places, and writes how many trophies stand in it.</summary>
    public static void ShowCabinet(CellList cabinet, Text count, UserTrophyData[] trophies, int leastPlaces, int placesInRow)
    {
        count.Value = Tov_Language.STR("value_player_trophy_count", Format.Number(trophies.Length));
        int places = Math.Max(leastPlaces, (trophies.Length + placesInRow - 1) / placesInRow * placesInRow);
        cabinet.Show(Enumerable.Range(0, places), (Tov_UserTropyItem place, int i) => place.SetTrophy(trophies.ElementAtOrDefault(i)));
    }

    /// <param name="trophyData">Null for a free place.</param>
    public void SetTrophy(UserTrophyData? trophyData)
    {
        tropyImage.Node.SetActive(trophyData != null);
        shadow.SetActive(trophyData != null);
        tropyName.Value = tropyDate.Value = "";
        if (trophyData == null)
        {
            return;
        }

        string rank = trophyData.rank.ToString(CultureInfo.InvariantCulture);
        tropyImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", torphyIcon[Math.Clamp(trophyData.rank - 1, 0, torphyIcon.Length - 1)]);
        tropyName.Value = trophyData.trophy_type == ChapterTrophy
            ? Tov_Language.STR("value_trophy_chapter", Format.Number(trophyData.season))
            : $"{Tov_Language.STR(strTrophy.ElementAtOrDefault(trophyData.trophy_type) ?? "")} {Tov_Language.STR("value_player_pvp_rank", rank)}";
        if (DateTime.TryParse(trophyData.reg_time, CultureInfo.InvariantCulture, out DateTime date))
        {
            tropyDate.Value = date.ToString("yy.MM.dd", CultureInfo.InvariantCulture);
        }
    }
}
