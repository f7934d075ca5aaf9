namespace Hollin.TovRPG;

/// <summary>
/// Works out the numbers of a hero in a plain <see cref="Tov_Formation"/>. Reserved: no map uses one, so these rules have never been balanced. Bonuses are
/// parts of the template's numbers, and the factor of an overpower step is added to 1: with 1.1 the hero is 2.1 times as strong.
/// </summary>
internal sealed class TemplateStatistics(Tov_Soldier_Hero hero, Tov_InvenHeroData data, HeroOwner owner) : HeroStatistics(hero, data, owner)
{
    protected override void Overpower(OverpowerData.Param row)
    {
        Status.attack += Status.attack * row.attack;
        Status.health += Status.health * row.health;
    }

    /// <summary>Does nothing, so that bonuses stay parts of the template's numbers. Other formations measure them by the numbers of the hero's level.</summary>
    protected override void Measure()
    {
    }

    protected override void AddOption(EquipOption option, float value)
    {
        switch (option)
        {
            case EquipOption.CriticalChance:
                AddCriticalChance(value);
                break;
            case EquipOption.Evasion:
                AddEvasion(value);
                break;
            case EquipOption.ElementReduction:
                // It is a rule of such formations that the option protects from nothing, and lowers the wearer's own bonus against weaker elements instead.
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
                AddCriticalChance(value);
                break;
            case FriendBonus.Evasion:
                AddEvasion(value);
                break;
            default:
                base.AddFriend(bonus, value);
                break;
        }
    }

    private void AddCriticalChance(float part) => Status.criticalChance += Reference.criticalChance * part;

    private void AddEvasion(float part) => Status.evasion += Reference.evasion * part;
}
