using Stagecraft;

/// <summary>Describes one scene of the game, and knows how to load it and set it up.</summary>
public class kScene
{
    /// <summary>The scene's number here and on the stage.</summary>
    public int sceneId;

    public string sceneName = "";

    /// <summary>What the last change to this scene has handed over. The lobby opens the menu <c>deep</c> and in it the page <c>deep2</c>.</summary>
    public int deep;

    public int deep2;

    public virtual void Init(int id) => sceneId = id;

    /// <summary>Loads the scene and sets it up. Every scene has its own way.</summary>
    public virtual IEnumerator<Wait> LoadScene()
    {
        yield break;
    }

    /// <summary>Reserved: nothing calls it.</summary>
    public virtual IEnumerator<Wait> CloseScene()
    {
        yield break;
    }
}
