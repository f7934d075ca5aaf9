using System.Numerics;
using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The labels under the ships. A small one stands under each ship that can be seen, and a large one at the chosen ship.
//
// The player can also look at the sea as the enemy's guild sees it. The methods that end in "_EnemyView" label the ships then. In their names, the "player" is
// the enemy's guild, and the "enemy" is the player's own guild. The lists playerInfo and enemyInfo don't change places, because their labels have the colours
// of the two guilds.
public sealed partial class Tov_WarMapUI
{
    /// <summary>The height of a cell at which labels have their full size, in units of this screen.</summary>
    private const float CellForFullLabel = 120;

    /// <summary>The least scale of a label. Labels shrink less than the sea does, so that they can always be read.</summary>
    private const float LeastLabelScale = 0.95f;

    /// <summary>The height of a cell below which labels have no room for names, in units of this screen.</summary>
    private const float CellForName = 118;

    /// <summary>
    /// The height of a cell below which there are no labels, in units of this screen. From so far above, only the sides can be told apart.
    /// </summary>
    private const float CellForLabel = 62;

    /// <summary>The distance from a ship down to its label, in cells.</summary>
    private const float LabelDepth = 0.2f;

    /// <summary>The distance from a ship down to the sail of the ship below it, in cells. The label between them leaves that sail free.</summary>
    private const float SailDepth = 0.43f;

    /// <summary>The distance, in cells, by which a label moves up onto its ship's hull if a panel would cover it.</summary>
    private const float HullLift = 0.3f;

    /// <summary>The distance from a ship up to its large label, which stands above it if another ship lies below. In cells.</summary>
    private const float PlateHeight = 0.8f;

    /// <summary>The colours of the two sides, for the head of the large label.</summary>
    private static readonly Colour OwnColour = Colour.Parse("#2B6798"), EnemyColour = Colour.Parse("#A93A35");

    /// <summary>The labels of the player's guild, and those of the enemy's.</summary>
    public List<Tov_WarUserInfoUI> playerInfo = [], enemyInfo = [];

    /// <summary>The label of the ship that is <see cref="Chosen"/>, on paper.</summary>
    public Tov_WarUserInfoUI chosenInfo;

    /// <summary>The panels over the sea. A label that would lie under one of them is moved or hidden.</summary>
    public Node[] covers = [];

    /// <summary>Whether the player's ship has its label. While the ship glides to a new cell it has none.</summary>
    private bool showsMyLabel = true;

    /// <summary>The height of a cell on the screen, in pixels. The view is twice as many cells high as the camera's zoom says.</summary>
    private float CellPixels => Stage.Screen.Height / (2 * map.mapCamera.zoom);

    /// <summary>The height of a cell in the units of this screen.</summary>
    private float CellUnits => CellPixels / Node.Scale.X;

    /// <summary>The scale of all labels. Because of the square root they shrink less than the cells.</summary>
    private float LabelScale => MathF.Max(LeastLabelScale, MathF.Sqrt(CellUnits / CellForFullLabel));

    /// <summary>The enemy whom the player is about to attack, or the own ship while it waits for an order or is busy.</summary>
    private Tov_GuildWarUser? Chosen
    {
        get
        {
            if (btnType == WarPanel.Attack)
            {
                return map.TargetUser;
            }

            bool isMine = btnType == WarPanel.Ship || Me.state is MemberState.move or MemberState.dead;
            return isMine && showsMyLabel ? Me : null;
        }
    }

    /// <summary>Shows or hides the label of the player's ship, and brings the fuel up to date, which the ship has used.</summary>
    public void MyInfoPanel(bool enable)
    {
        showsMyLabel = enable;
        ShowFuel();
    }

    /// <summary>Labels the ships of the player's guild, and brings everything about the own ship up to date. The map calls it in every frame.</summary>
    public void SetPlayerUserInfo(IEnumerable<Tov_GuildWarUser> members)
    {
        Label(playerInfo, members.Where(HasSmallLabel));
        EndWait();
        SetMyInfo();
        ShowChosen();

        // The button that shortens a rest or a repair follows the ship, on the far side of its label.
        float buttonAboveLabel = map.HasShipBelow(Me) ? ShortcutHeight : -ShortcutDepth * LabelScale;
        SelectMyShip(ChosenPoint(Me) + new Vector2(0, buttonAboveLabel * Node.Scale.X));

        bool HasSmallLabel(Tov_GuildWarUser member) => member != Chosen && (member != Me || showsMyLabel);
    }

    public void SetEnemyUserInfo(IEnumerable<Tov_GuildWarUser> members) => Label(enemyInfo, members.Where(member => member != Chosen));

