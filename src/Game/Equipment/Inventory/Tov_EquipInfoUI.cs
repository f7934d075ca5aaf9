using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The selected piece of the equipment menu, which can be locked, upgraded and sold from here.</summary>
public sealed class Tov_EquipInfoUI : Component
{
    /// <summary>All that shows with a piece, the buttons included.</summary>
    public Node infoObject;

    public EquipDetails details;

    /// <summary>The hero who wears the piece.</summary>
    public Tov_HeroIcon_F heroIcon;

    /// <summary>Says where to put on a piece that nobody wears.</summary>
    public Node unwornHint;

    public Picture lockImage;
    public ButtonLook levelUpButton;

    /// <summary>The text that shows while no piece is selected.</summary>
    public Node emptyMessage;

    [State]
    public Tov_InvenEquipData? equipData;

    /// <summary>Runs after the piece was locked or unlocked.</summary>
    [State]
    public Action? actionLock;

    /// <summary>Runs after pieces have changed or gone.</summary>
    [State]
    public Action? actionReset;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Empties the page.</summary>
    public void Init()
    {
        equipData = null;
        infoObject.SetActive(false);
        emptyMessage.SetActive(true);
    }

    /// <summary>Fills the page with a piece.</summary>
    public void SetInfo(Tov_InvenEquipData piece)
    {
        equipData = piece;
        infoObject.SetActive(true);
        emptyMessage.SetActive(false);
        details.Show(piece, Wearer(piece));
        lockImage.Sprite = Locking.Sprite(piece.isLock);
        levelUpButton.Show(piece.level < piece.maxLevel);
        ShowWearer(piece);
    }

    /// <summary>Locks the piece, or unlocks it.</summary>
    public void SelectLock()
    {
        if (equipData is { } piece)
        {
            RequestLock(piece);
        }
    }

    public void OnLevelUP()
    {
        if (equipData is not { } piece)
        {
            return;
        }

        if (piece.level >= piece.maxLevel)
        {
            Popups.Message(Tov_Language.STR(MessageKey.HighestUpgrade));
            return;
        }

        Popups.Open<Tov_Popup_EquipmentLevelUp>(popup =>
        {
            popup.equipData = piece;
            popup.actionOk = LevelUP;
        });
    }

    /// <summary>Runs after each try to upgrade the piece.</summary>
    public void LevelUP() => actionReset?.Invoke();

    /// <summary>Names the hero who wears the piece.</summary>
    public void TellWearer() => Popups.Toast(HeroPortrait.Name(Wearer(equipData!)!.heroId));

    /// <summary>Asks whether to sell the piece, unless somebody wears it or it is locked.</summary>
    public void OnSell()
    {
        if (equipData is not { } piece)
        {
            return;
        }

        if (piece.isEquiped || piece.isLock)
        {
            Popups.Message(Tov_Language.STR(piece.isEquiped ? MessageKey.SomebodyWearsIt : "value_popup_treasure_lock"));
            return;
        }

        Popups.Open<Tov_Popup_EquipSell>(popup =>
        {
            popup.equipData = piece;
            popup.cost = Price(piece);
            popup.actionOk = SellProcess;
        });
    }

    /// <summary>Sells the piece, after the player has agreed.</summary>
    public void SellProcess() => RequestTreasureSell(equipData!);

    private static int Price(Tov_InvenEquipData piece) => Tov_Data.Instance.GetTreasureUp(piece.grade)!.sellCost;

    private static Tov_InvenHeroData? Wearer(Tov_InvenEquipData piece) => piece.isEquiped ? Player.heroInven.GetItem(piece.equipHero) : null;

    private void ShowWearer(Tov_InvenEquipData piece)
    {
        Tov_InvenHeroData? hero = Wearer(piece);
        heroIcon.Node.SetActive(hero != null);
        unwornHint.SetActive(!piece.isEquiped);
        if (hero != null)
        {
            heroIcon.SetIcon(hero);
        }
        else if (piece.isEquiped)
        {
            // The piece says that it is worn, but the player doesn't have the hero.
            Log.Error($"hdata is null {piece.equipHero}");
        }
    }

    private void RequestLock(Tov_InvenEquipData piece) =>
        this.FlipLock(piece, isLock => new Tov_NetEquipLock { data = new() { idx = piece.invenKey, is_lock = isLock } }, ResultLock);

    /// <summary>Shows the piece's lock. It runs right after the press, and again if the server refuses the change.</summary>
    private void ResultLock()
    {
        actionLock?.Invoke();
        if (equipData != null)
        {
            SetInfo(equipData);
        }
    }

    private void RequestTreasureSell(Tov_InvenEquipData piece) => this.Ask(
        new Tov_NetEquipSell { data = new() { equip_idx_list = [piece.invenKey] } },
        apply: answer =>
        {
            Player.equipInven.RemoveItem(piece.invenKey);
            Player.SetAmount(Tov_Property.GoldCoin, answer.now_money);
        },
        show: _ => ResultTreasureSell(Price(piece)));

    private void ResultTreasureSell(int price)
    {
        Flourish.ToPurse(details.equipIcon.Node, Tov_Property.GoldCoin, price, SoundId.Sell);
        actionReset?.Invoke();
        Popups.Toast(Tov_Language.STR(MessageKey.Sold));
    }
}
