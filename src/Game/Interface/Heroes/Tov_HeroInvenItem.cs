using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place in the lists of the hero menu: empty, or a hero with marks of the squads in which it stands.</summary>
public sealed class Tov_HeroInvenItem : Component
{
    /// <summary>The highest number of modes' marks that stand in one row: of large marks, and of small ones. More of them share two rows.</summary>
    private const int MarksInLargeRow = 3, MarksInSmallRow = 4;

    private static readonly Vector2 LargeMark = new(33, 36), SmallMark = new(25, 26);

    /// <summary>The sign that the hero can take an overpower step.</summary>
    public Node overPowerImage;

    /// <summary>The sign that the hero stands in some squad or is on an expedition.</summary>
    public Node? equipIcon;

    /// <summary>The marks of the modes in which the hero serves: campaign, arena, week dungeon, tower, guild raid, guild war, exploration.</summary>
    public Node[] equipMode = [];

    /// <summary>The parent of the modes' marks.</summary>
    public Node? modeView;

    /// <summary>Stands in the place of the modes' marks for a hero who has none.</summary>
    public Node? noSquad;

    /// <summary>The light that shows while the hero's squad is picked out.</summary>
    public Node? lit;

    /// <summary>The background of the icon.</summary>
    public Node backImage;

    /// <summary>The hero's icon, which the template brings along.</summary>
    public Tov_HeroIcon_F? heroIcon;

    /// <summary>The hero's key in the inventory.</summary>
    [State]
    public int invenId;

    [State]
    public Tov_InvenHeroData? heroData;

    /// <summary>Whether the place shows no hero.</summary>
    [State]
    public bool emptySlot = true;

    /// <summary>Whether the shade of heroes who are taken lies over the icon.</summary>
    public bool Used
    {
        get => heroIcon is { isUsed: true };
        set => heroIcon?.SetUsed(value);
    }

    /// <summary>Whether the hero stands in a squad of each mode, in the order of <see cref="equipMode"/>.</summary>
    public static bool[] Modes(Tov_InvenHeroData hero) =>
        [hero.isEquiped, hero.isEquiped_pvp, hero.isEquiped_week, hero.isEquiped_top, hero.isEquiped_raid, hero.isEquiped_war, hero.isExplore];

    /// <summary>Shows a hero of the inventory on an empty place. <see cref="Show"/> empties the place first.</summary>
    public void SetHero(int invenKey)
    {
        invenId = invenKey;
        heroData = Tov_UserInfo.Instance.heroInven.GetItem(invenKey);
        heroIcon?.Node.SetActive(true);
        heroIcon?.SetIcon(heroData);
        emptySlot = false;
        isLock = heroData is { isLock: true };
        heroIcon?.Lock(isLock);
        if (heroData is { } hero && Serves(hero))
        {
            equipIcon?.SetActive(true);
            foreach ((Node mark, bool isIn) in equipMode.Zip(Modes(hero)))
            {
                mark.SetActive(isIn);
            }
        }
    }

    /// <summary>Empties the place.</summary>
    public void Reset()
    {
        Used = false;
        Clear();
        heroData = null;
    }

    /// <summary>Fills a cell of a <see cref="CellList"/>, and names it so that a tour can find it, as in "unpicked/hero1001".</summary>
    /// <param name="hero">The hero, or null for an empty cell.</param>
    /// <param name="picked">Whether the shade of heroes who are taken lies over the icon.</param>
    public void Show(Tov_InvenHeroData? hero, bool picked = false)
    {
        Reset();
        string state = picked ? "picked" : "unpicked";
        Node.Name = hero == null ? "empty" : state;
        backImage.Name = $"hero{hero?.heroId}";
        if (hero != null)
        {
            SetHero(hero.invenKey);
            Used = picked;
        }
    }

    /// <summary>Leads to the mode whose mark was pressed.</summary>
    public void OnMoveMode(int mode) => Node.GetAbove<Tov_InventoryUI>()?.OnMoveMode(mode);

