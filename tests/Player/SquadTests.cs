/*
 * Checks how the squads of each mode mark their heroes, and how slots react to bad numbers, locks
 * and a restart. xUnit builds the class anew for each test, so each begins with empty squads and
 * heroes 1 to 3 in the inventory. The tests fill slots through the player or a slot manager, and
 * mostly read the result back through Marks.
 */
using Hollin.TovRPG;
using Xunit;

namespace Tests.Player;

public sealed class SquadTests : IDisposable
{
    private readonly PlayerStage stage = new();
    private readonly Tov_UserInfo player;

    public SquadTests()
    {
        player = stage.Player;
        player.InitSquads();
        for (int key = 1; key <= 3; key++)
        {
            // Key 1 becomes hero 1001, and so on, which matches the ids in the stage's character
            // table.
            player.heroInven.AddItem(new() { invenKey = key, heroId = 1000 + key }, countup: false);
        }
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Each_mode_marks_its_own_heroes()
    {
        player.SetScenarioHero(group: 2, index: 0, invenKey: 1);
        player.SetTopHero(group: 2, index: 4, invenKey: 1);
        player.SetRaidHero(index: 0, invenKey: 1);
        player.weekDungeonSlot.SetSlot(slot: 0, invenKey: 1);
        player.SetWarHero(index: 0, invenKey: 2);
        // The mode at the time of the call decides which arena's squad takes the hero, so it has
        // to be set before each of the two calls.
        player.pvpMode = Tov_PvpManager.LimitBattle;
        player.SetPvPHero(index: 0, invenKey: 1);
        player.pvpMode = Tov_PvpManager.RegularArena;
        player.SetPvPHero(index: 0, invenKey: 2);
        Assert.Equal("campaign limit raid tower week", Marks(1));
        Assert.Equal("arena war", Marks(2));

        // Hero 3 takes the tower slot that hero 1 held, so the mark passes from one to the other.
        player.SetTopHero(group: 2, index: 4, invenKey: 3);
        player.UnSetRaidHero(index: 0);
        Assert.Equal("campaign limit week", Marks(1));
        Assert.Equal("tower", Marks(3));
        Assert.True(player.IsEmptyRaidHero());
        Assert.False(player.IsEmptyWDHero());
    }

    /// <summary>There are two arenas, the regular one and one with limits, and an opponent's squad can be that of either.</summary>
    [Fact]
    public void An_opponents_squad_has_the_mark_of_the_arena_that_is_played_and_the_players_own_that_of_the_regular_one()
    {
        // The player's own squad gives the regular mark even in this mode.
        player.pvpMode = Tov_PvpManager.LimitBattle;
        player.pvpHeroSlot.SetSlot(slot: 1, invenKey: 3);
        Assert.Equal("arena", Marks(3));
        // Sharing the player's inventory lets key 3 find the same hero, on whom the second mark
        // then shows.
        var opponent = new Tov_HeroSlotManager(count: 6, SlotKind.Arena) { heroInven = player.heroInven };
        opponent.SetSlot(slot: 5, invenKey: 3);
        Assert.Equal("arena limit", Marks(3));
    }

    [Fact]
    public void Squads_that_dont_exist_and_heroes_whom_the_player_hasnt_leave_a_squad_empty()
    {
        Tov_HeroSlotManager squads = player.scenarioHeroSlot;
        // Groups run from 0 to 2, so 3 and -1 are ignored without an exception.
        squads.SetSlot(group: 3, slot: 0, invenKey: 1);
        squads.SetSlot(group: -1, slot: 0, invenKey: 1);
        // The slot keeps the unknown key 99 but gets no hero id, and the squad still counts as
        // empty.
        squads.SetSlot(group: 0, slot: 0, invenKey: 99);
        Assert.Equal((99, 0), (squads.SlotInfo(0, 0).invenKey, squads.SlotInfo(0, 0).heroId));
        Assert.True(player.IsEmptyScenarioHero());
    }

    /// <summary>The game never locks a slot at present.</summary>
    [Fact]
    public void A_locked_slot_takes_no_hero_until_it_is_opened()
    {
        Tov_HeroSlotManager squads = player.scenarioHeroSlot;
        squads.SlotInfo(1).isLock = true;
        squads.SetSlot(slot: 1, invenKey: 1);
        Assert.Equal(-1, squads.SlotInfo(1).invenKey);
        // A count of 2 covers slots 0 and 1, so the locked one opens.
        squads.SlotOpen(count: 2);
        squads.SetSlot(slot: 1, invenKey: 1);
        Assert.Equal(1001, squads.SlotInfo(1).heroId);
    }

    [Fact]
    public void No_more_slots_open_than_a_squad_has_and_a_new_start_empties_them()
    {
        const int CampaignSquads = 3, MoreThanEnough = 9;
        Tov_HeroSlotManager squads = player.scenarioHeroSlot;
        for (int i = 0; i < MoreThanEnough; i++)
        {
            // A count of 0 opens one more slot.
            squads.SlotOpen(count: 0);
        }

        Assert.Equal(SquadRules.Size, squads.OpenSlotCount);
        squads.SetSlot(slot: 0, invenKey: 1);
        // The three groups stay, but no slot is open any more and hero 1 is gone.
        squads.Init();
        Assert.Equal((CampaignSquads, 0), (squads.slotGroup.Count, squads.OpenSlotCount));
        Assert.True(squads.EmptyAllSlot());
    }

    [Fact]
    public void Heroes_lose_their_mark_when_all_squads_of_a_mode_are_emptied()
    {
        player.SetTopHero(group: 1, index: 0, invenKey: 1);
        player.SetRaidHero(index: 0, invenKey: 1);
        // Only the tower's mark goes, because the raid squad still holds the hero.
        player.topSlot.Init();
        Assert.Equal("raid", Marks(1));
        player.raidSlot.Init();
        Assert.Equal("", Marks(1));
    }

    /// <summary>The modes in whose squads a hero stands.</summary>
    private string Marks(int key)
    {
        // The key must be in the inventory, or reading the marks throws.
        Tov_InvenHeroData hero = player.heroInven.GetItem(key)!;
        (bool IsSet, string Name)[] marks =
        [
            (hero.isEquiped_pvp, "arena"), (hero.isEquiped, "campaign"), (hero.isEquiped_pvp2, "limit"), (hero.isEquiped_raid, "raid"),
            (hero.isEquiped_top, "tower"), (hero.isEquiped_war, "war"), (hero.isEquiped_week, "week"),
        ];
        // Names come in the order of the list above, which is alphabetical, so expected strings
        // must keep to it. A hero without marks gives an empty string.
        return string.Join(' ', marks.Where(static mark => mark.IsSet).Select(static mark => mark.Name));
    }
}
