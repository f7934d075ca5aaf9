using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

/// <summary>A hit that has reached a hero. Of several in one frame only the last is noted, with the health that all of them have cost.</summary>
/// <param name="Time">The game's time.</param>
/// <param name="By">Who has struck, or null for a shock that hits everybody.</param>
/// <param name="Target">Who was struck.</param>
/// <param name="Info">What the target was told of the hit.</param>
/// <param name="Lost">The health that it has cost, which is nothing if the target has dodged.</param>
/// <param name="Push">How far it pushes the target over the ground.</param>
internal sealed record Hit(float Time, Tov_Soldier? By, Tov_Soldier_Hero Target, Tov_DamageInfo Info, float Lost, float Push)
{
    /// <summary>The damage without what an element does more to the one that it beats.</summary>
    public float Damage => By != null && Tov_Soldier_Hero.Beats(By.unit.nation, Target.unit.nation) ? Info.damage / (1 + Tov_Soldier_Hero.ElementBonus) : Info.damage;

    public bool IsCritical => Info.hitType == Tov_HitType.Critical;
}

/// <summary>A condition that a hero has had, and the time from its beginning to its end.</summary>
internal sealed record ConditionSpan(Tov_Soldier_Hero Hero, Tov_Condition Condition, float Begin)
{
    public float Seconds { get; set; }
}

/// <summary>
/// A duel of heroes at half health who never die, watched in every frame. It begins in peace: nobody attacks, casts or uses passive skills until the test
/// allows it. So whatever happens comes from the one thing that is tested.
/// </summary>
internal sealed class Sparring : IDisposable
{
    /// <summary>The full health of each hero, which no blow can take at once.</summary>
    public const float FullHealth = 1e6f;

    private const float Never = 1e6f;

    /// <summary>A moment that never comes.</summary>
    private const Tov_PassiveCheckType NoMoment = (Tov_PassiveCheckType)(-1);

    /// <summary>The slots of the passive skills.</summary>
    private static readonly int[] PassiveSlots = [Tov_SkillManager.Passive, Tov_SkillManager.SecondPassive];

    private static readonly Tov_Condition[] Conditions = [.. Enum.GetValues<Tov_Condition>().Where(static condition => condition != Tov_Condition.None)];

    private readonly Stage stage;
    private readonly Dictionary<Tov_Soldier_Hero, Tov_DamageInfo?> lastHits = [];
    private readonly Dictionary<(Tov_Soldier_Hero, Tov_Condition), ConditionSpan> running = [];

    private readonly List<(Tov_Soldier_Hero Hero, float Time)> casts = [];

    /// <summary>The heroes' own seconds between two attacks, and those that a skill takes to charge.</summary>
    private readonly Dictionary<Tov_Soldier_Hero, (float Agility, float Cooldown)> own = [];

    /// <summary>The heroes' numbers without any condition.</summary>
    private readonly Dictionary<Tov_Soldier_Hero, Tov_UnitStatus> normal = [];

