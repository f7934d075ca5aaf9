using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

/// <summary>The label under a ship: its captain, the squad's power and what it is doing.</summary>
public sealed class Tov_WarUserInfoUI : Component
{
    /// <summary>How far the power moves up when the name is hidden.</summary>
    private const float NameHeight = 18;

    /// <summary>The size of the label's paper, without and with the line that says what the ship is doing.</summary>
    private static readonly Vector2 LowGround = new(136, 54), HighGround = new(160, 74);

    public Text userName, battlePoint, actionInfo;

    /// <summary>The plate behind the name, and the sign that says what the ship is doing. Labels that may hide them have both.</summary>
    public Node? plate, sign;

    /// <summary>The parent of the power's text, which moves up when the name is hidden.</summary>
    public Node? power;

    /// <summary>The paper of the label that grows with what it says.</summary>
    public Node? ground;

    /// <summary>The upper part of the paper, in the colour of the ship's side.</summary>
    public Picture? head;

    /// <summary>The values that the texts show, so that they are written anew only after a change.</summary>
    private (Tov_GuildWarUser User, MemberState State, int Power, int Defeats, long Second) shown;

    /// <summary>The height of the label's paper.</summary>
    public float Height => ground?.Place?.Size.Y ?? 0;

    /// <summary>Whether the label says what the ship is doing, or how often it was sunk.</summary>
    public bool IsBusy => actionInfo.Value.Length > 0;

    /// <summary>Puts the label on a point of the screen.</summary>
    public void Place(Vector2 point, float scale) => (Node.Position, Node.LocalScale) = (point, new Vector2(scale));

    /// <summary>Shows all that the label knows, or only the power.</summary>
    public void ShowAll(bool all)
    {
        plate?.SetActive(all);
        sign?.SetActive(all && IsBusy);
        power?.LocalPosition = new Vector2(0, all ? 0 : NameHeight);
    }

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
        userName.Value = user.IsHidden ? WarTexts.Hidden : WarTexts.NameAndLevel(user);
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
    }
}
