using Hollin.TovRPG;
using Stagecraft;
using Tests.Lobby;
using Xunit;

namespace Tests.Heroes;

/// <summary>The editor as the modes beside the campaign use it, and the squads of other players.</summary>
public sealed class SquadEditorTests : IDisposable
{
    /// <summary>The heroes with the keys 1 to 6. The last one is a copy of the second.</summary>
    private static readonly int[] HeroIds = [2017, 1001, 3001, 2005, 4002, 1001];

    /// <summary>The power of each hero.</summary>
    private const int Power = 100;

    private readonly LobbyStage lobby = new();

    public SquadEditorTests() => lobby.Player.heroInven.AddHeroes(HeroIds.Select(Row));

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void A_draft_of_three_refuses_by_the_modes_rule_and_leaves_the_player_state_alone()
    {
        SquadEditor editor = Editor(Tov_SceneGameType.Explore);
        editor.tapRemoves = false;
        editor.refusal = static hero => hero.heroId == 3001 ? "Not this one" : null;
        editor.Open(PlayerSquad.Draft(1, 0, 0));
        lobby.Stage.RunSeconds(0.5f);

        // A refused hero, a welcome one, and his copy.
        Array.ForEach([3, 2, 6], key => Place(editor, key));
        editor.SelectSlot(0);
        Assert.Equal([1, 2, 0], editor.Squad.Keys);
        Assert.Equal(3, editor.heroSlot.Count(static slot => slot.Node.ActiveSelf));
        Assert.Equal(2, lobby.Messages.toastList.Count);
        Assert.DoesNotContain(lobby.Player.heroInven.GetItems(), static hero => hero.IsEquiped());

        editor.UnsetHeroSlot(1);
        Place(editor, 6);
        Assert.Equal([1, 6, 0], editor.Squad.Keys);
    }

    [Fact]
    public void A_filter_that_lists_nobody_leaves_nobody_chosen()
    {
        // Hero 5 is the only dark one.
        lobby.Player.heroInven.RemoveItem(5);
        SquadEditor editor = Editor(Tov_SceneGameType.Week);
        editor.Open(PlayerSquad.WeekDungeon);
        editor.inventory.OnSortAttribute((int)Tov_SlotInventory.SortType.DARK);
        editor.SelectSlot(0);
        editor.SelectSlot(1);
        Assert.Empty(editor.inventory.slotInfos);
        Assert.All(editor.Squad.Heroes, Assert.Null);
    }

    [Fact]
    public void An_element_tower_lists_its_element_and_saves_its_own_squad()
    {
        // The first tower takes everybody. Those of the elements follow.
        int element = lobby.Player.heroInven.GetItem(2)!.element, tower = element + 1;
        SquadEditor editor = Editor(Tov_SceneGameType.Top);
        editor.Open(PlayerSquad.Tower(tower), element);
        Assert.All(editor.inventory.slotInfos, cell => Assert.Equal(element, cell.Hero.element));

        Place(editor, 2);
        Tov_NetSlotSetup.userData saved = editor.Squad.SaveRequest().data!;
        Assert.Equal((SquadNumber.Tower + tower, 2, 0), (saved.group_no, saved.slot_1, saved.slot_2));
        Assert.Equal(Power, lobby.Player.topSlot.battlePoint[tower]);
        Assert.True(lobby.Player.topSlot.EmptyAllSlot(0));
    }

    [Fact]
    public void Another_players_rows_become_a_squad_that_can_fight()
    {
        UserGeneralData[] rows = [Row(1001, 0) with { relation = [2, -1], item_slot_01 = 7 }, Row(1001, 1), Row(1001, 2)];
        int[] onlyTheSecond = [0, 1];
        var squad = new OtherSquad(rows, [new UserEquipData { idx = 7, equip_tid = 10001 }], fallen: onlyTheSecond);
        HeroOwner owner = squad.Owner([1, 1, 1, 1]);
        Tov_InvenHeroData first = squad.Heroes[0]!;

        Assert.Equal([1f, 0f, 1f, null, null], squad.Heroes.Select(static hero => hero?.health));
        Assert.Equal([2, null, null, null], first.relationShip.Select(owner.FriendBand));
        Assert.Equal((3 * Power, first.element), (squad.Power, squad.Element));
        Assert.True(owner.SharesElement);
        Assert.NotEqual(0, owner.Equipment(first.equipInvenKey[0])!.value[0]);
    }

    private static UserGeneralData Row(int heroId, int index) =>
        new() { general_key = heroId, user_general_idx = index + 1, user_general_lv = 1, battle_point = Power };

    private static SquadEditor Editor(Tov_SceneGameType mode)
    {
        Node piece = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "squad-editor", Tov_MessageManager.Instance.PopupRoot)!;
        SquadEditor editor = piece.Get<SquadEditor>()!;
        editor.inventory.gameType = mode;
        return editor;
    }

    private static void Place(SquadEditor editor, int key)
    {
        editor.inventory.SelectItem(editor.inventory.GetInvenItem(key)!);
        editor.SelectSlot(Array.IndexOf(editor.Squad.Keys, 0));
    }
}
