using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>How screens show a tier of the arena that is being played. Tiers count from 1.</summary>
public static class ArenaTier
{
    public static PvpTierInfo.Param Row(int tier)
    {
        PvpTierInfo.Param[] rows = Tov_Data.Instance.GetPvpTierInfo(Tov_UserInfo.Instance.PvpManager.selectMode);
        return rows[Math.Clamp(tier, 1, rows.Length) - 1];
    }

    public static string Name(int tier) => Tov_Language.STR_Data(Row(tier).name);

    /// <summary>The tier by its gate, such as "Tier 3 from the top". The best tier has gate 1.</summary>
    public static string Gate(int tier) => Tov_Language.STR("gate", Format.Number(Row(tier).gate));

    public static Sprite? Sprite(int tier) => Tov_AssetLoader.Instance.GetSpriteFromFile("interface", MarkName(tier));

    /// <summary>Puts the tier's mark into a place, instead of the one that was there.</summary>
    public static void ShowMark(Node place, int tier)
    {
        ClearMark(place);
        Tov_AssetLoader.Instance.InstantiateFromFile("interface", MarkName(tier), place);
    }

    public static void ClearMark(Node place) => Array.ForEach([.. place.Children], static mark => mark.Destroy());

    /// <summary>Shows as many stars of a row as the count says, and hides the others.</summary>
    public static void ShowStars(Picture[] stars, int count)
    {
        foreach ((int i, Picture star) in stars.Index())
        {
            star.Node.SetActive(i < count);
        }
    }

    /// <summary>The name of the tier's picture and of its template. They count from 0.</summary>
    private static string MarkName(int tier) => $"Tier_{Row(tier).id - 1:00}";
}
