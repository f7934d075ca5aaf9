using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The sea of the war. It asks for news every few seconds, shows the ships and turns presses into orders. <see cref="Tov_WarMapUI"/> lies over it.
/// </summary>
public sealed partial class Tov_WarMap : Component
{
    /// <summary>The seconds between two requests for news.</summary>
    private const float RefreshTime = 5;

    public Tov_WarMapCamera mapCamera;

    public Isles isles;

    /// <summary>The parts of the sea that turn grey in the enemy's view.</summary>
    public Node[] grayScale = [];

    /// <summary>The shadow over sea and isles in the enemy's view. It lies below all ships.</summary>
    public Node dusk;

    [State]
    public Tov_MapCellManager cellManager = new();

    [State]
    public Tov_WarMapUI mapUI;

    [State]
    public Tov_GuildWarEnemyField enemyField = new();

    /// <summary>Whether the map can be used.</summary>
    [State]
    public bool bInit;

    /// <summary>Whether the war is shown as the enemy sees it.</summary>
    [State]
    public bool viewEnemyField;

    /// <summary>The game time at which the map last asked for news, or left that out because something stood in the way.</summary>
    [State]
    public float reflesh;

    /// <summary>Whether news were due while the player was in the middle of an order.</summary>
    private bool hasMissedNews;

    /// <summary>The keys of the enemies that <see cref="ShowNextEnemy"/> has shown in this round. <see cref="ResetCamera"/> begins a new one.</summary>
    private readonly HashSet<int> shownEnemies = [];

    private static Tov_GuildWarManager War => Tov_UserInfo.Instance.guildWarManager;

    private static Tov_GuildWarUser Me => War.myInfo!;

    private GuildWarField Shown => viewEnemyField ? enemyField : War;

    public void Init(Tov_WarMapUI screen)
    {
        mapUI = screen;
        cellManager.BuildMapCells();
        isles.Show(cellManager);
        mapUI.miniMap.ShowIsles(cellManager);
        mapCamera.BackColor(gray: false);
        SetMap();
        mapCamera.JumpTo(shipCell.Position);
        reflesh = Stage.Clock.Time;
        StartRoutine(KeepUpToDate());
        bInit = true;
        Tov_SoundManager.Instance.PlayTune("bg09");
    }

    /// <summary>Moves the view to the player's ship.</summary>
    public void ResetCamera()
    {
        shownEnemies.Clear();
        mapCamera.GlideTo(shipCell.Position);
    }

    /// <summary>
    /// Moves the view to the enemy nearest to the player's ship, even if isles lie between, and with each further call to the next one. After the last it begins
    /// anew. The view stays where it is if all are sunk. The button counts the sunk ones too, so the player reads first why they aren't there.
    /// </summary>
    public void ShowNextEnemy()
    {
        Tov_GuildWarUser[] enemies = [.. War.enemyGuild.members.Where(IsInSight)];
        if (Array.TrueForAll(enemies, enemy => shownEnemies.Contains(enemy.userKey)))
        {
            shownEnemies.Clear();
        }

        if (shownEnemies.Count == 0 && enemies.Length < War.enemyGuild.members.Length)
        {
            Popups.Toast(Tov_Language.STR("value_Guild_war_sunk_return"));
        }

        Tov_GuildWarUser? next = enemies
            .Where(enemy => !shownEnemies.Contains(enemy.userKey))
            .MinBy(enemy => Vector2.DistanceSquared(PositionOf(enemy), shipCell.Position));
        if (next != null)
        {
            shownEnemies.Add(next.userKey);
            mapCamera.GlideTo(PositionOf(next));
        }
    }

    /// <summary>Asks for news, unless the player is in the middle of an order, waits for another answer or is leaving the map.</summary>
    public void RequestWarFieldInfo()
    {
        reflesh = Stage.Clock.Time;
        bool hasOrder = HasSelection || isGliding;
        hasMissedNews = hasOrder;
        if (!hasOrder && !BusySign.IsShown && Tov_SceneGuildWarMap.Current is { IsClosing: false } scene)
        {
            this.Ask(
                new Tov_NetGuildWarFieldInfo(),
                show: ResultWarFieldInfo,
                known: WarRequests.Refusals(),
                failed: scene.GiveUp,
                busy: false,
                quiet: true);
        }
    }

    /// <summary>
    /// Lets the map ask for news in the next frame, because an answer has shown that the picture is out of date. If something stands in the way then, it
    /// asks <see cref="RefreshTime"/> later.
    /// </summary>
    public void RefreshSoon() => reflesh = float.NegativeInfinity;

    /// <summary>Asks for the news that an order has held up, once it is over.</summary>
    public void CatchUp()
    {
        if (hasMissedNews)
        {
            RefreshSoon();
        }
    }

    /// <summary>Changes between the player's view of the war and the enemy's, which is asked for anew each time.</summary>
    public void ChangeField(bool enemy)
    {
        viewEnemyField = enemy;
        ClearOrders();
        foreach (SpriteView picture in grayScale.SelectMany(static water => water.GetAllBelow<SpriteView>()))
        {
            picture.IsGrey = enemy;
        }

        dusk.SetActive(enemy);
        mapCamera.BackColor(enemy);

        // The enemy's view begins at the middle of the sea, since the player has no ship in it.
        mapCamera.JumpTo(enemy ? Vector2.Zero : shipCell.Position);
        SetMap();
        if (enemy)
        {
            this.Ask(new Tov_NetGuildWarEnemyFieldInfo(), show: ResultEnemyFieldInfo, known: WarRequests.Refusals());
        }
        else
        {
            RequestWarFieldInfo();
        }
    }

    protected override void OnUpdate()
    {
        if (!bInit)
        {
            return;
        }

        if (mapUI.miniMap.PointedAt is { } place)
        {
            mapCamera.GlideTo(place);
        }

        mapCamera.CheckTouch();
        if (mapCamera.WasTapped)
        {
            // The screen decides whether the tap takes back a selection or is for the map.
            mapUI.CheckBtnTouch();
        }

        PlaceLabels();
    }

    private IEnumerator<Wait> KeepUpToDate()
    {
        while (true)
        {
            yield return Wait.Until(() => !viewEnemyField && Stage.Clock.Time - reflesh >= RefreshTime);
            RequestWarFieldInfo();
        }
    }

    private void ResultWarFieldInfo(Tov_NetGuildWarFieldInfo.ResultInfo answer)
    {
        War.SetField(answer, afresh: false);
        SetMap();
        mapUI.SetGuildInfo();
    }

    private void ResultEnemyFieldInfo(Tov_NetGuildWarEnemyFieldInfo.ResultInfo answer)
    {
        enemyField.SetField(answer);
        SetMap();
        mapUI.SetGuildInfo_EnemyView();
    }
}
