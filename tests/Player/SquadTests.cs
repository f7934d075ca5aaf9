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
            player.heroInven.AddItem(new() { invenKey = key, heroId = 1000 + key }, false);
        }
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Each_mode_marks_its_own_heroes()
    {
        player.SetScenarioHero(group: 2, index: 0, invenKey: 1);
        player.SetTopHero(group: 2, index: 4, invenKey: 1);
        player.SetRaidHero(0, 1);
        player.weekDungeonSlot.SetSlot(0, 1);
        player.SetWarHero(0, 2);
        player.SetPvPHero(0, 1);
        player.pvpMode = 1;
        player.SetPvPHero(0, 2);
        Assert.Equal("campaign limit raid tower week", Marks(1));
        Assert.Equal("arena war", Marks(2));

        player.SetTopHero(group: 2, index: 4, invenKey: 3);
        player.UnSetRaidHero(0);
        Assert.Equal("campaign limit week", Marks(1));
        Assert.Equal("tower", Marks(3));
        Assert.True(player.IsEmptyRaidHero());
        Assert.False(player.IsEmptyWDHero());

        // The arena's own squad keeps to its mark, whatever is played; an opponent's follows what is played.
        player.pvpMode = 0;
        player.pvpHeroSlot.SetSlot(1, 3);
        Assert.Equal("arena tower", Marks(3));
        var opponent = new Tov_HeroSlotManager(6, 1) { heroInven = player.heroInven };
        opponent.SetSlot(5, 3);
        Assert.Equal("arena limit tower", Marks(3));
    }

    [Fact]
    public void A_slot_keeps_an_unknown_key_but_shows_nobody()
    {
        Tov_HeroSlotManager squads = player.scenarioHeroSlot;
        squads.SetSlot(0, 0, 99);
        Assert.Equal((99, 0), (squads.SlotInfo(0, 0).invenKey, squads.SlotInfo(0, 0).heroId));
        Assert.True(player.IsEmptyScenarioHero());
    }

    [Fact]
    public void A_hero_goes_neither_into_a_locked_slot_nor_into_a_squad_that_does_not_exist()
    {
        Tov_HeroSlotManager squads = player.scenarioHeroSlot;
        squads.SetSlot(3, 0, 1);
        squads.SetSlot(-1, 0, 1);
        Assert.True(player.IsEmptyScenarioHero());

        squads.SlotInfo(1).isLock = true;
        squads.SetSlot(1, 1);
        Assert.Equal(-1, squads.SlotInfo(1).invenKey);
        squads.SlotOpen(2);
        squads.SetSlot(1, 1);
        Assert.Equal(1001, squads.SlotInfo(1).heroId);
    }

    [Fact]
    public void A_squad_has_no_more_than_five_open_slots_and_none_after_a_reset()
    {
        Tov_HeroSlotManager squads = player.scenarioHeroSlot;
        for (int i = 0; i < 9; i++)
        {
            squads.SlotOpen(0);
        }

        Assert.Equal(5, squads.OpenSlotCount);
        squads.Init();
        Assert.Equal((3, 0), (squads.slotGroup.Count, squads.OpenSlotCount));
        Assert.True(squads.EmptyAllSlot());
    }

    private string Marks(int key)
    {
        Tov_InvenHeroData hero = player.heroInven.GetItem(key)!;
        (bool IsSet, string Name)[] marks =
        [
            (hero.isEquiped_pvp, "arena"), (hero.isEquiped, "campaign"), (hero.isEquiped_pvp2, "limit"), (hero.isEquiped_raid, "raid"),
            (hero.isEquiped_top, "tower"), (hero.isEquiped_war, "war"), (hero.isEquiped_week, "week"),
        ];
        return string.Join(' ', marks.Where(static mark => mark.IsSet).Select(static mark => mark.Name));
    }
}
