using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the power and the element bonus of one of the player's squads. Its template is <c>interface/squad-strength</c>.</summary>
public sealed class SquadStrength : Component
{
    /// <summary>
    /// A squad with at least this many times the power of another player's is clearly stronger, and wins most of their fights. Below that, a fight is open.
    /// docs/balance.md has what was measured.
    /// </summary>
    private const float ClearlyStronger = 1.25f;

    public Text battlePoint;

    /// <summary>The sign that the squad has an element bonus.</summary>
    public Node elementOn;

    public Picture elementImg;
    public Text elementInfo;

    /// <summary>The squad's power.</summary>
    [State]
    public int curBattlePoint;

    /// <summary>What the next battle adds to the heroes, such as the cards of the war; null for nothing.</summary>
    [State]
    public IHeroBonus? bonus;

    public void Show(PlayerSquad squad)
    {
        curBattlePoint = bonus == null ? SquadRules.Power(squad.Heroes) : PowerWith(bonus, squad);
        battlePoint.Value = Format.Number(curBattlePoint);
        int element = SquadRules.SharedElement(squad.Heroes);
        elementOn.SetActive(element >= 0);
        if (element >= 0)
        {
            elementImg.Sprite = HeroBadges.Element(element);
            string name = Tov_Language.STR($"element_{element}");
            elementInfo.Value = Tov_Language.STR_C("value_popup_hero_element_info", Ink.OnDark, name);
        }
    }

    /// <summary>Says for which power a fight is made, and whether the squad is far too weak for it.</summary>
    /// <param name="needed">The power for which the fight is made.</param>
    /// <param name="squad">The squad that would go there.</param>
    /// <param name="warning">The colour in which a squad that is too weak reads it.</param>
    public static string Compare(int needed, PlayerSquad squad, string warning)
    {
        string power = Format.Number(needed);
        return SquadRules.IsFarTooWeak(SquadRules.Power(squad.Heroes), needed)
            ? $"<color={warning}>{Tov_Language.STR("value_power_far_too_weak", power)}</color>"
            : MadeFor(needed, squad);
    }

    /// <summary>Says for which power a fight is made. It was measured with mixed squads, so others read that too.</summary>
    /// <param name="needed">The power for which the fight is made.</param>
    /// <param name="squad">The squad that would go there.</param>
    public static string MadeFor(int needed, PlayerSquad squad)
    {
        bool isMixed = SquadRules.IsMixed(squad.Heroes.Select(static hero => hero?.heroId ?? 0));
        return Tov_Language.STR(isMixed ? "value_power_made_for" : "value_power_made_for_mixed", Format.Number(needed));
    }

    /// <summary>Says whether the player's squad or another player's is clearly stronger, or that the fight is open.</summary>
    /// <param name="threat">The stars of the arena's threat, which tell an open fight that is easier than most from a harder one.</param>
    public static string Odds(int ours, int theirs, int threat = 2) => Tov_Language.STR(threat switch
    {
        _ when ours >= theirs * ClearlyStronger => "value_odds_good",
        _ when theirs >= ours * ClearlyStronger => "value_odds_bad",
        1 => "value_odds_open_easier",
        3 => "value_odds_open_harder",
        _ => "value_odds_open",
    });

    private static int PowerWith(IHeroBonus bonus, PlayerSquad squad)
    {
        var points = new BattlePoints(HeroOwner.Player());
        return squad.Heroes.OfType<Tov_InvenHeroData>().Sum(hero => points.Of(hero, bonus));
    }
}
