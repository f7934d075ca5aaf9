using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

/// <summary>The label under a ship: its captain, the squad's power and what it is doing.</summary>
public sealed class Tov_WarUserInfoUI : Component
{
    /// <summary>The height of its ground without and with the line that says what the ship is doing.</summary>
    private const float LowPlate = 92, HighPlate = 126;

    public Text userName, battlePoint, actionInfo;

    /// <summary>The model of its ground. All grounds lie in a layer below all texts, so that each layer is drawn in one go.</summary>
    public Node plate;

    private Node? ownPlate;

    /// <summary>What the texts were written from.</summary>
    private (Tov_GuildWarUser User, MemberState State, int Power, int Defeats, long Second) shown;

    public void Place(Vector2 point, float scale)
    {
        ownPlate!.Position = Node.Position = point;
        ownPlate.LocalScale = Node.LocalScale = new Vector2(scale);
    }

    public void SetInfo(Tov_GuildWarUser user)
    {
        DateTime now = Stage.Clock.Now;
        if (shown == (user, user.state, user.battlePoint, user.dieCount, now.Ticks / TimeSpan.TicksPerSecond))
        {
            return;
        }

        shown = (user, user.state, user.battlePoint, user.dieCount, now.Ticks / TimeSpan.TicksPerSecond);
        TimeSpan left = user.actionEndTime - now;
        userName.Value = user.IsHidden ? WarTexts.Hidden : WarTexts.NameAndLevel(user);
        battlePoint.Value = WarTexts.Power(user);
        actionInfo.Value = user.state switch
        {
            MemberState.stand when user.dieCount > 0 => Tov_Language.STR("value_Guild_war_enemy_revive", Format.Number(user.dieCount)),
            MemberState.move when left > TimeSpan.Zero => Tov_Language.STR("value_Guild_war_user_move", Format.TimeLeft(left, exact: true)),
            MemberState.battle => Tov_Language.STR("value_Guild_war_user_attack"),
            MemberState.dead when left > TimeSpan.Zero && user.userKey == Tov_UserInfo.Instance.userKey => Tov_Language.STR("value_Guild_war_user_dead", Format.TimeLeft(left, exact: true)),
            _ => "",
        };
        Place ground = ownPlate!.Children[0].Place!;
        ground.Size = ground.Size with { Y = actionInfo.Value.Length > 0 ? HighPlate : LowPlate };
    }

    protected override void OnEnabled() => (ownPlate ??= Stage.Copy(plate, plate.Parent)).SetActive(true);

    protected override void OnDisabled()
    {
        if (ownPlate.Exists())
        {
            ownPlate.SetActive(false);
        }
    }
}
