namespace Hollin.TovRPG;

/// <summary>
/// Works out how strong the heroes of one player are: attack plus a tenth of the health, with overpower, equipment, airship and old friends. Client and
/// server both use it.
/// </summary>
public sealed class BattlePoints(HeroOwner owner)
{
    /// <summary>The bonus for a squad of one element belongs to a battle and doesn't count here.</summary>
    private readonly HeroOwner owner = owner with { SharesElement = false };

    /// <summary>The unit on which the heroes are measured, one after the other.</summary>
    private readonly Tov_Soldier_Hero unit = new();

    /// <summary>How strong a hero is.</summary>
    /// <param name="hero">The hero's record.</param>
    /// <param name="bonus">What a mode adds, for the power in that mode; null for the usual power.</param>
    public int Of(Tov_InvenHeroData hero, IHeroBonus? bonus = null)
    {
        // A promotion counts at once here, although in battle it only does so from the next level on.
        var statistics = new HeroStatistics(unit, hero, owner) { CountsPromotion = true };
        statistics.Begin();
        bonus?.Strengthen(statistics);
        statistics.AddBonuses();
        float hiddenWorth = 0;
        if (bonus != null)
        {
            Tov_Nation nation = SquadElements.Of(hero.heroId);
            bonus.Add(statistics, nation);
            hiddenWorth = bonus.HiddenWorth(nation);
        }

        return (int)MathF.Round((unit.status.attack + (unit.status.health / 10)) * (1 + hiddenWorth));
    }
}
