using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A stage on the map: locked, open, or cleared with its stars. Each of the three may show the face of a boss.</summary>
public sealed class Tov_StageUI : Component
{
    /// <summary>The looks of an open stage, a locked one and a cleared one.</summary>
    public Node onObject, offObject, clearObject;

    public Node[] clearStar = [];

    /// <summary>The stage's place in its chapter, counted from 0.</summary>
    [State]
    public int stage;

    [State]
    public bool isLock;

    [State]
    public Tov_ChapterUI? chapterUI;

    public void Init(Tov_ChapterUI page) => chapterUI = page;

    /// <summary>Shows the face of a boss on all looks of the stage.</summary>
    /// <param name="id">The boss's id in the hero table.</param>
    public void SetBoss(int id)
    {
        Sprite? face = HeroPortrait.Face(id);
        foreach (Node state in (Node[])[onObject, offObject, clearObject])
        {
            if (state.Find("Boss") is { } boss)
            {
                boss.SetActive(true);
                boss.GetBelow<Picture>()!.Sprite = face;

                // The face covers the stage's number, so the template has the number on the face once more.
                state.GetBelow<Text>(inactiveToo: true)?.Node.SetActive(false);
            }
        }
    }

    public void SetLock()
    {
        Show(offObject);
        isLock = true;
    }

    /// <summary>Shows the stage as open.</summary>
    /// <param name="clear">The stars that the player has won there, or 0 for a stage that was never cleared.</param>
    public void SetEnable(int clear)
    {
        Show(clear > 0 ? clearObject : onObject);
        foreach ((int i, Node star) in clearStar.Index())
        {
            star.SetActive(i < clear);
        }

        isLock = false;
    }

    /// <summary>Opens the popup of the stage. A locked one only says which stage has to be cleared first.</summary>
    public void OnBtnTouch()
    {
        if (isLock)
        {
            chapterUI?.TellLocked(stage);
        }
        else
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
