using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The box in which guides and stories speak.</summary>
public sealed class Tov_StoryDialog : Component
{
    // The sides on which speakers stand: friends on the left and foes on the right, as on the field.
    public const int Left = 0;
    public const int Right = 1;

    /// <summary>The parent of text and portrait.</summary>
    public Node DialogBox;

    /// <summary>The speaker's portrait. Only the first one is used.</summary>
    public Picture[] heroImage = [];

    /// <summary>Texts for the speaker's name. Reserved: nothing fills them, since the portrait shows who speaks.</summary>
    public Text[] heroName = [];

    /// <summary>The text of the line. Only the first one is used.</summary>
    public Text[] dialog = [];

    /// <summary>Writes the line letter by letter. Without it the whole line shows at once.</summary>
    public StoryWriting? writing;

    /// <summary>The speakers' places, by side. The portrait moves to its side's place, if there is one.</summary>
    public Node[] dirction = [];

    /// <summary>Portraits that need no look-up, known by their sprites' names.</summary>
    public Sprite[] heroSptrites = [];

    /// <summary>The same portraits by those names.</summary>
    [State]
    public Dictionary<string, Sprite> thumnail = [];

    public void Init() => thumnail = heroSptrites.ToDictionary(static sprite => sprite.Name);

    /// <param name="thumName">The name of the portrait.</param>
    /// <param name="name">The speaker's name, which isn't shown.</param>
    /// <param name="message">At signs in it stand for the player's name.</param>
    /// <param name="dir">The side on which the speaker stands.</param>
    public void SetDialog(string thumName, string name, string message, int dir)
    {
        string spoken = message.Replace("@", Text.Escape(Tov_UserInfo.Instance.nickName), StringComparison.Ordinal);
        if (writing != null)
        {
            writing.Write(spoken);
        }
        else if (dialog is [var line, ..])
        {
            line.Value = spoken;
        }

        if (heroImage is [var portrait, ..])
        {
            Sprite? ownPicture = thumnail.GetValueOrDefault(thumName);
            portrait.Sprite = ownPicture ?? Tov_AssetLoader.Instance.GetSpriteFromFile("uicharacterthumnail", thumName);
            portrait.Node.SetActive(portrait.Sprite != null);
            if (dirction.ElementAtOrDefault(dir) is { } side)
            {
                Node speaker = writing?.speaker ?? portrait.Node;
                speaker.SetParent(side, keepWorld: false);
            }
        }
    }

    public void ActiveDialog() => DialogBox.SetActive(true);

    public void DiableBox() => DialogBox.SetActive(false);
}
