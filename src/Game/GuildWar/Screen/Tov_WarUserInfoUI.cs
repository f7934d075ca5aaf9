using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

/// <summary>
/// The label under a ship: its captain, the squad's power and what it is doing. Most ships have a small label, whose ground is a coloured
/// <see cref="tag"/>. The ship that matters now has a large one, with a <see cref="ground"/> of paper and a coloured <see cref="head"/>.
/// </summary>
public sealed class Tov_WarUserInfoUI : Component
{
    /// <summary>How much wider a small label is than its words, and the free room that it has above them and again below them.</summary>
    private const float TagMargin = 14, TagEdge = 1;

    /// <summary>The size of a large label's paper, without and with the line that says what the ship is doing.</summary>
    private static readonly Vector2 LowGround = new(126, 54), HighGround = new(148, 74);

    public Text userName, battlePoint, actionInfo;

    // Only a small label has these.

    /// <summary>The ground, which is as large as the words need.</summary>
    public Picture? tag;

    /// <summary>The colours of <see cref="tag"/>: that of the ship's side, and that of the player's own ship.</summary>
    public Colour sideColour, ownColour;

    // Only the large label has these.

    /// <summary>The paper.</summary>
    public Node? ground;

    /// <summary>The upper part of the paper. <see cref="Tov_WarMapUI"/> gives it the colour of the ship's side.</summary>
    public Picture? head;

    /// <summary>The values that the texts show, so that they are written anew only after a change.</summary>
    private (Tov_GuildWarUser User, MemberState State, int Power, int Defeats, long Second, bool IsNamed) shown;

    /// <summary>The size of the label's ground.</summary>
    public Vector2 Size
    {
        get
        {
            Node? background = ground ?? tag?.Node;
            return background?.Place?.Size ?? Vector2.Zero;
        }
    }

    /// <summary>Puts the label on a point of the screen.</summary>
    public void Place(Vector2 point, float scale) => (Node.Position, Node.LocalScale) = (point, new Vector2(scale));

    /// <summary>Brings the label up to date. The map calls it in every frame.</summary>
    /// <param name="user">The ship's captain.</param>
    /// <param name="isNamed">Whether there is room for the captain's name.</param>
    public void SetInfo(Tov_GuildWarUser user, bool isNamed)
    {
        DateTime now = Stage.Clock.Now;
        var present = (user, user.state, user.battlePoint, user.dieCount, now.Ticks / TimeSpan.TicksPerSecond, isNamed);
        if (shown == present)
        {
            return;
        }

        shown = present;
        bool isMine = user.userKey == Tov_UserInfo.Instance.userKey;
        userName.Value = isNamed ? WarTexts.NameAndLevel(user) : "";
        if (userName.Overflows)
        {
            // A long name leaves no room for the level. What stands for a hidden name always fits, so this never shows the real one.
            userName.Value = Text.Escape(user.name);
        }

        battlePoint.Value = WarTexts.Power(user);
        actionInfo.Value = WarTexts.Action(user);
        if (ground?.Place is { } paper)
        {
            paper.Size = actionInfo.Value.Length > 0 ? HighGround : LowGround;
        }

        if (tag != null)
        {
            tag.Colour = isMine ? ownColour : sideColour;
            FitTag(tag);
        }
    }

    /// <summary>Puts the lines that have words below each other, and makes the label's ground as large as they are.</summary>
    private void FitTag(Picture label)
    {
        float width = 0, depth = TagEdge;
        foreach (Text line in (Text[])[userName, battlePoint, actionInfo])
        {
            bool isEmpty = line.Value.Length == 0;
            line.Node.SetActive(!isEmpty);
            if (isEmpty)
            {
                continue;
            }

            Place place = line.Node.UsePlace();
            place.Position = new Vector2(0, -depth - (place.Size.Y / 2));
            depth += place.Size.Y;
            width = Math.Max(width, Math.Min(line.TextSize.X, place.Size.X));
        }

        label.Node.UsePlace().Size = new Vector2(width + TagMargin, depth + TagEdge);
    }
}
