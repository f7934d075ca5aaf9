using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows a place in the trophy cabinet: a trophy, or a land that the player hasn't mended yet. A land is mended when its chapter has been cleared.
/// </summary>
public sealed class Tov_UserTropyItem : Component
{
    /// <summary>The kind of a trophy for a cleared chapter. Its <c>season</c> is the chapter, and its <c>rank</c> only gives the metal.</summary>
    public const int ChapterTrophy = 5;

    /// <summary>The opacity of lands that aren't mended yet.</summary>
    private const float AheadAlpha = 0.5f;

    /// <summary>The keys of the names of the contests, by the trophy's kind.</summary>
    private static readonly string[] strTrophy =
        ["value_contents_pvp", "value_contents_guild", "value_contents_power", "value_contents_tower", "value_contents_pvp2"];

    /// <summary>The names of the pictures in package "menuui" for the first, the second and the third rank.</summary>
    private static readonly string[] torphyIcon = ["UI_PVP_RankB00", "UI_PVP_RankB01", "UI_PVP_RankB02"];

    public Picture tropyImage;
    public Node shadow;
    public Text tropyName, tropyDate;

    /// <summary>The background, which shines for a golden trophy.</summary>
    public Picture ground;

    /// <summary>The picture of the land, or of the place of the contest.</summary>
    public Picture view;

    /// <summary>The stars that the player has won in the land.</summary>
    public Text stars;

    /// <summary>The cover over a land that isn't mended yet.</summary>
    public Node ahead;

    public Text aheadName;

    private static Tov_ScenarioInfo Campaign => Tov_UserInfo.Instance.scenarioManager.scenarioInfos;

    /// <summary>Loads the stars that the cabinet shows. Call it before asking for the trophies, because they show the stars as soon as they come.</summary>
    public static void AskForStars(Component screen) => screen.Ask(
        new Tov_NetStageList(),
        apply: static answer => Tov_UserInfo.Instance.scenarioManager.SetStageList(answer, chooseLastPlayed: false),
        busy: false,
        quiet: true);

    /// <summary>Fills a cabinet with whole rows of places, and writes how many trophies stand in it. Free places show the lands ahead.</summary>
    public static void ShowCabinet(CellList cabinet, Text count, UserTrophyData[] trophies, int leastPlaces, int placesInRow)
    {
        count.Value = Tov_Language.STR("value_player_trophy_count", Format.Number(trophies.Length));
        int rows = (trophies.Length + placesInRow - 1) / placesInRow;
        int places = Math.Max(leastPlaces, rows * placesInRow);
        IEnumerable<int> mended = trophies.Where(static won => won.trophy_type == ChapterTrophy).Select(static won => won.season);
        int[] lands = [.. Enumerable.Range(1, Campaign.maxChapter).Except(mended)];
        cabinet.Show(Enumerable.Range(0, places), (Tov_UserTropyItem place, int i) =>
        {
            place.SetTrophy(trophies.ElementAtOrDefault(i));
            if (i >= trophies.Length)
            {
                place.ShowAhead(lands.ElementAtOrDefault(i - trophies.Length));
            }
        });
    }

    /// <param name="trophyData">The trophy, or null for a free place.</param>
    public void SetTrophy(UserTrophyData? trophyData)
    {
        tropyImage.Node.SetActive(trophyData != null);
        shadow.SetActive(trophyData != null);
        stars.Node.SetActive(trophyData is { trophy_type: ChapterTrophy });
        ground.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", trophyData is { rank: 1 } ? "cell-on" : "cell");
        tropyName.Value = tropyDate.Value = "";
        ahead.SetActive(false);
        if (trophyData == null)
        {
            return;
        }

        int metal = Math.Clamp(trophyData.rank - 1, 0, torphyIcon.Length - 1);
        tropyImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", torphyIcon[metal]);
        if (trophyData.trophy_type == ChapterTrophy)
        {
            ShowChapter(trophyData.season);
        }
        else
        {
            ShowContest(trophyData.trophy_type, trophyData.rank);
        }

        if (DateTime.TryParse(trophyData.reg_time, CultureInfo.InvariantCulture, out DateTime date))
        {
            tropyDate.Value = Format.Date(date);
        }
    }

    /// <summary>Shows the land of a cleared chapter, which counts from 1, and the stars that the player has won there.</summary>
    private void ShowChapter(int chapter)
    {
        ShowView("campaign", $"land-{chapter}", isGrey: false);
        tropyName.Value = LandName(chapter);
        stars.Value = Format.Fraction(StarsIn(chapter), Campaign.stageCountInChapter * Tov_Data.StarsInStage);
    }

    /// <summary>Shows where a contest was held, and the player's rank in it.</summary>
    private void ShowContest(int type, int rank)
    {
        ShowView("trophy", $"hall-{type}", isGrey: false);
        string contest = Tov_Language.STR(strTrophy.ElementAtOrDefault(type) ?? "");
        tropyName.Value = $"{contest} {Tov_Language.STR("value_player_pvp_rank", $"{rank}")}";
    }

    private static string LandName(int chapter) => Tov_Language.STR_Data($"land_{chapter}");

    /// <summary>The stars that the player has won in a chapter, counted from 1.</summary>
    private static int StarsIn(int chapter) => Campaign.stageInfos
        .Skip((chapter - 1) * Campaign.stageCountInChapter)
        .Take(Campaign.stageCountInChapter)
        .Sum(static stage => stage.clearStar);

    /// <summary>Shows in a free place a land that isn't mended yet.</summary>
    /// <param name="chapter">The land, or 0 if there is none left. Then the place stays empty.</param>
    private void ShowAhead(int chapter)
    {
        ahead.SetActive(chapter > 0);
        if (chapter > 0)
        {
            ShowView("campaign", $"land-{chapter}", isGrey: true);
            aheadName.Value = LandName(chapter);
        }
        else
        {
            view.Node.SetActive(false);
        }
    }

    private void ShowView(string package, string name, bool isGrey)
    {
        view.Node.SetActive(true);
        view.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile(package, name);
        view.IsGrey = isGrey;
        view.Colour = Colour.White.WithAlpha(isGrey ? AheadAlpha : 1);
    }
}
