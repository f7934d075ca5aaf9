namespace Hollin.TovRPG;

// What equipment does for a hero.
public partial class HeroStatistics
{
    /// <summary>What a piece of the hero's own element adds to its base values.</summary>
    public const float OwnElementBonus = 0.2f;

    private void AddEquipment()
    {
        foreach (int key in data.equipInvenKey)
        {
            if (key <= 0 || owner.Equipment(key) is not { } piece)
            {
                continue;
            }

            // The two base values always count. Each second level opens one of the others.
            for (int i = 0; i < Math.Min(piece.option.Length, piece.value.Length) && (i < 2 || piece.level >= (2 * i) - 2); i++)
            {
                AddOption(piece.option[i], i < 2 && piece.option[i] is 1 or 2 ? BaseValue(piece, i) : piece.value[i]);
            }
        }
    }

    private float BaseValue(Tov_InvenEquipData piece, int i)
    {
        float value = piece.value[i] + (i < piece.levelPlus.Length ? piece.level * piece.levelPlus[i] : 0);
        return piece.element == data.element ? value * (1 + OwnElementBonus) : value;
    }

    protected virtual void AddOption(int code, float value)
    {
        switch (code)
        {
            case 1:
                Status.attack += value;
                break;
            case 2:
                Status.health += value;
                break;
            case 3:
                Status.agility -= Reference.agility * value;
                break;
            case 4:
                Status.defence += Reference.defence * value;
                break;
            case 5:
                Status.criticalChance += value;
                break;
            case 6:
                Status.evasion += value;
                break;
            case 7:
                Status.addSkillDamage += value;
                break;
            case 8:
                Status.criticalHit += value;
                break;
            case 9:
                Status.addDamage += value;
                break;
            case 10:
                Status.reduceDamage += value;
                break;
            case 11:
                Status.addElementDamage += value;
                break;
            case 12:
                Status.reduceElemnetDamage += value;
                break;
            case 13:
                hero.skillMan?.SetEquipPassiveSkill(2002, value, Tov_PassiveCheckType.Strike);
                break;
            case 14:
                hero.skillMan?.SetEquipPassiveSkill(2027, value, Tov_PassiveCheckType.BeAttacked);
                break;
            case 15:
                ShortenCoolTime(value);
                break;
            case 16:
                Status.regKnockBack += value;
                break;
            case >= 17 and <= 24:
                hero.Resist((Tov_AntiCondition)(1 << (code - 17)), value);
                break;
        }
    }
}
