using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Presents what a draw or a box has brought: the curtain closes, spotlights move over it, and it opens on the results. Its owner makes it once and
/// shows it for every draw. It changes nothing in the player's state.
/// </summary>
/// <remarks>
/// One of the methods called "Show" notes the results (<see cref="Fill"/>) and closes the curtain (<see cref="Begin"/>). It opens on the results (<see
/// cref="EffectEnd"/>), and when the player has turned the ordinary ones (<see cref="OpenResult"/>), the special heroes enter one by one.
/// </remarks>
public sealed class Tov_GotchaEffect : Component
{
    /// <summary>The kinds of goods that can be drawn, which are the values of <see cref="itemType"/>.</summary>
    public const int Heroes = 0, Equipment = 1, Items = 2;

    /// <summary>
    /// The panels on which results can show, as <see cref="gotchaType"/> numbers them: plain icons with their amounts, one item, and cards of heroes and of
    /// pieces of equipment. There is one panel for a single result and one for several.
    /// </summary>
    private const int ManyIcons = 0, OneIcon = 1, OneItem = 2, ManyHeroes = 3, OneHero = 4, ManyPieces = 5, OnePiece = 6;

    /// <summary>The animation's parameter that opens the curtain on a panel: <see cref="gotchaType"/> + 1, or 0 while it is closed.</summary>
    private const string PanelParameter = "gotchaIndex";

    public Animator animator;

    /// <summary>The result panel of each <see cref="gotchaType"/>.</summary>
    public Tov_GotchaResult[] gotchaResult = [];

    public Tov_GotchaSpecial gotchSpecial;

    /// <summary>The light on the closed curtain, whose colour gives the best rank away.</summary>
    public Picture omen;

    /// <summary>The confetti behind the results, which falls if one of them has rank S or above.</summary>
    public Node confetti;

    /// <summary>The button for the guild's board. It belongs to a kind of draw that the shop doesn't sell.</summary>
    public Node? postBtn;

    /// <summary>The panel of the present results, and what they are.</summary>
    [State]
    public int gotchaType, itemType;

    // The results. All these lists have them in the same order.

    /// <summary>The ids, the amounts and, for heroes, the elements.</summary>
    [State]
    public int[] itemIds = [], itemCount = [], element = [];

    /// <summary>The keys of the names.</summary>
    [State]
    public string[] itemNams = [];

    /// <summary>For each result whether it is a hero who gets an entrance of their own.</summary>
    [State]
    public bool[] special = [];

    /// <summary>The price of the same draw again.</summary>
    [State]
    public int cost;

    [State]
    public Tov_Property costType = Tov_Property.Gem;

    /// <summary>Whether the button that draws again is left out.</summary>
    [State]
    public bool removeReGotcha = true;

    /// <summary>The draws since the last one with better chances, and the server's word on the next one, as in <see cref="DrawRules.DoubleLine"/>.</summary>
    [State]
    public int gatcha_cnt, gatcha_double = DrawRules.NoDoubling;

    /// <summary>Run when the player wants to draw again, when the ordinary results are open, and when the effect has closed.</summary>
    [State]
    public Action? regotchaAction, allOpenAction, closed;

    private int bestRank;

    public bool IsShown => Node.ActiveSelf;

    private Tov_GotchaResult Panel => gotchaResult[gotchaType];

    private bool MayPost => (itemType, gotchaType) == (Heroes, ManyIcons) && Tov_UserInfo.Instance.guildManager.guildInfo.guildId > 0;

