using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The labels under the ships, and the panel of the player's own ship while it is busy.
public sealed partial class Tov_WarMapUI
{
    private const string RepairColour = "#ffb300";

    /// <summary>Labels are drawn for cells of this height on the screen, and grow and shrink with the sea.</summary>
    private const float LabelCell = 100;

    /// <summary>For the player's guild and for the enemy's, in either view.</summary>
    public List<Tov_WarUserInfoUI> playerInfo = [], enemyInfo = [];

    /// <summary>Follows the player's ship, and holds the shortcut that it can use.</summary>
    public Node reduceBtnPanel, btnReduceMove, btnReduceRepair;

    public Node playerDeadInfo, playerDeadPush;
    public Countdown respawnTime;

    private bool showsMyLabel = true;
    private DateTime repairShown;

    /// <summary>The player's label is hidden while the ship glides.</summary>
    public void MyInfoPanel(bool enable)
    {
        showsMyLabel = enable;
        ShowFuel();
    }

    /// <summary>Places and fills the labels of all ships in view. The map calls it in every frame.</summary>
    /// <param name="pointOf">Where a member's ship is on the screen.</param>
    /// <param name="cellSize">The height of a cell on the screen.</param>
    public void SetUserInfo(GuildWarField field, Func<Tov_GuildWarUser, bool> isInSight, Func<Tov_GuildWarUser, Vector2> pointOf, float cellSize)
    {
        var view = Box.Around(Stage.Screen.Size / 2, Stage.Screen.Size + new Vector2(2 * cellSize));
        float scale = cellSize / LabelCell / Node.Scale.X;
        void Show(List<Tov_WarUserInfoUI> labels, Tov_GuildWarGuild side)
        {
            for (int i = 0; i < Math.Max(labels.Count, side.members.Length); i++)
            {
                Tov_GuildWarUser? member = side.members.ElementAtOrDefault(i);
                bool shows = member != null && isInSight(member) && view.Contains(pointOf(member)) && (showsMyLabel || member != Me);
                labels.GetOrAdd(i).Node.SetActive(shows);
                if (shows)
                {
                    labels[i].Place(pointOf(member!), scale);
                    labels[i].SetInfo(member!);
                }
            }
        }

        Show(map.viewEnemyField ? enemyInfo : playerInfo, field.ourGuild);
        Show(map.viewEnemyField ? playerInfo : enemyInfo, field.enemyGuild);
        SetMyInfo();
        SelectMyShip(pointOf(Me) + new Vector2(0, cellSize * 0.6f));
    }

    public void SetMyInfo()
    {
        // The next news confirms that the move or the repair is over; the player needn't wait for it.
        if (Me.state is MemberState.dead or MemberState.move && Me.actionEndTime <= Stage.Clock.Now)
        {
            Me.state = MemberState.stand;
            map.ShipState();
        }

        playerDeadInfo.SetActive(Me.state == MemberState.dead && !map.viewEnemyField);
        playerDeadPush.SetActive(Me.push_notice == 1);
        if (playerDeadInfo.IsActive && repairShown != Me.actionEndTime)
        {
            repairShown = Me.actionEndTime;
            respawnTime.Run(repairShown, static left => Tov_Language.STR_C("value_Guild_war_repair_remain", RepairColour, left));
        }
    }

    public void SelectMyShip(Vector2 pos)
    {
        reduceBtnPanel.SetActive(showsMyLabel && !map.viewEnemyField && Me.state is MemberState.move or MemberState.dead);
        btnReduceMove.SetActive(Me.state == MemberState.move);
        btnReduceRepair.SetActive(Me.state == MemberState.dead);
        reduceBtnPanel.Position = pos;
    }
}