    /// <summary>
    /// Leads to the mode whose mark is nearest to the pointer. The marks are too small to be buttons, so their background takes the press.
    /// </summary>
    public void FollowMark()
    {
        Node? nearest = equipMode.Where(static mark => mark.ActiveSelf).MinBy(DistanceToPointer);
        if (nearest != null)
        {
            OnMoveMode(Array.IndexOf(equipMode, nearest));
        }

        float DistanceToPointer(Node mark) => Vector2.Distance(mark.ToWorld(mark.UsePlace().Area.Centre), Stage.Input.Pointer);
    }

    public void Select(bool on) => heroIcon?.SelectIcon(on);

    public void OverpowerView(bool on) => overPowerImage.SetActive(on);

    /// <summary>Shows in which modes the hero serves, or hides that.</summary>
    public void ViewEquipMode(bool on)
    {
        int marks = equipMode.Count(static mark => mark.ActiveSelf);
        modeView?.SetActive(on && marks > 0);
        bool isIdle = heroData is { } hero && !Serves(hero);
        noSquad?.SetActive(on && isIdle);
        if (on && marks > 0)
        {
            // The marks of the modes tell already that the hero serves. The sign stays for one who serves only in the limit battle, which has no mark.
            equipIcon?.SetActive(false);
        }

        if (modeView?.Get<ListLayout>() is { } layout)
        {
            LayOut(layout, marks);
        }
    }

    /// <summary>Lays out the modes' marks: a few large ones in one row, more of them in two.</summary>
    private static void LayOut(ListLayout layout, int marks)
    {
        int rows = marks <= MarksInSmallRow ? 1 : 2;
        layout.CellSize = marks <= MarksInLargeRow ? LargeMark : SmallMark;

        // In two rows, an odd mark stands in the first one.
        layout.Columns = Math.Max(1, (marks + rows - 1) / rows);

        // Half of the free height lies above the rows, so that they stand in the middle.
        float free = layout.Node.UsePlace().ActualSize.Y - (rows * layout.CellSize.Y);
        layout.Padding = new Vector4(0, 0, 0, w: free / 2);
    }

    /// <summary>Whether the hero stands in some squad or is on an expedition.</summary>
    private static bool Serves(Tov_InvenHeroData hero) => hero.IsEquiped() || hero.isExplore;

    private void Clear()
    {
        heroIcon?.Node.SetActive(false);
        overPowerImage.SetActive(false);
        equipIcon?.SetActive(false);
        Array.ForEach(equipMode, static mark => mark.SetActive(false));
        isEquip = false;
        emptySlot = true;
    }

    // The rest is reserved: only a page for developers uses any of it. Lists call Show, the marks in equipMode tell the hero's squads, and screens lock heroes
    // by Locking.

    [State]
    public bool isEquip;

    /// <summary>Whether the hero that was shown last is locked.</summary>
    [State]
    public bool isLock;

    /// <summary>The hero's id, or 0 when the hero has left the inventory.</summary>
    public int HeroID => Tov_UserInfo.Instance.heroInven.GetItem(invenId)?.heroId ?? 0;

    /// <summary>Empties the place, and gives it an action and, if the template has none, an icon.</summary>
    /// <param name="action">Runs when the place is touched, and gets the place and true.</param>
    public void Init(Action<Tov_HeroInvenItem, bool> action)
    {
        if (!heroIcon.Exists())
        {
            heroIcon = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "HeroIcon", backImage)?.Get<Tov_HeroIcon_F>();
        }

        Clear();
        modeView?.SetActive(false);
        if (Node.GetBelow<Button>(inactiveToo: true) is { } button)
        {
            button.Click.Clear();
            button.Click.Add(() => action(this, true));
        }
    }

    /// <summary>Flips the hero's lock without telling the server.</summary>
    public void SetLock() => SetLock(!isLock);

    /// <summary>Sets the hero's lock without telling the server.</summary>
    public void SetLock(bool on)
    {
        isLock = on;
        heroIcon?.Lock(on);
        heroData?.isLock = on;
    }
}