    /// <summary>Makes a hidden effect that covers its parent.</summary>
    public static Tov_GotchaEffect Make(Node parent) =>
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "GachaFx", parent)!.Get<Tov_GotchaEffect>()!;

    public void ShowHeroes(IEnumerable<Tov_InvenHeroData> drawn)
    {
        Tov_InvenHeroData[] heroes = [.. drawn];
        int panel = heroes.Length == 1 ? OneHero : ManyHeroes;

        // The cards of heroes show no count.
        Fill(Heroes, panel, [.. heroes.Select(static hero => (hero.heroId, hero.heroName, Count: 0))]);
        special = [.. heroes.Select(static hero => hero.isSpecial)];
        element = [.. heroes.Select(static hero => hero.element)];
        Begin(heroes.Select(static hero => hero.worth));
    }

    public void ShowEquipment(IEnumerable<Tov_InvenEquipData> drawn)
    {
        Tov_InvenEquipData[] pieces = [.. drawn];
        int panel = pieces.Length == 1 ? OnePiece : ManyPieces;
        Fill(Equipment, panel, [.. pieces.Select(static piece => (piece.equipId, piece.name, Count: 1))]);
        Begin(pieces.Select(static piece => piece.grade));
    }

    public void ShowItem(int id, int count)
    {
        Fill(Items, OneItem, [(id, Tov_Data.Instance.GetItemParam(id)?.name ?? "", count)]);
        Begin([Tov_GotchaResultItem.StandInRank]);
    }

    /// <summary>Shows heroes or materials as plain icons with their amounts. No draw of the shop is of this kind.</summary>
    /// <param name="kind"><see cref="Heroes"/>, or <see cref="Equipment"/> for its materials.</param>
    /// <param name="results">The results, each with the key of its name.</param>
    public void ShowIcons(int kind, (int Id, string Name, int Count)[] results)
    {
        Fill(kind, results.Length == 1 ? OneIcon : ManyIcons, results);
        Begin([Tov_GotchaResultItem.StandInRank]);
    }

    private void Fill(int kind, int panel, (int Id, string Name, int Count)[] results)
    {
        // This empties the panel with the last results. It comes first, because gotchaType still names that panel.
        Hide();
        itemType = kind;
        gotchaType = panel;
        itemIds = [.. results.Select(static result => result.Id)];
        itemNams = [.. results.Select(static result => result.Name)];
        itemCount = [.. results.Select(static result => result.Count)];
        special = new bool[results.Length];
    }

    private void Begin(IEnumerable<int> ranks)
    {
        bestRank = ranks.DefaultIfEmpty().Max();
        omen.Sprite = RankLook.Rays(bestRank);
        confetti.SetActive(false);
        postBtn?.SetActive(false);
        gotchSpecial.closed = CloseSpecial;
        animator.SetNumber(PanelParameter, 0);
        Node.SetActive(true);
        Tov_SoundManager.Play(SoundId.DrawOpen);
    }

    private void Hide()
    {
        Panel.ResetResult();
        Panel.Node.SetActive(false);
        gotchSpecial.Node.SetActive(false);
        Node.SetActive(false);
    }

    /// <summary>Opens the curtain on the results: at the end of the opening clip, or earlier when the player skips it.</summary>
    public void EffectEnd()
    {
        if (animator.GetNumber(PanelParameter) != 0)
        {
            return;
        }

        animator.SetNumber(PanelParameter, gotchaType + 1);
        Tov_SoundManager.Play(SoundId.Curtain);
        Panel.actionAllOpen = OpenResult;
        Panel.once = removeReGotcha;
        Panel.type = itemType;
        confetti.SetActive(bestRank >= RankLook.S);
        Panel.Node.SetActive(true);
        Panel.SetResult(itemIds, itemNams, itemCount, special);
        Panel.SetOffer(costType, cost, gatcha_cnt, gatcha_double);
    }

    /// <summary>Brings in the special heroes one by one, after the ordinary results have opened.</summary>
    public void OpenResult()
    {
        postBtn?.SetActive(MayPost);
        ShowSpecialFrom(0);
        allOpenAction?.Invoke();
    }

    /// <summary>Brings in the next special hero, from a place in the results on. After the last one nothing happens.</summary>
    private void ShowSpecialFrom(int place)
    {
        int next = Array.IndexOf(special, true, place);
        if (next >= 0)
        {
            // The special hero's index counts from 1.
            gotchSpecial.index = next + 1;
            gotchSpecial.SetHero(itemIds[next], element[next]);
        }
    }

    /// <summary>Turns the card of the hero who has just entered, and brings in the next special one.</summary>
    public void CloseSpecial()
    {
        int place = gotchSpecial.index - 1;
        Panel.OpenSlot(place);
        ShowSpecialFrom(place + 1);
    }

    public void OnBtnGuildBoard()
    {
        if (MayPost)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.NoGuildBoard));
            postBtn?.SetActive(false);
        }
    }

    public void ReGotcha() => regotchaAction?.Invoke();

    /// <summary>Goes on with the next step of the presentation.</summary>
    public void BackButton()
    {
        if (gotchSpecial.Node.ActiveSelf)
        {
            gotchSpecial.GoOn();
        }
        else if (Panel.Node.ActiveSelf)
        {
            Panel.BackButton();
        }
        else
        {
            EffectEnd();
        }
    }

    public void Close()
    {
        if (IsShown)
        {
            Hide();
            closed?.Invoke();
        }
    }

    /// <summary>Stops the presentation at once if the player has minimised the window before it began.</summary>
    protected override void OnEnabled()
    {
        if (Stage.IsAway)
        {
            OnBackground(away: true);
        }
    }

    /// <summary>Stops the game's clock, and with it the presentation, while the window is minimised.</summary>
    protected override void OnBackground(bool away) => Stage.Clock.Scale = away ? 0 : 1;
}
