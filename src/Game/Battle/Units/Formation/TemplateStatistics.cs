namespace Hollin.TovRPG;

/// <summary>
/// Works out the numbers of a hero in a plain <see cref="Tov_Formation"/>. No map uses one at present, so these rules have never been balanced.
/// Bonuses are parts of the template's numbers, and the factor of an overpower step is added to 1: with 1.1 the hero is 2.1 times as strong.
/// </summary>
internal sealed class TemplateStatistics(Tov_Soldier_Hero hero, Tov_InvenHeroData data, HeroOwner owner) : HeroStatistics(hero, data, owner)
{
    protected override void Overpower(OverpowerData.Param row)
    {
        Status.attack += Status.attack * row.attack;
        Status.health += Status.health * row.health;
    }

    /// <summary>Keeps the template's numbers as the measure of all bonuses.</summary>
    protected override void Measure()
    {
    }

    protected override void AddOption(EquipOption option, float value)
    {
        switch (option)
        {
            case EquipOption.CriticalChance:
                Status.criticalChance += Reference.criticalChance * value;
                break;
            case EquipOption.Evasion:
                Status.evasion += Reference.evasion * value;
                break;
            case EquipOption.ElementReduction:
                // In such a formation the option protects from nothing. It lowers the wearer's own bonus against weaker elements instead.
                Status.addElementDamage -= value;
                break;
            default:
                base.AddOption(option, value);
                break;
        }
    }

    protected override void AddFriend(FriendBonus bonus, float value)
    {
        switch (bonus)
        {
            case FriendBonus.CriticalChance:
                Status.criticalChance += Reference.criticalChance * value;
                break;
            case FriendBonus.Evasion:
                Status.evasion += Reference.evasion * value;
                break;
            default:
                base.AddFriend(bonus, value);
                break;
        }
    }
}
