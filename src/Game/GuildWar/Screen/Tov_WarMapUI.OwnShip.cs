using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The panels of the player's own ship while it rests after a move or is repaired.
public sealed partial class Tov_WarMapUI
{
    private const string WaitColour = Ink.OnDark;

    /// <summary>The distance from the upper edge of a full-sized label down to a shortcut's button, in units of this screen.</summary>
    private const float ShortcutDepth = 86;

    /// <summary>The distance from a label up to the upper edge of a shortcut's button that stands above it, in units of this screen.</summary>
    private const float ShortcutHeight = 58;

    /// <summary>The parent of the two shortcuts' buttons. It follows the player's ship.</summary>
    public Node reduceBtnPanel, btnReduceMove, btnReduceRepair;

    /// <summary>The panel about the repair of the player's ship, and the sign in it that the player will be reminded of the end.</summary>
    public Node playerDeadInfo, playerDeadPush;

    public Countdown respawnTime;

    /// <summary>The end of the repair to which the countdown runs.</summary>
    private DateTime repairShown;

    /// <summary>Whether the player's ship rests after a move or is being repaired.</summary>
    private static bool IsBusy => Me.state is MemberState.move or MemberState.dead;

    /// <summary>Ends a repair or a rest whose time is up. The next news will say so too, but the player needn't wait for it.</summary>
    private void EndWait()
    {
        if (IsBusy && Me.actionEndTime <= Stage.Clock.Now)
        {
            Me.state = MemberState.stand;
            map.ShipState();
        }
    }

    /// <summary>Shows the panel about a repair.</summary>
    public void SetMyInfo()
    {
        playerDeadInfo.SetActive(Me.state == MemberState.dead);
        playerDeadPush.SetActive(Me.push_notice == 1);
        if (playerDeadInfo.IsActive && repairShown != Me.actionEndTime)
        {
            repairShown = Me.actionEndTime;
            respawnTime.Run(repairShown, static left => Tov_Language.STR_C("value_Guild_war_repair_remain", WaitColour, left));
        }
    }

    /// <summary>Puts the button that shortens a rest or a repair at the player's ship, and hides it when there is nothing to shorten.</summary>
    public void SelectMyShip(Vector2 pos)
    {
        reduceBtnPanel.SetActive(showsMyLabel && IsBusy);
        btnReduceMove.SetActive(Me.state == MemberState.move);
        btnReduceRepair.SetActive(Me.state == MemberState.dead);
        reduceBtnPanel.Position = pos;
    }

    // The rest is reserved: nothing uses it. The ship's label says how long the ship rests after a move, so no panel needs to.

    /// <summary>The seconds for which the panel about a move shows.</summary>
    private const float MovePanelTime = 9;

    /// <summary>The panel about a move, and the time for which the ship still rests.</summary>
    public Node playerMoveInfo;

    public Countdown moveTime;

    /// <summary>Tells for a while how long the ship still rests.</summary>
    public void MoveStart()
    {
        playerMoveInfo.SetActive(true);
        moveTime.Run(Me.actionEndTime, static left => Tov_Language.STR_C("value_Guild_war_move_remain", WaitColour, left));
        StartRoutine(EndMovePanel());
    }

    /// <summary>Hides the panel about a move after a while.</summary>
    public IEnumerator<Wait> EndMovePanel()
    {
        yield return Wait.Seconds(MovePanelTime);
        playerMoveInfo.SetActive(false);
    }
}
