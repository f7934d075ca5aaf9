using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A figure of the title's game: a place in the queue, or a runner who leaves it.</summary>
public sealed class Tov_MiniGameCharacter : Component
{
    public Picture charImage;

    [State]
    public Tov_TitleMiniGame.CharInfo charInfo = new();

    /// <summary>The side on which the figure belongs.</summary>
    public int gender => charInfo.gender;

    public int charID => charInfo.charId;

    /// <summary>The picture of a chosen figure. Reserved: nothing reads it, since a chosen figure looks like the others.</summary>
    public int charSelectId => charInfo.selectId;

    /// <summary>Shows a figure in the queue. It faces left or right by chance, so that its direction doesn't give its side away.</summary>
    public void SetCharacter(Tov_TitleMiniGame.CharInfo info, Tov_TitleMiniGame game)
    {
        charInfo = info;
        Show(game.charSprite[charID], isMirrored: Stage.Random.Next(2) == 0);
    }

    /// <summary>Turns the figure towards the side on which it belongs. The pictures themselves look left.</summary>
    public void SetDirection(Tov_TitleMiniGame game) => Show(game.charSprite[charID], isMirrored: gender == Tov_TitleMiniGame.Right);

    private void Show(Sprite sprite, bool isMirrored)
    {
        charImage.Sprite = sprite;
        charImage.Node.LocalScale = new Vector2(isMirrored ? -1 : 1, 1);
    }
}
