using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Celebrates a cleared chapter and names the next one.</summary>
public sealed class Tov_ChapterClearEffect : Component
{
    public Text explain;

    /// <summary>The chapter that opens, counted from 1. Nothing reads it at present.</summary>
    [State]
    public int chapterNum;

    /// <param name="chapter">The chapter that opens, counted from 1. A number above the last chapter means that the campaign is complete.</param>
    public void SetChpaterClear(int chapter)
    {
        Tov_SoundManager.Play(SoundId.JingleVictory);
        chapterNum = chapter;
        explain.Value = chapter > Tov_UserInfo.Instance.scenarioManager.MaxChapter
            ? Tov_Language.STR("value_menu_campaign_clear")
            : Tov_Language.STR("value_menu_chapter_clear", chapter.ToString(CultureInfo.InvariantCulture));
    }

    public void CloseEffect() => Node.SetActive(false);
}
