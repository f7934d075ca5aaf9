using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The labels under the ships, and the panel of the player's own ship while it is busy.
public sealed partial class Tov_WarMapUI
{
    private const string WaitColour = Ink.OnDark;

    /// <summary>Labels have their full size on cells of this height. They shrink less than the sea, so that they can still be read.</summary>
    private const float LabelCell = 120;

    /// <summary>How far above its ship a shortcut stands, and how far below it a label hangs, in cells.</summary>
    private const float ShortcutHeight = 0.6f, LabelDepth = 0.2f;

    private const float MovePanelTime = 9;

    /// <summary>For the player's guild and for the enemy's, in either view.</summary>
    public List<Tov_WarUserInfoUI> playerInfo = [], enemyInfo = [];

    /// <summary>Follows the player's ship, and holds the shortcut that it can use.</summary>
    public Node reduceBtnPanel, btnReduceMove, btnReduceRepair;

    public Node playerDeadInfo, playerDeadPush, playerMoveInfo;
    public Countdown respawnTime, moveTime;

    private bool showsMyLabel = true;
    private DateTime repairShown;

    /// <summary>The height of a cell on the screen.</summary>
    private float CellSize => Stage.Screen.Height / (2 * map.mapCamera.zoom);

    /// <summary>The player's label is hidden while the ship glides.</summary>
    public void MyInfoPanel(bool enable)
    {
        showsMyLabel = enable;
        ShowFuel();
    }

    /// <summary>Labels the ships of the player's guild. The map calls it in every frame.</summary>
    public void SetPlayerUserInfo(IEnumerable<Tov_GuildWarUser> members)
    {
        Label(playerInfo, members.Where(member => showsMyLabel || member != Me));
        SetMyInfo();
        SelectMyShip(map.PointOf(Me) + new Vector2(0, CellSize * ShortcutHeight));
    }

    public void SetEnemyUserInfo(IEnumerable<Tov_GuildWarUser> members) => Label(enemyInfo, members);

    /// <summary>In the enemy's view the players are the enemy's guild, which keeps its colour. The panels of the own ship make way.</summary>
    public void SetPlayerUserInfo_EnemyView(IEnumerable<Tov_GuildWarUser> members)
    {
        Label(enemyInfo, members);
        playerDeadInfo.SetActive(false);
        reduceBtnPanel.SetActive(false);
    }

    public void SetEnemyUserInfo_EnemyView(IEnumerable<Tov_GuildWarUser> members) => Label(playerInfo, members);

    public void SetMyInfo()
    {
        // The next news confirms that the move or the repair is over; the player needn't wait for it.
        if (Me.state is MemberState.dead or MemberState.move && Me.actionEndTime <= Stage.Clock.Now)
        {
            Me.state = MemberState.stand;
            map.ShipState();
        }

        playerDeadInfo.SetActive(Me.state == MemberState.dead);
        playerDeadPush.SetActive(Me.push_notice == 1);
        if (playerDeadInfo.IsActive && repairShown != Me.actionEndTime)
        {
            repairShown = Me.actionEndTime;
            respawnTime.Run(repairShown, static left => Tov_Language.STR_C("value_Guild_war_repair_remain", WaitColour, left));
        }
    }

    public void SelectMyShip(Vector2 pos)
    {
        reduceBtnPanel.SetActive(showsMyLabel && Me.state is MemberState.move or MemberState.dead);
        btnReduceMove.SetActive(Me.state == MemberState.move);
        btnReduceRepair.SetActive(Me.state == MemberState.dead);
        reduceBtnPanel.Position = pos;
    }

    /// <summary>Tells for a while when the ship will arrive. No screen calls it at present, since the ship's label says so too.</summary>
    public void MoveStart()
    {
        playerMoveInfo.SetActive(true);
        moveTime.Run(Me.actionEndTime, static left => Tov_Language.STR_C("value_Guild_war_move_remain", WaitColour, left));
        StartRoutine(EndMovePanel());
    }

    public IEnumerator<Wait> EndMovePanel()
    {
        yield return Wait.Seconds(MovePanelTime);
        playerMoveInfo.SetActive(false);
    }

    /// <summary>Only ships on or near the screen get a label.</summary>
    private void Label(List<Tov_WarUserInfoUI> labels, IEnumerable<Tov_GuildWarUser> members)
    {
        var view = Box.Around(Stage.Screen.Size / 2, Stage.Screen.Size + new Vector2(2 * CellSize));
        labels.ShowEach(members.Where(member => view.Contains(map.PointOf(member))), (label, member) =>
        {
            label.Place(map.PointOf(member) - new Vector2(0, CellSize * LabelDepth), MathF.Sqrt(CellSize / Node.Scale.X / LabelCell));
            label.SetInfo(member);
        });
    }
}
