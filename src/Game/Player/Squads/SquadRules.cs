namespace Hollin.TovRPG;

/// <summary>What holds for any squad, the player's or another's. Empty slots are null.</summary>
public static class SquadRules
{
    /// <summary>The number of slots in a squad.</summary>
    public const int Size = 5;

    /// <summary>The number of heroes of one element who make their squad stronger.</summary>
    public const int NeededForBonus = 3;

    /// <summary>The longest reach of those who strike, in world units. Whoever reaches farther shoots.</summary>
    public const float CloseRange = 5;

    /// <summary>A squad that has less than this part of the power for which a fight is made mostly loses it.</summary>
    private const float FarTooWeak = 0.6f;

    /// <summary>
    /// A squad with at least this many times the power of another is clearly stronger. If that is another player's, it wins most of their fights. Below that, a
    /// fight is open. docs/balance.md has what was measured.
    /// </summary>
    public const float ClearlyStronger = 1.2f;

    /// <summary>
    /// Whether at least two heroes fight from afar. The skills of bosses, which mostly hit those who stand before them, decide many fights of other squads.
    /// </summary>
    /// <param name="heroes">The heroes' ids. 0 is an empty slot.</param>
    public static bool IsMixed(IEnumerable<int> heroes) => heroes.Count(FightsFromAfar) >= 2;

    public static bool FightsFromAfar(int hero) => Tov_Data.Instance.GetHeroParam(hero)?.range > CloseRange;

    /// <summary>
    /// How well a squad does in duels for its power, as a factor. It is the geometric mean of its heroes' factors, so that one very good hero doesn't hide four
    /// weak ones, and a little higher or lower if the hero in the first slot leads well or badly.
    /// </summary>
    /// <param name="heroes">The heroes' ids by slot. 0 is an empty one.</param>
    public static float DuelFactor(int[] heroes)
    {
        const float FirstSlot = 0.06f;
        CharacterData.Param?[] rows = [.. heroes.Select(Tov_Data.Instance.GetHeroParam)];
        float mean = MathF.Exp(rows.OfType<CharacterData.Param>().Select(static hero => MathF.Log(hero.duel)).DefaultIfEmpty(0).Average());
        return mean * (1 + (FirstSlot * (rows.FirstOrDefault()?.lead ?? 0)));
    }

    /// <summary>The stars for the threat of another player's squad: 1 if the own one is clearly stronger, 3 if the other one is, and otherwise 2.</summary>
    /// <param name="own">The power of the own squad, times its <see cref="DuelFactor"/>.</param>
    /// <param name="other">The same of the other one.</param>
    public static int Threat(float own, float other) => own >= other * ClearlyStronger ? 1 : other >= own * ClearlyStronger ? 3 : 2;

    public static int Power(IEnumerable<Tov_InvenHeroData?> heroes) => heroes.Sum(static hero => hero?.battlePoint ?? 0);

    /// <summary>Whether a squad is so weak that it mostly loses a fight.</summary>
    /// <param name="power">The squad's power.</param>
    /// <param name="needed">The power for which the fight is made.</param>
    public static bool IsFarTooWeak(int power, int needed) => power < needed * FarTooWeak;

    /// <summary>The element that at least three of the heroes share, or -1.</summary>
    public static int SharedElement(IEnumerable<Tov_InvenHeroData?> heroes) =>
        SharedElement(heroes.OfType<Tov_InvenHeroData>().Select(static hero => hero.element));

    /// <inheritdoc cref="SharedElement(IEnumerable{Tov_InvenHeroData?})"/>
    /// <param name="elements">The heroes' elements.</param>
    public static int SharedElement(IEnumerable<int> elements) => elements
        .CountBy(static element => element)
        .Where(static element => element.Value >= NeededForBonus)
        .Select(static element => element.Key)
        .FirstOrDefault(-1);
}
