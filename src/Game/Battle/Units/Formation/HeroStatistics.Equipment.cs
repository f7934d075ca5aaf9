namespace Hollin.TovRPG;

// What equipment does for a hero.
public partial class HeroStatistics
{
    /// <summary>The part by which a piece of the hero's own element gives more attack and health.</summary>
    public const float OwnElementBonus = 0.2f;

    // Passive skills that equipment brings. No piece of the game has the first one.
    private const int LifestealSkill = 2002;
    private const int ThornsSkill = 2027;

    private void AddEquipment()
    {
        foreach (int key in data.equipInvenKey)
        {
            if (key <= 0 || owner.Equipment(key) is not { } piece)
            {
                continue;
            }

            // The options open one after the other, so none counts after the first closed one.
            int options = Math.Min(piece.option.Length, piece.value.Length);
            for (int i = 0; i < options && piece.IsOpen(i); i++)
            {
                var option = (EquipOption)piece.option[i];
                bool grows = i < Tov_InvenEquipData.BaseOptions && option is (EquipOption.Attack or EquipOption.Health);
                AddOption(option, grows ? GrownValue(piece, i) : piece.value[i]);
            }
        }
    }

    /// <summary>A piece's base attack or health at its level, with the bonus of the element.</summary>
    private float GrownValue(Tov_InvenEquipData piece, int i)
    {
        float growth = i < piece.levelPlus.Length ? piece.level * piece.levelPlus[i] : 0;
        float value = piece.value[i] + growth;
        return piece.element == data.element ? value * (1 + OwnElementBonus) : value;
    }

    /// <summary>
    /// Adds what an option brings. For agility, defence and the skill's charge, the value is a part of the hero's own number. All other values are added as
    /// they are.
    /// </summary>
    protected virtual void AddOption(EquipOption option, float value)
    {
        switch (option)
        {
            case EquipOption.Attack:
                Status.attack += value;
                break;
            case EquipOption.Health:
                Status.health += value;
                break;
            case EquipOption.Agility:
                // The number is the time between two attacks, so it falls.
                Status.agility -= Reference.agility * value;
                break;
            case EquipOption.Defence:
                Status.defence += Reference.defence * value;
                break;
            case EquipOption.CriticalChance:
                Status.criticalChance += value;
                break;
            case EquipOption.Evasion:
                Status.evasion += value;
                break;
            case EquipOption.SkillDamage:
                Status.addSkillDamage += value;
                break;
            case EquipOption.CriticalDamage:
                Status.criticalHit += value;
                break;
            case EquipOption.Damage:
                Status.addDamage += value;
                break;
            case EquipOption.DamageReduction:
                Status.reduceDamage += value;
                break;
            case EquipOption.ElementDamage:
                Status.addElementDamage += value;
                break;
            case EquipOption.ElementReduction:
                Status.reduceElemnetDamage += value;
                break;
            case EquipOption.Lifesteal:
                hero.skillMan?.SetEquipPassiveSkill(LifestealSkill, value, Tov_PassiveCheckType.Strike);
                break;
            case EquipOption.Thorns:
                hero.skillMan?.SetEquipPassiveSkill(ThornsSkill, value, Tov_PassiveCheckType.BeAttacked);
                break;
            case EquipOption.Cooldown:
                ShortenCoolTime(value);
                break;
            case EquipOption.KnockbackResistance:
                Status.regKnockBack += value;
                break;
            case >= EquipOption.FirstResistance and <= EquipOption.LastResistance:
                // The options stand in the order of the conditions, each of which has a bit of its own.
                hero.Resist((Tov_AntiCondition)(1 << (option - EquipOption.FirstResistance)), value);
                break;
        }
    }
}