    /// <param name="duel">Who fights, and with what.</param>
    /// <param name="passive">The id of the passive skill that the first hero of the player's squad keeps. All others never act.</param>
    public Sparring(DuelTrial duel, int passive = 0)
    {
        stage = new Stage(new StageSetup { ContentFolder = Playing.Content, Seed = 1 });
        duel.Begin(stage);
        stage.RunUntil(static () => Tov_SceneController.Instance.bStart);
        Squad = HeroesOf(Tov_SideLayer.Player);
        Rivals = HeroesOf(Tov_SideLayer.Enemy);
        foreach (Tov_Soldier_Hero hero in Everybody)
        {
            StopPassives(hero, kept: hero == Squad[0] ? passive : 0);
            own.Add(hero, (hero.status.agility, hero.maxCool));
            hero.originalStatus.health = FullHealth;
            Health[hero] = FullHealth / 2;
            lastHits[hero] = hero.getDamageInfo;
            normal[hero] = hero.status.Clone();
            Calm(hero);
        }

        foreach (Tov_SideLayer side in (ReadOnlySpan<Tov_SideLayer>)[Tov_SideLayer.Player, Tov_SideLayer.Enemy])
        {
            Array.ForEach(Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.SOLDIER), static soldier => soldier.GetDamage(FullHealth));
        }
    }

    /// <summary>Gives the player's first hero equipment that has nothing but one option. Each of the pieces brings an equal part of it.</summary>
    public static void Wear(Tov_UserInfo player, EquipOption option, float amount)
    {
        Tov_InvenHeroData hero = player.heroInven.GetItems().First();
        for (int place = 0; place < hero.equipInvenKey.Length; place++)
        {
            var piece = new Tov_InvenEquipData { invenKey = place + 1, element = -1, type = place, option = [(int)option], levelPlus = [0], count = 1 };
            piece.value[0] = amount / hero.equipInvenKey.Length;
            player.equipInven.AddItem(piece, countup: false);
            hero.equipInvenKey[place] = piece.invenKey;
        }
    }

    public Tov_Soldier_Hero[] Squad { get; }

    public Tov_Soldier_Hero[] Rivals { get; }

    public IEnumerable<Tov_Soldier_Hero> Everybody => [.. Squad, .. Rivals];

    /// <summary>The health that each hero has again in every frame.</summary>
    public Dictionary<Tov_Soldier_Hero, float> Health { get; } = [];

    public List<Hit> Hits { get; } = [];

    /// <summary>All conditions so far. Those that haven't ended yet last until now.</summary>
    public List<ConditionSpan> ConditionSpans { get; } = [];

    /// <summary>The health that each hero was given back.</summary>
    public Dictionary<Tov_Soldier_Hero, float> Healed { get; } = [];

    /// <summary>The health that each hero has lost by anything but hits, such as thorns.</summary>
    public Dictionary<Tov_Soldier_Hero, float> Hurt { get; } = [];

    /// <summary>The seconds by which each hero's skill has charged faster than the time goes.</summary>
    public Dictionary<Tov_Soldier_Hero, float> Charged { get; } = [];

    /// <summary>The times at which a hero has begun to cast.</summary>
    public float[] CastsOf(Tov_Soldier_Hero hero) => [.. casts.Where(cast => cast.Hero == hero).Select(static cast => cast.Time)];

    /// <summary>Keeps heroes from attacking and casting.</summary>
    public void Calm(params IEnumerable<Tov_Soldier_Hero> heroes)
    {
        foreach (Tov_Soldier_Hero hero in heroes)
        {
            hero.maxCool = Never;
            SetAgility(hero, Never);
        }
    }

    /// <summary>Lets heroes attack as often as they would.</summary>
    public void AllowAttacks(params IEnumerable<Tov_Soldier_Hero> heroes)
    {
        foreach (Tov_Soldier_Hero hero in heroes)
        {
            SetAgility(hero, own[hero].Agility);
        }
    }

    /// <summary>Lets heroes cast as often as they would, for the first time at once.</summary>
    public void AllowSkills(params IEnumerable<Tov_Soldier_Hero> heroes)
    {
        foreach (Tov_Soldier_Hero hero in heroes)
        {
            hero.skillCool = hero.maxCool = own[hero].Cooldown;
        }
    }

    /// <summary>Runs the fight for some game seconds.</summary>
    /// <param name="seconds">The most seconds.</param>
    /// <param name="until">Ends the run earlier when it is true.</param>
    public void Run(float seconds, Func<bool>? until = null)
    {
        for (float end = stage.Clock.Time + seconds; stage.Clock.Time < end && until?.Invoke() != true;)
        {
            foreach (Tov_Soldier_Hero hero in Everybody)
            {
                hero.status.health = Health[hero];
            }

            var before = Everybody.ToDictionary(static hero => hero, static hero => (IsCasting: hero.castSkill, Charge: hero.skillCool));
            stage.Outside.Wait();
            stage.RunFrame();
            foreach (Tov_Soldier_Hero hero in Everybody)
            {
                NoteHealth(hero);
                NoteConditions(hero);
                if (hero.castSkill && !before[hero].IsCasting)
                {
                    casts.Add((hero, stage.Clock.Time));
                }

                float gain = hero.skillCool - before[hero].Charge - stage.Clock.Delta;
                Charged[hero] = Charged.GetValueOrDefault(hero) + Math.Max(0, gain);
            }
        }
    }

    public void Dispose() => stage.Dispose();

    private static Tov_Soldier_Hero[] HeroesOf(Tov_SideLayer side) =>
        [.. Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO).OfType<Tov_Soldier_Hero>()];

    /// <summary>Lets a hero's passive skills wait for ever, but for one.</summary>
    private static void StopPassives(Tov_Soldier_Hero hero, int kept)
    {
        foreach (int slot in PassiveSlots)
        {
            if (hero.skillMan!.GetSkillObject(slot)?.Get<Tov_PassiveSkill>() is { } skill && skill.id != kept)
            {
                skill.checkType = NoMoment;
            }
        }
    }

    private void SetAgility(Tov_Soldier_Hero hero, float agility)
    {
        hero.status.agility = normal[hero].agility = agility;
    }

    private void NoteHealth(Tov_Soldier_Hero hero)
    {
        float change = hero.status.health - Health[hero];
        if (change > 0)
        {
            Healed[hero] = Healed.GetValueOrDefault(hero) + change;
        }

        // A unit keeps a new record of each hit.
        if (hero.getDamageInfo is { } info && info != lastHits[hero])
        {
            lastHits[hero] = info;
            float push = hero.knockbackPos == default ? 0 : Math.Abs(hero.knockbackPos.X - hero.Node.Position.X);
            Hits.Add(new Hit(stage.Clock.Time, info.soldier, hero, info, -change, push));
        }
        else if (change < 0)
        {
            Hurt[hero] = Hurt.GetValueOrDefault(hero) - change;
        }
    }

    private void NoteConditions(Tov_Soldier_Hero hero)
    {
        foreach (Tov_Condition condition in Conditions)
        {
            if (!Has(hero, condition))
            {
                running.Remove((hero, condition));
                continue;
            }

            if (!running.TryGetValue((hero, condition), out ConditionSpan? span))
            {
                running.Add((hero, condition), span = new ConditionSpan(hero, condition, stage.Clock.Time));
                ConditionSpans.Add(span);
            }

            span.Seconds = stage.Clock.Time - span.Begin;
        }
    }

    /// <summary>
    /// Whether a hero is in a condition. Numbers that are better than usual count as one, too, and so does a slow walk without the sign for it.
    /// </summary>
    private bool Has(Tov_Soldier_Hero hero, Tov_Condition condition)
    {
        Tov_UnitStatus usual = normal[hero];
        return hero.conditionManager.CheckCondition(condition) || condition switch
        {
            Tov_Condition.AtkUp => hero.status.attack > 1.01f * usual.attack,
            Tov_Condition.AgilityUp => hero.status.agility < 0.99f * usual.agility,
            Tov_Condition.Evasion => hero.status.evasion > usual.evasion + 0.001f,
            Tov_Condition.Slow => hero.status.speed < 0.99f * usual.speed,
            _ => false,
        };
    }
}
