using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the power and the element bonus of one of the player's squads. Its template is <c>interface/squad-strength</c>.</summary>
public sealed class SquadStrength : Component
{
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

    /// <summary>Says who will probably win a fight against another player's squad.</summary>
    /// <param name="threat">The stars of <see cref="SquadRules.Threat"/>.</param>
    public static string Odds(int threat) =>
        Tov_Language.STR(threat switch { 1 => "value_odds_good", 3 => "value_odds_bad", _ => "value_odds_open" });

    /// <summary>Says who will probably win and, if that isn't the one with clearly more power, why.</summary>
    /// <param name="ours">The power of the player's squad.</param>
    /// <param name="theirs">The power of the other squad.</param>
    /// <param name="threat">The stars of <see cref="SquadRules.Threat"/>.</param>
    public static string OddsAndReason(int ours, int theirs, int threat)
    {
        bool isSurprise = threat switch
        {
            1 => ours < theirs * SquadRules.ClearlyStronger,
            3 => theirs < ours * SquadRules.ClearlyStronger,
            _ => false,
        };
        return isSurprise ? $"{Odds(threat)} {Tov_Language.STR("value_odds_skills")}" : Odds(threat);
    }

    private static int PowerWith(IHeroBonus bonus, PlayerSquad squad)
    {
        var points = new BattlePoints(HeroOwner.Player());
        return squad.Heroes.OfType<Tov_InvenHeroData>().Sum(hero => points.Of(hero, bonus));
    }
}
