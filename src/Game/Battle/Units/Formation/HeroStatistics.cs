using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Works out the numbers of a hero's unit from the hero's record, in three steps: <see cref="Begin"/>, <see cref="AddBonuses"/> and <see
/// cref="End"/>. A mode adds its own rules between them. No bonus is measured by a number that another bonus has changed, so their order doesn't
/// matter.
/// </summary>
public partial class HeroStatistics(Tov_Soldier_Hero hero, Tov_InvenHeroData data, HeroOwner owner)
{
    /// <summary>The part by which all heroes of a squad gain attack and health if <see cref="SquadRules.NeededForBonus"/> of them share an element.</summary>
    private const float SharedElementBonus = 0.1f;

    /// <summary>The seconds that the hero's skill takes to charge. Reductions are parts of the full time.</summary>
    private float coolTime;

    /// <summary>
    /// Whether bonuses on defence are parts of the defence that the hero's level gives. Otherwise they are parts of the template's, which is the same
    /// at all levels. Each mode is balanced with its own choice.
    /// </summary>
    public bool MeasuresDefence { get; init; }

    /// <summary>
    /// Whether a promotion raises the numbers at once, as on the hero's page, so that the player sees what it brings. In battle it does so with the
    /// next level.
    /// </summary>
    public bool CountsPromotion { get; init; }

    /// <summary>The hero's numbers, to which all bonuses are added.</summary>
    public Tov_UnitStatus Status => hero.status;

    /// <summary>
    /// The numbers of which bonuses are parts. In the end they hold the hero's full attack and health, and with <see cref="MeasuresDefence"/> the full defence.
    /// </summary>
    public Tov_UnitStatus Reference => hero.originalStatus;

    /// <summary>Takes all three steps, for a mode without rules of its own.</summary>
    public void Apply()
    {
        Begin();
        AddBonuses();
        End();
    }

    /// <summary>Sets attack, health and defence of a hero at a level, counted from 0.</summary>
    public static void SetLevel(Tov_UnitStatus status, CharacterData.Param row, int level)
    {
        // Above the last band each level adds as much as in that band.
        int band = Math.Min(Tov_Data.Instance.HeroLevelGrade(level), row.attack.Length - 1);
        int levelsInBand = band > 0 ? level - row.maxLevel[band - 1] : level;
        SetBand(status, row, band, levelsInBand);
    }

    /// <summary>
    /// The level band that a hero's page shows, and the levels that the hero has gained in it. On the last level of a band a promotion opens the next one, so
    /// the page already counts from that level on. If the first band ends with the 10th level, the page shows a hero on the 12th with 2 levels of the second
    /// band. In a battle it has only 1.
    /// </summary>
    public static (int Band, int Levels) ShownBand(Tov_InvenHeroData hero, CharacterData.Param row)
    {
        int reached = Math.Max(Tov_Data.Instance.HeroLevelGrade(hero.level), hero.grade);
        int band = Math.Min(reached, row.attack.Length - 1);
        int firstLevel = band > 0 ? row.maxLevel[band - 1] - 1 : 0;
        return (band, Math.Max(0, hero.level - firstLevel));
    }

    /// <summary>Sets the numbers at the beginning of a level band, and adds those of some levels within it.</summary>
    public static void SetBand(Tov_UnitStatus status, CharacterData.Param row, int band, int levels)
    {
        band = Math.Clamp(band, 0, row.attack.Length - 1);
        status.attack = row.attack[band] + (row.attackPlus[band] * levels);
        status.health = row.health[band] + (row.healthPlus[band] * levels);
        status.defence = row.defence[band] + (row.defencePlus[band] * levels);
    }

    /// <summary>Sets the numbers that follow from level, overpower steps and skills.</summary>
    public void Begin()
    {
        hero.invenKey = data.invenKey;
        hero.grade = data.grade;
        hero.level = data.level;
        hero.enhancement = data.overpower;
        if (Tov_Data.Instance.GetHeroParam(data.heroId) is not { } row)
        {
            Log.Error($"Hero {data.heroId} stands in no table and keeps its template's numbers");
        }
        else if (CountsPromotion)
        {
            (int band, int levels) = ShownBand(data, row);
            SetBand(Status, row, band, levels);
        }
        else
        {
            SetLevel(Status, row, data.level);
        }

        if (data.overpower > 0 && Tov_Data.Instance.GetOverPowerParam(data.heroId, data.overpower - 1) is { } overpower)
        {
            Overpower(overpower);
        }

        hero.skillMan?.SetSkillLevel(hero);

        // Here it is the full time. Each reduction is taken off by itself, and End gives the hero what is left.
        coolTime = hero.maxCool;
    }

