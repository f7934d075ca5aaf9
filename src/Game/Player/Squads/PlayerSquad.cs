namespace Hollin.TovRPG;

/// <summary>
/// One of the player's squads, whichever mode it belongs to. Changes go into the player state at once; the server learns of them when the squad is saved.
/// </summary>
public sealed class PlayerSquad
{
    private readonly Tov_HeroSlotManager slots;

    /// <summary>The squad's <see cref="SquadNumber"/>; null for a draft.</summary>
    private readonly int? number;

    private PlayerSquad(Tov_HeroSlotManager slots, int? number, int index = 0)
    {
        this.slots = slots;
        this.number = number;
        Index = index;
    }

    /// <summary>The squad of the arena that is being played.</summary>
    public static PlayerSquad Arena =>
        new(Player.PvpHeroSlot, Player.PvpManager.IsLimitBattle ? SquadNumber.LimitBattle : SquadNumber.Arena);

    public static PlayerSquad WeekDungeon => new(Player.weekDungeonSlot, SquadNumber.WeekDungeon);

    public static PlayerSquad Raid => new(Player.raidSlot, SquadNumber.GuildRaid);

    public static PlayerSquad War => new(Player.warSlot, SquadNumber.GuildWar);

    /// <summary>Which of its mode's squads this is, from 0.</summary>
    public int Index { get; }

    /// <summary>The heroes by slot; an empty slot is null.</summary>
    public Tov_InvenHeroData?[] Heroes
    {
        get
        {
            Tov_HeroSlotInfo[] own = slots.bUseGroup ? slots.slotGroup[Index] : slots.slotInfos;
            return [.. own.Select(static slot => Player.heroInven.GetItem(slot.invenKey))];
        }
    }

    /// <summary>The heroes' inventory keys by slot; an empty slot is 0.</summary>
    public int[] Keys => [.. Heroes.Select(static hero => hero?.invenKey ?? 0)];

    public bool IsFull => !Heroes.Contains(null);

    /// <summary>Whether <see cref="SaveRequest"/> stores the squad. The limit battle has a request of its own.</summary>
    public bool CanBeSaved => number is not (null or SquadNumber.LimitBattle);

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public static PlayerSquad Campaign(int index) => new(Player.scenarioHeroSlot, SquadNumber.Campaign1 + index, index);

    public static PlayerSquad Tower(int tower) => new(Player.topSlot, SquadNumber.Tower + tower, tower);

    /// <summary>A squad outside the player state, with one slot for each key. Its screen saves the <see cref="Keys"/> itself, or discards them.</summary>
    public static PlayerSquad Draft(params int[] keys)
    {
        var ownSlots = new Tov_HeroSlotManager(keys.Length, SlotKind.NoMode) { heroInven = Player.heroInven };
        var draft = new PlayerSquad(ownSlots, number: null);
        foreach ((int slot, int key) in keys.Index())
        {
            draft.Set(slot, key);
        }

        return draft;
    }

    /// <summary>Puts a hero into a slot; key 0 empties it.</summary>
    public void Set(int slot, int invenKey)
    {
        if (slots.bUseGroup)
        {
            slots.SetSlot(Index, slot, invenKey);
        }
        else
        {
            slots.SetSlot(slot, invenKey);
        }

        slots.battlePoint[Index] = SquadRules.Power(Heroes);
    }

    /// <summary>
    /// Gives a squad that has nobody the heroes of the campaign's strongest squad, so that the player needn't choose them again for each mode. Returns whether
    /// anybody has joined, and the squad must be saved.
    /// </summary>
    /// <param name="element">The only element that the mode admits, or -1. Only heroes of this element count for the strength of a squad, and join.</param>
    public bool FillFromCampaign(int element = -1)
    {
        if (Array.Exists(Heroes, static hero => hero != null))
        {
            return false;
        }

        Tov_InvenHeroData[] fitting = Enumerable.Range(0, Player.scenarioHeroSlot.slotGroup.Count)
            .Select(squad => Campaign(squad).Heroes.OfType<Tov_InvenHeroData>().Where(hero => element < 0 || hero.element == element).ToArray())
            .MaxBy(SquadRules.Power)!;
        foreach ((int slot, Tov_InvenHeroData hero) in fitting.Index())
        {
            Set(slot, hero.invenKey);
        }

        return fitting.Length > 0;
    }

    /// <summary>The request that stores the squad as it is now.</summary>
    public Tov_NetSlotSetup SaveRequest()
    {
        int group = number ?? throw new InvalidOperationException("The server keeps no drafts.");
        int[] keys = Keys;
        return new() { data = new() { group_no = group, slot_1 = keys[0], slot_2 = keys[1], slot_3 = keys[2], slot_4 = keys[3], slot_5 = keys[4] } };
    }
}
