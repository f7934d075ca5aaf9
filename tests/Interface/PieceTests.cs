/*
 * Tests the shared list, tabs, price button and countdown on a gallery page, along with the time
 * formats and the crediting of items. The constructor hides the lobby, loads the page in its stead
 * and runs one frame, so each test starts with a list that is only partly filled. Show replaces
 * that list and hands back a record of later taps, and Counts reads the cells that exist so far.
 * The player and the messages still come from the lobby stage, which is why prices and toasts work
 * here.
 */
using Hollin.TovRPG;
using Stagecraft;
using Tests.Lobby;
using Xunit;

namespace Tests.Interface;

/// <summary>The shared pieces, on their page of the gallery.</summary>
public sealed class PieceTests : IDisposable
{
    /// <summary>The number of entries in the page's list.</summary>
    private const int Entries = 240;

    private readonly LobbyStage lobby = new(opens: false);
    private readonly PiecesPage page;

    public PieceTests()
    {
        lobby.UI.Node.SetActive(false);
        page = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "pieces")!.Get<PiecesPage>()!;
        // Brings the first part of the long list. The tests of filling and scrolling rely on the
        // rest being still to come.
        lobby.Stage.RunFrame();
    }

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void A_long_list_comes_over_several_frames_and_a_new_fill_replaces_it()
    {
        // The first frame has brought a part of the list.
        Assert.InRange(Counts().Length, 20, Entries / 4);
        // Comes while the first fill is unfinished. None of its remaining cells may turn up among
        // the new ones during the next second.
        Show(7, 8, 9);
        lobby.Stage.RunSeconds(1);
        Assert.Equal(["7", "8", "9"], Counts());
        Assert.False(page.goods.empty!.IsActive);

        Show();
        // An empty fill takes effect at once, without a frame in between.
        Assert.Empty(Counts());
        Assert.True(page.goods.empty.IsActive);
    }

    [Fact]
    public void A_tap_selects_an_entry_and_the_selection_follows_it_through_a_new_fill()
    {
        Show(7, 8, 9);
        // Only this second fill's record is kept, and the tap must reach it and not the handler of
        // the fill before.
        List<int> tapped = Show(4, 5, 6);
        page.goods.Cells<RewardCell>().Last().Get<Button>()!.Press();
        Assert.Equal([6], tapped);

        // The 6 moves from index 2 to index 0, so the selection has to follow the entry and not
        // its position.
        Show(6, 4);
        Assert.Equal(0, page.goods.SelectedIndex);
        Assert.Equal("6", Assert.Single(page.goods.Node.GetAllBelow<SelectionMark>()).Node.GetAbove<RewardCell>()!.count.Value);

        // The selected 6 is no longer there, and the mark must not pass to the cell that is left.
        Show(4);
        Assert.Empty(page.goods.Node.GetAllBelow<SelectionMark>());
    }

    [Theory]
    [InlineData(150, Label = "one in the middle")]
    [InlineData(Entries - 1, Label = "the last one")]
    public void A_list_scrolls_to_an_entry_whose_cell_is_still_to_come(int index)
    {
        // At most 60 cells exist at this moment, so neither index has one yet.
        page.goods.ScrollTo(index);
        lobby.Stage.RunSeconds(0.5f);
        // ElementAt throws if the cell hasn't come by now. A null obstacle means that nothing
        // covers it, so it has been scrolled into view.
        Assert.Null(NodeFinder.ObstacleTo(lobby.Stage, page.goods.Cells<RewardCell>().ElementAt(index).Node));
    }

    [Fact]
    public void Tabs_switch_their_pages_and_report_only_changes_that_are_allowed()
    {
        // The first tab is open already.
        const int SecondPage = 1;
        List<int> changes = [];
        page.tabs.Changed = changes.Add;
        // The first tap changes nothing and the last one is refused, so only the tap on the second
        // tab is reported.
        lobby.Tap("first");
        lobby.Tap("second");
        page.tabs.MaySelect = static _ => false;
        lobby.Tap("first");
        Assert.Equal([SecondPage], changes);
        Assert.False(page.goods.Node.IsActive);
        Assert.True(page.letters.Node.IsActive);
    }

    [Fact]
    public void A_price_that_is_too_high_tells_so_instead_of_clicking()
    {
        // The button sells 50 gems for 1,200 gold, so the player can press it once.
        (lobby.Player.gold, lobby.Player.cash) = (1200, 0);
        // The first press leaves 0 gold and 50 gems. The second can't be paid, so both amounts
        // stay and a toast says why.
        lobby.Tap("buy");
        lobby.Tap("buy");
        Assert.Equal((0, 50), (lobby.Player.gold, lobby.Player.cash));
        Assert.Equal(PriceButton.ShortStyle, page.buy.priceText.Style);
        Assert.Contains("Not enough gold.", NodeFinder.TextOf(lobby.Messages.toastPos!));

        // The flourish of the first press clears itself away.
        Assert.NotNull(lobby.Stage.Find<Flourish>());
        lobby.Stage.RunSeconds(2);
        Assert.Null(lobby.Stage.Find<Flourish>());
    }

    [Fact]
    public void A_price_in_real_money_stays_when_its_button_first_appears()
    {
        // The copy is hidden before it can appear, so its first showing comes after the store
        // price was set and must not write over it.
        Node hidden = lobby.Stage.Copy(page.buy.Node, page.buy.Node.Parent, before: static copy => copy.SetActive(false));
        PriceButton button = hidden.Get<PriceButton>()!;
        button.ShowStorePrice("₩1,200");
        hidden.SetActive(true);
        Assert.Equal(("₩1,200", false), (button.priceText.Value, button.icon.Node.IsActive));
    }

    [Fact]
    public void A_countdown_ends_once_and_not_at_all_for_a_time_that_has_passed()
    {
        DateTime now = lobby.Stage.Clock.Now;
        List<string> ends = [];
        // A time that has passed never calls its end, neither now nor during the later run.
        page.reset.Run(now.AddSeconds(-1), onEnd: () => ends.Add("passed"));
        page.reset.Run(now.AddSeconds(90), onEnd: () => ends.Add("to come"));
        // Seconds are dropped beside minutes, so 90 seconds read as 1m.
        Assert.Equal("1m", page.reset.Get<Text>()!.Value);
        Assert.Empty(ends);

        // Moves the calendar past the end. The two seconds that follow span many frames, yet the
        // end may be told only once.
        lobby.Stage.Clock.Calendar = () => now.AddHours(1);
        lobby.Stage.RunSeconds(2);
        Assert.Equal("0s", page.reset.Get<Text>()!.Value);
        Assert.Equal(["to come"], ends);
    }

    /// <summary>
    /// Time below zero counts as zero, and 59.5 seconds are rounded up to a full minute except in
    /// the last way. 172,920 seconds are two days and 120 seconds: the timer turns the days into 48
    /// hours, and the last way names only the largest unit.
    /// </summary>
    [Theory]
    [InlineData(-5, "0s", "00:00", "0s", "Just now")]
    [InlineData(59.5, "1m", "01:00", "1m", "Just now")]
    [InlineData(5400, "1h 30m", "1:30:00", "1h 30m", "1h ago")]
    [InlineData(172_920, "2d 2m", "48:02:00", "2d 2m", "2d ago")]
    public void Times_are_written_in_four_ways(double seconds, string left, string timer, string duration, string ago)
    {
        var time = TimeSpan.FromSeconds(seconds);
        Assert.Equal((left, timer, duration, ago), (Format.TimeLeft(time), Format.Timer(time), Format.Duration(time), Format.Ago(time)));
    }

    [Fact]
    public void Crediting_an_item_changes_that_item_alone_and_boxes_change_nothing()
    {
        const int Gain = 5;
        // Names in an enum may share a value, which GetValues would then return more than once.
        Tov_Property[] all = [.. Enum.GetValues<Tov_Property>().Distinct()];
        Tov_Property[] kept =
        [
            Tov_Property.GoldCoin, Tov_Property.Gem, Tov_Property.Ticket, Tov_Property.Heart, Tov_Property.Mileage, Tov_Property.GuildPoint,
            Tov_Property.Rice, Tov_Property.DragonGem, Tov_Property.Ticket_PVP, Tov_Property.Ticket_Week, Tov_Property.Ticket_Power,
            Tov_Property.Upgrade_1, Tov_Property.Equip_Material_4,
        ];

        // Real money, boxes and experience aren't kept as amounts.
        Tov_Property[] ignored =
            [Tov_Property.Cash, Tov_Property.RandomHero1, Tov_Property.RandomUpgrade, Tov_Property.UserEXP, Tov_Property.HeroCoupon_4];
        foreach (Tov_Property item in kept.Concat(ignored))
        {
            int change = kept.Contains(item) ? Gain : 0;
            // Read before the item is added, so gains from earlier rounds are already in it and
            // only this item may differ by 5.
            int[] expected = [.. all.Select(other => lobby.Player.Amount(other) + (other == item ? change : 0))];
            lobby.Player.Add(item, Gain);
            Assert.Equal(expected, all.Select(lobby.Player.Amount));
        }
    }

    /// <summary>Fills the page's list anew, and returns the entries that are tapped from now on.</summary>
    private List<int> Show(params int[] counts)
    {
        // Still empty when it is returned. It fills later, as its Add method is the handler for
        // taps.
        List<int> tapped = [];
        page.goods.Show(counts, static (RewardCell cell, int count) => cell.Show(Tov_Property.Gem, count), tapped.Add);
        return tapped;
    }

    /// <summary>The numbers in the cells that have come.</summary>
    private string[] Counts() => [.. page.goods.Node.GetAllBelow<RewardCell>().Select(static cell => cell.count.Value)];
}
