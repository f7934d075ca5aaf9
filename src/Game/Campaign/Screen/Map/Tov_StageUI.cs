using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A stage on the map: locked, open, or cleared with its stars. Each of the three may show the face of a boss.</summary>
public sealed class Tov_StageUI : Component
{
    public Node onObject, offObject, clearObject;

    public Node[] clearStar = [];

    /// <summary>Its place in the chapter, from 0.</summary>
    [State]
    public int stage;

    [State]
    public bool isLock;

    [State]
    public Tov_ChapterUI? chapterUI;

    public void Init(Tov_ChapterUI page) => chapterUI = page;

    public void SetBoss(int id)
    {
        Sprite? face = HeroPortrait.Face(id);
        foreach (Node state in (Node[])[onObject, offObject, clearObject])
        {
            if (state.Find("Boss") is { } boss)
            {
                boss.SetActive(true);
                boss.GetBelow<Picture>()!.Sprite = face;

                // The face covers the number, and has one of its own.
                state.GetBelow<Text>(inactiveToo: true)?.Node.SetActive(false);
            }
        }
    }

    public void SetLock()
    {
        Show(offObject);
        isLock = true;
    }

    /// <param name="clear">Stars, or 0 for a stage that was never cleared.</param>
    public void SetEnable(int clear)
    {
        Show(clear > 0 ? clearObject : onObject);
        foreach ((int i, Node star) in clearStar.Index())
        {
            star.SetActive(i < clear);
        }

        isLock = false;
    }

    public void OnBtnTouch()
    {
        if (!isLock)
        {
            chapterUI?.SelectStage(stage);
        }
    }

    private void Show(Node state)
    {
        onObject.SetActive(state == onObject);
        offObject.SetActive(state == offObject);
        clearObject.SetActive(state == clearObject);
    }
}
