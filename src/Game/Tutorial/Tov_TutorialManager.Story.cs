using Stagecraft;

namespace Hollin.TovRPG;

// The layer on which guides and stories talk.
public sealed partial class Tov_TutorialManager
{
    /// <summary>The overlay, or null as long as nobody has needed it. To show something on it, ask <see cref="StoryUI"/>, which makes it.</summary>
    public Tov_StoryUI? storyUI;

    // Called before and after a battle that belongs to a guide. Reserved: no guide sets them.

    [State]
    public Action? actionGameReady;

    [State]
    public Action? actionGameEnd;

    /// <summary>What the skip button does.</summary>
    [State]
    public Action? skipAction;

    /// <summary>The overlay. It is made when it is first needed, and lives as long as this service. Without its template it is null.</summary>
    public Tov_StoryUI? StoryUI
    {
        get
        {
            if (!storyUI.Exists())
            {
                storyUI = Tov_AssetLoader.Instance.InstantiateFromFile("story", "StoryUI", Node)?.Get<Tov_StoryUI>();
                storyUI?.Node.SetActive(false);
            }

            return storyUI;
        }
    }

    public void ShowUI() => StoryUI?.Node.SetActive(true);

    public void HideUI() => StoryUI?.Node.SetActive(false);

    public void OnBtnSkip() => skipAction?.Invoke();

    /// <summary>Is told when a stage's story begins. It has nothing to store then, since a story counts as seen only when its battle has been reported.</summary>
    public void SetStoryStage(int stage)
    {
    }
}
