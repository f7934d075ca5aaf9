using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The way of the player's own ship to another cell, and the arrow that points at the ship while the player is new to the war.
public sealed partial class Tov_WarMap
{
    /// <summary>The seconds in which a gliding ship covers three fifths of its way. It needs one to two seconds for all of it.</summary>
    private const float GlideTime = 0.5f;

    /// <summary>The distance from its goal at which a gliding ship has arrived, in cells.</summary>
    private const float Arrived = 0.1f;

    /// <summary>An arrow points at the ship when the war starts, and again after each of the player's first moves. This is the number of those moves.</summary>
    private const int GuidedMoves = 2;

    public Node guidArrow;

    /// <summary>Whether the player's ship is on its way over the screen after a move.</summary>
    private bool isGliding;

    /// <summary>Whether the arrow points at the ship, until the player has pressed it.</summary>
    private bool isGuiding;

    /// <summary>Asks the server to move the ship to the chosen cell, and then shows how it sails.</summary>
    public void MoveStart()
    {
        Dictionary<int, Action> known = WarRequests.Refusals(
            (WarRequests.NoFuel, "value_Guild_war_move_fuel_lack"),
            (WarRequests.CellTaken, "value_Guild_war_move_other"),
            (Tov_NetErrorCode.NOT_POSSIBLE, "value_Guild_war_move_invalid"));
        known[Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer;
        this.Ask(
            new Tov_NetGuildWarMove2 { data = new() { target_x = (int)targetCell!.axis.X, target_y = (int)targetCell.axis.Y } },
            apply: War.TakeMove,
            show: answer => StartRoutine(MoveMyShip(cellManager.Cell(answer.move_x, answer.move_y))),
            quiet: true,
            known: known,
            failed: code =>
            {
                // That the game can't save has been told already. Any other reason means that the ship can't go there.
                if (code != Tov_NetErrorCode.NOT_STORED && !known.ContainsKey(code))
                {
                    Popups.Refuse(Tov_Language.STR("value_Guild_war_move_invalid"));
                }

                RefreshSoon();
            });
    }

    /// <summary>Lets the player's ship glide to its new cell, and then shows what it has found there.</summary>
    private IEnumerator<Wait> MoveMyShip(Tov_MapCell goal)
    {
        isGliding = true;
        shipCell = goal;

        // The ship has no label while it glides.
        mapUI.MyInfoPanel(enable: false);
        ResetCamera();
        Tov_SoundManager.Play(SoundId.PaperSlide);

        // The ship moves like a critically damped spring: it sets out gently, and slows down towards its goal.
        Vector2 way = ship.Node.LocalPosition - goal.Position;
        for (float time = 0; Vector2.Distance(ship.Node.LocalPosition, goal.Position) > Arrived; time += Stage.Clock.Delta)
        {
            float phase = 2 * time / GlideTime;
            ship.Node.LocalPosition = goal.Position + (way * (1 + phase) * MathF.Exp(-phase));
            yield return Wait.Frame;
        }

        isGliding = false;

        // Until the next news comes, the ship simply lies on its new cell.
        Me.startCell = goal.axis;
        Me.route = null;
        SetMap();
        mapUI.MyInfoPanel(enable: true);

        // The count includes the arrow at the start of the war.
        if (Stage.Preferences.GetInt(PreferenceKey.GuideArrows) <= GuidedMoves)
        {
            StartGuideArrow();
        }

        mapUI.MyShipMoveEnd();
        RequestWarFieldInfo();
    }

    /// <summary>Points an arrow at the player's ship, and counts that it has done so.</summary>
    public void StartGuideArrow()
    {
        Stage.Preferences.Set(PreferenceKey.GuideArrows, Stage.Preferences.GetInt(PreferenceKey.GuideArrows) + 1);
        isGuiding = true;
        UpdateGuideArrow();
    }

    /// <summary>Shows the arrow while it is needed and the ship waits for orders, and otherwise hides it.</summary>
    private void UpdateGuideArrow() => guidArrow.SetActive(isGuiding && Me.state == MemberState.stand);
}
