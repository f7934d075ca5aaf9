/*
 * Opens a letter's popup in a lobby that has no server of its own and calls ReceiveItem directly,
 * once with the totals of an answer and otherwise without. Open builds the letter from pairs of
 * item and count, and the assertions read the player's amounts and the popup's nodes. xunit
 * creates a new instance of the class for each test, so the tests don't share a lobby or its gold.
 */
using Hollin.TovRPG;
using Xunit;

namespace Tests.Lobby;

public sealed class LetterTests : IDisposable
{
    private readonly LobbyStage lobby = new();

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void Gifts_are_taken_once_and_the_servers_totals_hold()
    {
        Tov_Popup_Notice letter = Open((Tov_Property.GoldCoin, 500), (Tov_Property.Gem, 20), (Tov_Property.Upgrade_1, 7));
        Assert.Equal(["Gold", "Gems", "Elixir"], letter.items.Cells<Tov_Popup_NoticeItem>().Select(static row => row.itemName.Value));
        Assert.True(letter.btnOk!.Node.ActiveSelf);
        Assert.False(letter.btnCancel!.Node.ActiveSelf);
        // These are amounts after the gifts, not the gifts themselves: gold must end at 1500,
        // though the letter lists 500.
        letter.ReceiveItem(new Tov_NetMailReceive.ItemData
        {
            item_key_01 = (int)Tov_Property.GoldCoin,
            item_count_01 = 1500,
            item_key_02 = (int)Tov_Property.Gem,
            item_count_02 = 320,
            item_key_03 = (int)Tov_Property.Upgrade_1,
            item_count_03 = 9,
        });

        // The gifts have been taken, so they aren't added again.
        letter.ReceiveItem();
        Assert.Equal((1500, 320, 9), (lobby.Player.gold, lobby.Player.cash, lobby.Player.Amount(Tov_Property.Upgrade_1)));
        lobby.Stage.RunFrame();
        Assert.Equal("1,500", lobby.UI.gold.amount.Value);
        Assert.False(letter.btnOk!.Node.ActiveSelf);
        Assert.True(letter.btnCancel!.Node.ActiveSelf);
    }

    [Fact]
    public void Without_totals_everything_listed_is_added_also_a_sixth_gift()
    {
        // An answer with totals has room for five gifts only.
        lobby.Player.gold = 100;
        Tov_Popup_Notice letter = Open([.. Enumerable.Repeat((Tov_Property.GoldCoin, 10), 6)]);
        letter.ReceiveItem();
        // That makes 160. If the sixth gift were dropped, it would be 150.
        Assert.Equal(100 + (6 * 10), lobby.Player.gold);
        Assert.All(letter.items.Cells<Tov_Popup_NoticeItem>(), static row => Assert.True(row.getMark.ActiveSelf));
    }

    private Tov_Popup_Notice Open(params (Tov_Property Item, int Count)[] gifts)
    {
        var letter = (Tov_Popup_Notice)lobby.Messages.SetPopup(Tov_PopupType.Popup_Notice, null)!;
        IEnumerable<Tov_InvenItemData> items = gifts.Select(static gift => new Tov_InvenItemData { invenKey = (int)gift.Item, count = gift.Count });
        // The letter has to be in place before SetPopup, since a test reads the rows as soon as
        // Open returns, without a frame between.
        letter.postMail = new Tov_PostMail { itemData = [.. items] };
        letter.SetPopup();
        return letter;
    }
}
