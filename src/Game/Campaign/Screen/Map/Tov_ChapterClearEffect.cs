using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Celebrates a cleared chapter, and shows the land of the next one.</summary>
public sealed class Tov_ChapterClearEffect : Component
{
    public Text explain, landName;
    public Picture land;

    /// <summary>The chapter that opens, counted from 1. Reserved: nothing reads it.</summary>
    [State]
    public int chapterNum;

    /// <param name="chapter">The chapter that opens, counted from 1. A number above the last chapter means that the campaign is complete.</param>
    public void SetChpaterClear(int chapter)
    {
        Tov_SoundManager.Play(SoundId.JingleVictory);
        chapterNum = chapter;
        int lastChapter = Tov_UserInfo.Instance.scenarioManager.MaxChapter;
        int shown = Math.Min(chapter, lastChapter);
        landName.Value = Tov_Language.STR_Data($"land_{shown}");
        land.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("campaign", $"land-{shown}");
        explain.Value = chapter > lastChapter
            ? Tov_Language.STR("value_menu_campaign_clear")
            : Tov_Language.STR("value_menu_chapter_clear", chapter.ToString(CultureInfo.InvariantCulture));
    }

    public void CloseEffect()
    {
        Node.SetActive(false);
        QuietMoment.EndNews();
    }
}
