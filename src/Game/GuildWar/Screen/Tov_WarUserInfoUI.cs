using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

/// <summary>
/// The label under a ship: the squad's power and what it is doing. Only the ship that matters now has a large label, which names its captain too.
/// A press on any other ship tells who that is.
/// </summary>
public sealed class Tov_WarUserInfoUI : Component
{
    /// <summary>The height of a small label without and with the line that says what the ship is doing, and its width beside its words.</summary>
    private const float LowTag = 26, HighTag = 45, TagMargin = 20;

    /// <summary>The size of a large label's paper, without and with the line that says what the ship is doing.</summary>
    private static readonly Vector2 LowGround = new(136, 54), HighGround = new(160, 74);

    public Text battlePoint, actionInfo;

    /// <summary>The captain's name, on the large label.</summary>
    public Text? userName;

    /// <summary>The ground of a small label, in the colour of the ship's side, and that colour for the player's own ship.</summary>
    public Picture? tag;

    public Colour sideColour, ownColour;

    /// <summary>The paper of the large label.</summary>
    public Node? ground;

    /// <summary>The upper part of the paper, in the colour of the ship's side.</summary>
    public Picture? head;

    /// <summary>The values that the texts show, so that they are written anew only after a change.</summary>
    private (Tov_GuildWarUser User, MemberState State, int Power, int Defeats, long Second) shown;

    /// <summary>The size of the label's ground.</summary>
    public Vector2 Size => (ground ?? tag?.Node)?.Place?.Size ?? Vector2.Zero;

    /// <summary>Whether the label says what the ship is doing, or how often it was sunk.</summary>
    public bool IsBusy => actionInfo.Value.Length > 0;

    /// <summary>Puts the label on a point of the screen.</summary>
    public void Place(Vector2 point, float scale) => (Node.Position, Node.LocalScale) = (point, new Vector2(scale));

    /// <summary>Brings the label up to date. The map calls it in every frame.</summary>
    public void SetInfo(Tov_GuildWarUser user)
    {
        DateTime now = Stage.Clock.Now;
        var present = (user, user.state, user.battlePoint, user.dieCount, now.Ticks / TimeSpan.TicksPerSecond);
        if (shown == present)
        {
            return;
        }

        shown = present;
        TimeSpan left = user.actionEndTime - now;
        bool isMine = user.userKey == Tov_UserInfo.Instance.userKey;
        userName?.Value = user.IsHidden ? WarTexts.Hidden : WarTexts.NameAndLevel(user);
        battlePoint.Value = WarTexts.Power(user);
        actionInfo.Value = user.state switch
        {
            MemberState.stand when user.dieCount > 0 => Tov_Language.STR("value_Guild_war_enemy_revive", Format.Number(user.dieCount)),

            // The map shows the player's own ship on its new cell at once, so the time of the move is called a rest.
            MemberState.move when left > TimeSpan.Zero =>
                Tov_Language.STR(isMine ? "value_Guild_war_my_rest" : "value_Guild_war_user_move", Format.TimeLeft(left, exact: true)),
            MemberState.battle => Tov_Language.STR("value_Guild_war_user_attack"),
            MemberState.dead when left > TimeSpan.Zero && isMine => Tov_Language.STR("value_Guild_war_user_dead", Format.TimeLeft(left, exact: true)),
            _ => "",
        };
        if (ground?.Place is { } paper)
        {
            paper.Size = IsBusy ? HighGround : LowGround;
        }

        if (tag != null)
        {
            float width = Math.Max(battlePoint.TextSize.X, IsBusy ? actionInfo.TextSize.X : 0);
            tag.Node.UsePlace().Size = new Vector2(width + TagMargin, IsBusy ? HighTag : LowTag);
            tag.Colour = isMine ? ownColour : sideColour;
        }
    }
}