    /// <summary>Labels the ships of the enemy's guild in the enemy's view, and hides the panels of the own ship.</summary>
    public void SetPlayerUserInfo_EnemyView(IEnumerable<Tov_GuildWarUser> members)
    {
        Label(enemyInfo, members);
        playerDeadInfo.SetActive(false);
        reduceBtnPanel.SetActive(false);
        chosenInfo.Node.SetActive(false);
    }

    /// <summary>Labels the ships of the player's own guild in the enemy's view, where they are the enemies.</summary>
    public void SetEnemyUserInfo_EnemyView(IEnumerable<Tov_GuildWarUser> members) => Label(playerInfo, members);

    /// <summary>The place of a ship's label on the screen.</summary>
    private Vector2 LabelPoint(Tov_GuildWarUser member) => map.PointOf(member) - new Vector2(0, CellPixels * LabelDepth);

    /// <summary>Shows the large label of the <see cref="Chosen"/> ship.</summary>
    private void ShowChosen()
    {
        Tov_GuildWarUser? chosen = Chosen;
        chosenInfo.Node.SetActive(chosen != null);
        if (chosen != null)
        {
            chosenInfo.SetInfo(chosen, isNamed: true);
            chosenInfo.head!.Colour = chosen.enemy ? EnemyColour : OwnColour;
            chosenInfo.Place(ChosenPoint(chosen), LabelScale);
        }
    }

    /// <summary>
    /// The place of the large label: below its ship, or above it if another ship lies below. If a panel lies there, it is beside the ship, where the screen has
    /// more room.
    /// </summary>
    private Vector2 ChosenPoint(Tov_GuildWarUser chosen)
    {
        Vector2 size = chosenInfo.Size * LabelScale * Node.Scale.X;
        Vector2 ship = map.PointOf(chosen);
        Vector2 usual = map.HasShipBelow(chosen) ? ship + new Vector2(0, (CellPixels * PlateHeight) + size.Y) : LabelPoint(chosen);
        if (IsFree(usual, size, CoveredAreas()))
        {
            return usual;
        }

        float aside = (CellPixels + size.X) / 2;
        return ship + new Vector2(ship.X <= Stage.Screen.Size.X / 2 ? aside : -aside, size.Y / 2);
    }

    /// <summary>The areas of the screen that panels cover now.</summary>
    private Box[] CoveredAreas()
    {
        return [.. covers.Where(static panel => panel.IsActive).Select(OnScreen)];

        static Box OnScreen(Node panel)
        {
            Box area = panel.UsePlace().Area;
            return Box.Between(panel.ToWorld(area.Min), panel.ToWorld(area.Max));
        }
    }

    /// <summary>Whether a label of this size can be seen with the middle of its upper edge at a point.</summary>
    private static bool IsFree(Vector2 upperMiddle, Vector2 size, Box[] covered)
    {
        var area = new Box(upperMiddle - new Vector2(size.X / 2, size.Y), size);
        return !Array.Exists(covered, panel => panel.Overlaps(area));
    }

    /// <summary>Labels the ships that can be seen.</summary>
    private void Label(List<Tov_WarUserInfoUI> labels, IEnumerable<Tov_GuildWarUser> members)
    {
        Box[] covered = CoveredAreas();

        // A ship just beyond the edge of the screen keeps its label, part of which can still be seen.
        var view = Box.Around(Stage.Screen.Size / 2, Stage.Screen.Size + new Vector2(CellPixels / 2));
        IEnumerable<Tov_GuildWarUser> labelled = members.Where(member => CellUnits >= CellForLabel && view.Contains(map.PointOf(member)));
        labels.ShowEach(labelled, (label, member) => PlaceLabel(label, member, covered));
    }

    /// <summary>
    /// Puts a small label below its ship, or higher if it would cover the ship below or lie under a panel. It is hidden where no place is free, and if
    /// the ship itself is under a panel.
    /// </summary>
    private void PlaceLabel(Tov_WarUserInfoUI label, Tov_GuildWarUser member, Box[] covered)
    {
        label.SetInfo(member, isNamed: CellUnits >= CellForName);
        Vector2 size = label.Size * LabelScale * Node.Scale.X;
        Vector2 ship = map.PointOf(member);

        // The middle of the label's upper edge.
        Vector2 top = LabelPoint(member);
        if (map.HasShipBelow(member))
        {
            float sailBelow = ship.Y - (CellPixels * SailDepth);
            top.Y = Math.Max(top.Y, sailBelow + size.Y);
        }

        if (!IsFree(top, size, covered))
        {
            top.Y += CellPixels * HullLift;
        }

        label.Place(top, LabelScale);
        bool isShipCovered = Array.Exists(covered, panel => panel.Contains(ship));
        label.tag!.Node.SetActive(IsFree(top, size, covered) && !isShipCovered);
    }
}
