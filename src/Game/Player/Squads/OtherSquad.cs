namespace Hollin.TovRPG;

/// <summary>Another player's squad, read from the rows of an answer: an opponent, a guild mate or somebody in a ranking.</summary>
public sealed class OtherSquad
{
    /// <summary>Stands in place of an old friend's level band if the hero has no such friend.</summary>
    private const int NoFriend = -1;

    /// <param name="heroes">The answer's heroes, in the order of their slots.</param>
    /// <param name="equipment">What they wear, if the answer says so.</param>
    /// <param name="fallen">For each slot, above 0 if its hero has fallen in the guild war.</param>
    public OtherSquad(IEnumerable<UserGeneralData> heroes, IEnumerable<UserEquipData>? equipment = null, int[]? fallen = null)
    {
        foreach ((int slot, UserGeneralData row) in heroes.Take(SquadRules.Size).Index())
        {
            if (Tov_InvenHeroData.From(row) is { } hero)
            {
                // The player's own heroes have the keys of their friends here. For other players' heroes, the server sends the friends' level bands instead.
                int[] bands = row.relation ?? [];
                for (int place = 0; place < hero.relationShip.Length; place++)
                {
                    hero.relationShip[place] = place < bands.Length ? bands[place] : NoFriend;
                }

                bool hasFallen = fallen != null && fallen.ElementAtOrDefault(slot) > 0;
                hero.health = hasFallen ? 0 : 1;
                hero.isNew = false;
                Heroes[slot] = hero;
            }
        }

        // SetData fills a piece from the tables. It returns false for a piece that they don't know.
        Equipment = [.. (equipment ?? []).Select(Tov_InvenEquipData.From).Where(static piece => piece.SetData())];
    }

    /// <summary>The heroes by slot. A slot that is empty, or whose hero the tables don't know, is null.</summary>
    public Tov_InvenHeroData?[] Heroes { get; } = new Tov_InvenHeroData?[SquadRules.Size];

    public Tov_InvenEquipData[] Equipment { get; }

    /// <inheritdoc cref="SquadRules.SharedElement"/>
    public int Element => SquadRules.SharedElement(Heroes);

    /// <summary>What <see cref="HeroStatistics"/> needs to make these heroes fight.</summary>
    /// <param name="airshipLevels">The owner's four levels, by element.</param>
    public HeroOwner Owner(int[] airshipLevels) => new()
    {
        Equipment = key => Array.Find(Equipment, piece => piece.invenKey == key),
        Lanterns = airshipLevels,
        FriendBand = static band => band >= 0 ? band : null,
        SharesElement = Element >= 0,
    };
}
