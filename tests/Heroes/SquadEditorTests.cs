using System.Numerics;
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
        const int Member = 1, Welcome = 2, Refused = 3, CopyOfWelcome = 6, Nobody = 0;
        SquadEditor editor = Editor(Tov_SceneGameType.Explore);
        editor.tapRemoves = false;
        editor.refusal = static hero => hero.invenKey == Refused ? "Not this one" : null;
        editor.Open(PlayerSquad.Draft(Member, Nobody, Nobody));
        lobby.Stage.RunSeconds(0.5f);

        // The mode refuses one of them, and a squad never takes a second copy. The player is told both.
        Array.ForEach([Refused, Welcome, CopyOfWelcome], key => Place(editor, key));
        Assert.Equal(2, lobby.Messages.toastList.Count);

        // Without tapRemoves a tap on a filled slot leaves the hero there.
        editor.SelectSlot(0);
        Assert.Equal([Member, Welcome, Nobody], editor.Squad.Keys);
        Assert.Equal(3, editor.heroSlot.Count(static slot => slot.Node.ActiveSelf));
        Assert.DoesNotContain(lobby.Player.heroInven.GetItems(), static hero => hero.IsEquiped());

        // Once the first copy is out, the second one may come in.
        editor.UnsetHeroSlot(1);
        Place(editor, CopyOfWelcome);
        Assert.Equal([Member, CopyOfWelcome, Nobody], editor.Squad.Keys);
    }

    [Fact]
    public void A_squad_that_is_put_back_after_it_was_saved_is_saved_again()
    {
        SquadEditor editor = Editor(Tov_SceneGameType.Raid);
        PlayerSquad.Raid.Set(slot: 0, invenKey: 1);
        editor.Open(PlayerSquad.Raid);
        editor.UnsetHeroSlot(0);

        // A change saves itself after a second.
        lobby.Stage.RunSeconds(1.5f);
        Place(editor, 1);
        bool isSaved = false;
        editor.Keep(() => isSaved = true);
        Assert.True(isSaved);
    }

    [Fact]
    public void Whoever_has_only_copies_left_reads_that_all_heroes_are_in()
    {
        Array.ForEach([4, 5], lobby.Player.heroInven.RemoveItem);
        SquadEditor editor = Editor(Tov_SceneGameType.Raid);
        Array.ForEach([1, 2, 3], key => PlayerSquad.Raid.Set(key - 1, key));
        editor.Open(PlayerSquad.Raid);
        Assert.Equal(Tov_Language.STR("value_squad_hint_all"), editor.hint.Value);
    }

    [Fact]
    public void Heroes_change_places_by_a_drag_or_by_a_tap_on_an_empty_slot()
    {
        SquadEditor editor = Editor(Tov_SceneGameType.Raid);
        Array.ForEach([1, 2, 3], key => PlayerSquad.Raid.Set(key - 1, key));
        editor.Open(PlayerSquad.Raid);
        int changes = 0;
        editor.changed = () => changes++;
        lobby.Stage.RunSeconds(0.5f);

        Drag(from: 2, to: 0);
        Assert.Equal([3, 2, 1, 0, 0], editor.Squad.Keys);
        Assert.Equal([3, 2, 1], editor.heroSlot[..3].Select(static slot => slot.invenId));

        // An empty slot takes the hero, but nobody can be dragged out of one.
        Drag(from: 1, to: 4);
        Drag(from: 3, to: 0);
        Assert.Equal([3, 0, 1, 0, 2], editor.Squad.Keys);
        Assert.Equal(2, changes);

        // So does a hero who stands in the squad and is chosen in the list.
        editor.inventory.SelectItem(editor.inventory.GetInvenItem(3)!);
        editor.SelectSlot(1);
        Assert.Equal([0, 3, 1, 0, 2], editor.Squad.Keys);

        void Drag(int from, int to)
        {
            lobby.Stage.Input.PointerDown(NodeFinder.PointOf(editor.heroSlot[from].Node));
            lobby.Stage.RunSeconds(0.1f);
            lobby.Stage.Input.PointerMove(NodeFinder.PointOf(editor.heroSlot[to].Node));
            lobby.Stage.RunSeconds(0.1f);
            lobby.Stage.Input.PointerUp(NodeFinder.PointOf(editor.heroSlot[to].Node));
            lobby.Stage.RunSeconds(1);
        }
    }

    [Fact]
    public void A_hero_who_was_taken_out_comes_back_by_a_tap_in_the_list_and_one_on_a_slot()
    {
        SquadEditor editor = Editor(Tov_SceneGameType.Raid);
        editor.Open(PlayerSquad.Raid);
        lobby.Stage.RunSeconds(0.5f);
        Place(editor, 1);
        editor.SelectSlot(0);
        Assert.All(editor.Squad.Heroes, Assert.Null);

        editor.inventory.SelectItem(editor.inventory.GetInvenItem(1)!);
        Assert.All(editor.Squad.Heroes, Assert.Null);
        editor.SelectSlot(2);
        Assert.Equal([0, 0, 1, 0, 0], editor.Squad.Keys);

        // Chosen while it was a member, then taken out and put in again, it doesn't follow the next press on an empty slot.
        editor.inventory.SelectItem(editor.inventory.GetInvenItem(1)!);
        Array.ForEach([2, 3, 4], editor.SelectSlot);
        Assert.Equal([0, 0, 0, 1, 0], editor.Squad.Keys);
    }

    [Fact]
    public void A_slot_whose_bounce_was_cut_off_has_its_usual_size_again()
    {
        SquadEditor editor = Editor(Tov_SceneGameType.Week);
        editor.Open(PlayerSquad.WeekDungeon);
        Place(editor, 1);
        lobby.Stage.RunFrame();
        Assert.NotEqual(Vector2.One, editor.heroSlot[0].Node.LocalScale);

        // The player leaves the page at once, and comes back later.
        editor.Node.SetActive(false);
        editor.Node.SetActive(true);
        lobby.Stage.RunSeconds(1);
        Assert.Equal(Vector2.One, editor.heroSlot[0].Node.LocalScale);
    }

    [Fact]
    public void A_filter_that_lists_nobody_leaves_nobody_chosen()
    {
        // Hero 5 is the only dark one.
        lobby.Player.heroInven.RemoveItem(5);
        SquadEditor editor = Editor(Tov_SceneGameType.Week);
        editor.Open(PlayerSquad.WeekDungeon);
        editor.inventory.OnSortAttribute((int)Tov_SlotInventory.SortType.DARK);

        // A tap on an empty slot brings the chosen hero in.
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
    public void A_squad_without_heroes_takes_over_those_of_the_campaign_who_may_join()
    {
        // The second squad has only one hero, so the first one is stronger, although the second was chosen last.
        lobby.Player.SetScenarioHero(1, 0, 4);
        lobby.Player.scenarioSquad = 1;
        int[] campaign = [1, 0, 2, 3, 0];
        foreach ((int slot, int key) in campaign.Index())
        {
            lobby.Player.SetScenarioHero(0, slot, key);
        }

        Assert.True(PlayerSquad.Raid.FillFromCampaign());
        Assert.Equal([1, 2, 3, 0, 0], PlayerSquad.Raid.Keys);
        int element = lobby.Player.heroInven.GetItem(3)!.element;
        Assert.True(PlayerSquad.Tower(element + 1).FillFromCampaign(element));
        Assert.Equal([3, 0, 0, 0, 0], PlayerSquad.Tower(element + 1).Keys);

        // What the player has chosen stays.
        PlayerSquad.Raid.Set(0, invenKey: 0);
        Assert.False(PlayerSquad.Raid.FillFromCampaign());
        Assert.Equal([0, 2, 3, 0, 0], PlayerSquad.Raid.Keys);
    }

    [Fact]
    public void Another_players_rows_become_a_squad_that_can_fight()
    {
        // Three equal heroes. The first one wears a piece of equipment, and the second one has fallen in an earlier battle.
        const int Piece = 7;
        int[] onlyTheSecond = [0, 1, 0, 0, 0];
        UserGeneralData[] rows = [Row(1001, 0) with { item_slot_01 = Piece }, Row(1001, 1), Row(1001, 2)];
        var squad = new OtherSquad(rows, [new UserEquipData { idx = Piece, equip_tid = 10001 }], fallen: onlyTheSecond);
        HeroOwner owner = squad.Owner(airshipLevels: [1, 1, 1, 1]);
        Tov_InvenHeroData first = squad.Heroes[0]!;

        // Health is a part of the whole, and the last two of the five slots are empty.
        Assert.Equal([1f, 0f, 1f, null, null], squad.Heroes.Select(static hero => hero?.health));
        Assert.NotEqual(0, owner.Equipment(first.equipInvenKey[0])!.value[0]);

        // All heroes have the same element, for which the owner's squad gets a bonus.
        Assert.Equal(first.element, squad.Element);
        Assert.True(owner.SharesElement);
    }

    [Fact]
    public void Another_players_hero_knows_the_levels_of_its_old_friends()
    {
        // A hero has four old friends. The server tells the band of levels in which each one is, or -1.
        const int Band = 2, NoFriend = -1;
        var squad = new OtherSquad([Row(1001, 0) with { relation = [Band, NoFriend] }]);
        HeroOwner owner = squad.Owner(airshipLevels: [1, 1, 1, 1]);
        Assert.Equal([Band, null, null, null], squad.Heroes[0]!.relationShip.Select(owner.FriendBand));
    }

    /// <summary>A hero as the server tells of him. His key is his place, counted from 1.</summary>
    private static UserGeneralData Row(int heroId, int index) =>
        new() { general_key = heroId, user_general_idx = index + 1, user_general_lv = 1, battle_point = Power };

    private static SquadEditor Editor(Tov_SceneGameType mode)
    {
        Node piece = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "squad-editor", Tov_MessageManager.Instance.PopupRoot)!;
        SquadEditor editor = piece.Get<SquadEditor>()!;
        editor.inventory.gameType = mode;
        return editor;
    }

    /// <summary>Chooses a hero in the list and taps the first empty slot.</summary>
    private static void Place(SquadEditor editor, int key)
    {
        editor.inventory.SelectItem(editor.inventory.GetInvenItem(key)!);
        editor.SelectSlot(Array.IndexOf(editor.Squad.Keys, 0));
    }
}
