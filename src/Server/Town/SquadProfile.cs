namespace Hollin.TovRPG.Server;

/// <summary>A player, real or not, as others see them: the name, and a squad with what it wears.</summary>
internal sealed partial class SquadProfile
{
    private readonly PowerCalculator calculator;

    private SquadProfile(
        int key, string name, int level, int picture, HeroCopy[] heroes, UserEquipData[] pieces, int[] lanternLevels, PowerCalculator calculator)
    {
        Key = key;
        Name = name;
        Level = level;
        Picture = picture;
        Heroes = heroes;
        Pieces = pieces;
        LanternLevels = lanternLevels;
        this.calculator = calculator;
    }

    public int Key { get; }

    public string Name { get; }

    /// <summary>The player's level, counted from 1.</summary>
    public int Level { get; }

    /// <summary>The picture that the player has chosen.</summary>
    public int Picture { get; }

    public HeroCopy[] Heroes { get; }

    public UserEquipData[] Pieces { get; }

    /// <summary>The levels of the airship's lanterns, by element.</summary>
    public int[] LanternLevels { get; }

    public int Power => Heroes.Sum(calculator.Power);

    /// <inheritdoc cref="SquadRules.DuelFactor"/>
    public float DuelFactor => SquadRules.DuelFactor([.. Heroes.Select(static copy => copy.hero)]);

    /// <summary>The power without some heroes, whose places count from 1, and with what a mode of play adds to the others.</summary>
    public int PowerWithout(List<int> places, IHeroBonus bonus) =>
        Heroes.Where((_, index) => !places.Contains(index + 1)).Sum(copy => calculator.Power(copy, bonus));

    /// <summary>The profile of a player or resident; null for somebody who has gone.</summary>
    /// <param name="squad">Which squad of a real player to show. If it is empty, the first squad of the campaign is shown instead.</param>
    public static SquadProfile? Of(int player, int squad, Call call)
    {
        if (Town.IsResident(player))
        {
            return Town.UpToDate(call).Find(player) is { } resident ? Of(resident, call) : null;
        }

        return call.Accounts.Of(player) is { } account ? Of(account, squad, call) : null;
    }

    public UserGeneralData[] Rows(Call call) => [.. Heroes.Select(copy =>
    {
        UserGeneralData row = HeroBook.PublicRow(copy, calculator, call);

        // Certain other heroes make a hero stronger if the same player has them. Clients can find that out only for their own player's heroes.
        row.relation = calculator.FriendBands(copy);
        return row;
    })];

    private static SquadProfile Of(Account account, int squad, Call call)
    {
        HeroBook book = call.Of<HeroBook>(account.UserKey);
        SquadBook squads = call.Of<SquadBook>(account.UserKey);
        HeroCopy[] heroes = [.. squads.Of(squad).Select(book.Of).OfType<HeroCopy>()];
        heroes = heroes.Length > 0 ? heroes : [.. squads.Of(SquadNumber.Campaign1).Select(book.Of).OfType<HeroCopy>()];
        UserEquipData[] pieces =
        [
            .. call.Of<EquipBook>(account.UserKey).list
                .Where(piece => Array.Exists(heroes, hero => hero.key == EquipBook.Wearer(piece))),
        ];
        PlayerProgress progress = call.Of<PlayerProgress>(account.UserKey);
        return new SquadProfile(
            account.UserKey, account.Nickname, progress.ShownLevel, progress.profile, heroes, pieces,
            call.Of<Airship>(account.UserKey).lanterns, PowerCalculator.Of(account.UserKey, call));
    }
}