    /// <summary>Adds the bonuses of lanterns, equipment, old friends and the squad's element.</summary>
    public void AddBonuses()
    {
        Measure();
        AddLanterns();
        AddEquipment();
        AddFriends();
        if (owner.SharesElement)
        {
            AddAttack(SharedElementBonus);
            AddHealth(SharedElementBonus);
        }
    }

    /// <summary>Makes the result the hero's full numbers, and gives the hero its place on the battle's screen.</summary>
    public void End()
    {
        CopyToReference();
        hero.maxCool = coolTime;
        hero.SetHPUI();
        Tov_SceneController.Instance.SetHero(hero);
    }

    // Each bonus is a part of the number by which it is measured.

    public void AddAttack(float part) => Status.attack += Reference.attack * part;

    public void AddHealth(float part) => Status.health += Reference.health * part;

    public void ShortenCoolTime(float part) => coolTime -= hero.maxCool * part;

    protected virtual void Overpower(OverpowerData.Param row)
    {
        Status.attack *= row.attack;
        Status.health *= row.health;
    }

    /// <summary>Remembers the numbers of this moment, since all bonuses are measured by them.</summary>
    protected virtual void Measure() => CopyToReference();

    private void CopyToReference()
    {
        Reference.attack = Status.attack;
        Reference.health = Status.health;
        if (MeasuresDefence)
        {
            Reference.defence = Status.defence;
        }
    }

    /// <summary>
    /// Adds the lantern's bonus. Its levels raise attack and health in turn. At each level the table has the sum for the one that this level raises, so the sum
    /// for the other stands one level before.
    /// </summary>
    private void AddLanterns()
    {
        int level = owner.Lanterns.ElementAtOrDefault(data.element);

        // The level with which a lantern begins costs no point and gives no bonus.
        if (Tov_Data.Instance.GetFlyShipSkillData(data.element, level) is not { point: >= 1 } now)
        {
            return;
        }

        float before = Tov_Data.Instance.GetFlyShipSkillData(data.element, level - 1)?.totalValue ?? 0;
        AddAttack(now.RaisesAttack ? now.totalValue : before);
        AddHealth(now.RaisesAttack ? before : now.totalValue);
    }

    private void AddFriends()
    {
        Tov_Data tables = Tov_Data.Instance;
        if (tables.GetRelationData(data.heroId) is not { } friends)
        {
            return;
        }

        for (int place = 0; place < Math.Min(data.relationShip.Length, friends.relationId.Length); place++)
        {
            if (owner.FriendBand(data.relationShip[place]) is not { } band || tables.GetHeroParam(friends.relationId[place]) is not { } friend)
            {
                continue;
            }

            // The table counts the places from 1.
            float[]? bonuses = tables.GetRelationAbilityData(friend.Rarity, place + 1)?.grade;
            if (bonuses is { Length: > 0 })
            {
                AddFriend((FriendBonus)place, bonuses[Math.Min(band, bonuses.Length - 1)]);
            }
        }
    }

    protected virtual void AddFriend(FriendBonus bonus, float value)
    {
        switch (bonus)
        {
            case FriendBonus.Attack:
                AddAttack(value);
                break;
            case FriendBonus.Health:
                AddHealth(value);
                break;
            case FriendBonus.Agility:
                // Agility is the time between two attacks, so less is better.
                Status.agility -= Reference.agility * value;
                break;
            case FriendBonus.Defence:
                Status.defence += Reference.defence * value;
                break;
            case FriendBonus.CriticalChance:
                Status.criticalChance += value;
                break;
            case FriendBonus.Evasion:
                Status.evasion += value;
                break;
            case FriendBonus.SkillDamage:
                Status.addSkillDamage += value;
                break;
            case FriendBonus.Cooldown:
                ShortenCoolTime(value);
                break;
        }
    }

    /// <summary>The bonus of an old friend, by the friend's place in the table. Heroes have four friends at most, so the last four don't come up.</summary>
    protected enum FriendBonus
    {
        Attack,
        Health,
        Agility,
        Defence,
        CriticalChance,
        Evasion,
        SkillDamage,
        Cooldown,
    }
}
