using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The results of a draw, on the stage. They stand there as cards, which turn over one after the other.</summary>
public sealed class Tov_GotchaResult : Component
{
    /// <summary>The seconds until the first card turns, until the last one has turned, and until the buttons come.</summary>
    private const float FirstCard = 0.45f, LastCard = 1.25f, ButtonsCome = 1.5f;

    private const int MostInOneRow = 5;

    /// <summary>The size of a slot of scale 1, in units of the screen.</summary>
    private const float SlotWidth = 168, RowHeight = 226;

    /// <summary>The height at which the front one of several rows stands, and a single row.</summary>
    private const float FrontRow = -176, OnlyRow = -144;

    /// <summary>The scale of a single result, and that of a few in one row.</summary>
    private const float SingleScale = 2.1f, RowScale = 1.2f;

    private const string PromiseColour = Ink.OnDark;

    /// <summary>The parent of the slots. Its first child is their model.</summary>
    public Node places;

    /// <summary>The button over the stage that turns all cards at once.</summary>
    public Button openButton;

    public Button closeButton;
    public PriceButton rePurchase;
    public Text infoText;

    /// <summary>What was drawn: <see cref="Tov_GotchaEffect.Heroes"/>, equipment or items.</summary>
    [State]
    public int type;

    /// <summary>Whether the button that draws again is left out.</summary>
    [State]
    public bool once;

    [State]
    public Action? actionAllOpen;

    private readonly List<Tov_GotchaResultParent> slots = [];
    private Tov_GotchaResultParent[] ordinary = [];

    /// <param name="ids">The heroes, pieces or items.</param>
    /// <param name="names">The keys of their names.</param>
    /// <param name="counts">The count of each.</param>
    /// <param name="special">The cards that stay face down until <see cref="OpenSlot"/>, since their heroes get an entrance of their own.</param>
    public void SetResult(int[] ids, string[] names, int[] counts, bool[] special)
    {
        ResetResult();
        for (int i = 0; i < ids.Length; i++)
        {
            Node copy = Stage.Copy(places.Children[0], places, before: static copy => copy.SetActive(true));
            Tov_GotchaResultParent slot = copy.Get<Tov_GotchaResultParent>()!;
            slot.type = type;
            slot.count = counts[i];
            slot.SetResult(ids[i], names[i]);
            (slot as Tov_GotchaResultHero)?.newMark.SetActive(IsFirst(ids[i]));
            slots.Add(slot);
        }

        Arrange();
        ordinary = [.. slots.Where((_, i) => !special[i])];
        ShowButtons(areOpen: false);
        StartRoutine(TurnCards());

        // What was drawn belongs to the player by now.
        bool IsFirst(int hero) => Tov_UserInfo.Instance.heroInven.GetItems().Count(copy => copy.heroId == hero) <= ids.Count(id => id == hero);
    }

    /// <summary>Shows the price of drawing again, and how far away the draw with the better chances is.</summary>
    public void SetOffer(Tov_Property costType, int cost, int gatcha_cnt, int gatcha_double)
    {
        rePurchase.Show(costType, cost);

        // The shop has its own words for a player who can't afford the draw.
        rePurchase.WhenShort = rePurchase.Get<Button>()!.Click.Raise;
        infoText.Value = DrawRules.DoubleLine(gatcha_cnt, gatcha_double, PromiseColour);
    }

    public void OpenSlot(int index) => slots.ElementAtOrDefault(index)?.Open();

    /// <summary>Turns all ordinary cards that still lie face down, and shows the buttons.</summary>
    public void OpenAll()
    {
        StopRoutines();
        Array.ForEach(ordinary, static slot => slot.Open(silently: true));
        ShowButtons(areOpen: true);
        actionAllOpen?.Invoke();
    }

    public void BackButton() => (openButton.Node.ActiveSelf ? openButton : closeButton).Press();

    public void ResetResult()
    {
        StopRoutines();
        slots.ForEach(static slot => slot.Node.Destroy());
        slots.Clear();
    }

    private IEnumerator<Wait> TurnCards()
    {
        yield return Wait.Seconds(FirstCard);
        foreach (Tov_GotchaResultParent slot in ordinary)
        {
            slot.Open();
            yield return Wait.Seconds((LastCard - FirstCard) / ordinary.Length);
        }

        yield return Wait.Seconds(ButtonsCome - LastCard);
        OpenAll();
    }

    private void ShowButtons(bool areOpen)
    {
        openButton.Node.SetActive(!areOpen);
        closeButton.Node.SetActive(areOpen);
        rePurchase.Node.SetActive(areOpen && !once);
    }

    /// <summary>
    /// Places the results. A few are larger and stand in one row. Of many, the front row stands on the floor and the others on clouds.
    /// </summary>
    private void Arrange()
    {
        // Many results stand in several rows. For n rows, each row has up to 3 * n results: 11 results make two rows, and 40 make four rows of ten. With more
        // than two rows the results are smaller, so that all fit on the stage.
        int rows = slots.Count <= MostInOneRow ? 1 : Math.Max(2, (int)Math.Ceiling(Math.Sqrt(slots.Count / 3.0)));
        float scale = (slots.Count, rows) switch
        {
            (1, _) => SingleScale,
            (_, 1) => RowScale,
            _ => 2f / rows,
        };
        int first = 0;
        for (int row = rows - 1; row >= 0; row--)
        {
            // This row and those in front of it share the results that are left evenly.
            int inRow = (slots.Count - first) / (row + 1);
            float height = rows == 1 ? OnlyRow : FrontRow + (row * RowHeight * scale);
            for (int i = 0; i < inRow; i++)
            {
                Tov_GotchaResultParent slot = slots[first + i];
                slot.Node.LocalScale = new Vector2(scale);
                float slotsFromMiddle = i - ((inRow - 1) / 2f);
                slot.Node.LocalPosition = new Vector2(slotsFromMiddle * SlotWidth * scale, height);
                slot.cloud.SetActive(row > 0);

                // The rows come from the back to the front, and each is inserted right after the model. So a front row is drawn before the rows behind it, and
                // its light doesn't cover their names.
                slot.Node.SiblingIndex = 1 + i;
            }

            first += inRow;
        }
    }
}
