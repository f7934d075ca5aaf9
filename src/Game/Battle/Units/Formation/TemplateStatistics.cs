namespace Hollin.TovRPG;

/// <summary>
/// How a formation counts that has no rules of its own: bonuses are measured by the template's numbers, and overpower comes on top of the
/// hero's own.
/// </summary>
internal sealed class TemplateStatistics(Tov_Soldier_Hero hero, Tov_InvenHeroData data, HeroOwner owner) : HeroStatistics(hero, data, owner)
{
    protected override void Overpower(OverpowerData.Param row)
    {
        Status.attack += Status.attack * row.attack;
        Status.health += Status.health * row.health;
    }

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
                Status.addElementDamage -= value;
                break;
            default:
                base.AddOption(option, value);
                break;
        }
    }

    protected override void AddFriend(int place, float value)
    {
        switch (place)
        {
            case 4:
                Status.criticalChance += Reference.criticalChance * value;
                break;
            case 5:
                Status.evasion += Reference.evasion * value;
                break;
            default:
                base.AddFriend(place, value);
                break;
        }
    }
}
