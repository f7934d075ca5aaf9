using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets one hero skill play at a time, across both sides. In duels (arena and guild war) everybody queues, and the screen shows the queue.
/// In all other battles only enemies do: the player's heroes cast at once, or as soon as the playing skill is over.
/// </summary>
public sealed class Tov_SkillCastManager
{
    /// <summary>Seconds after which a cast counts as lost, at the usual speed. The longest skill takes about four.</summary>
    private const float LongestCast = 8;

    /// <summary>The lowest speed for which the others wait longer, as a part of the usual one.</summary>
    private const float SlowestCast = 0.1f;

    /// <summary>
    /// The heroes who wait, the next one first. Heroes who can't cast at present stand behind all others, and a hero whose turn has come stays in
    /// front until its skill is over.
    /// </summary>
    public List<CastSkill> skillQueueList = [];

    /// <summary>The player's hero whose turn comes next.</summary>
    public Tov_Soldier_Hero? playerSkillHero;

    /// <summary>The player's hero whose turn comes after that.</summary>
    public Tov_Soldier_Hero? nextSkillHero;

    /// <summary>Runs at the end of each cast and gets the hero, or null if it was a hero of the player who could cast at once.</summary>
    public Action<Tov_Soldier_Hero?>? actionSkillEnd;

    /// <summary>Whether a hero casts now, of either side.</summary>
    public bool skillCasting;

    /// <summary>Whether that hero comes from the queue. In duels it may be one of the player's, in spite of the name.</summary>
    public bool enemySkill;

    /// <summary>Whether a hero of the player casts or waits without the queue. In duels there is no such hero.</summary>
    public bool playerSkill;

    /// <summary>The time at which the present skill began.</summary>
    public float skillCastTime;

    /// <summary>The hero who casts now.</summary>
    private Tov_Soldier_Hero? caster;

    /// <summary>Whether that hero had to wait for its turn, in the queue or as <see cref="playerSkillHero"/>.</summary>
    private bool hasCasterWaited;

    public bool IsCasting => skillCasting;

    public List<CastSkill> QueueList => skillQueueList;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    private static Tov_GameUI? Screen => Conductor.gameUI;

    private static bool IsDuel => Conductor.sceneGameType is Tov_SceneGameType.PVP or Tov_SceneGameType.War;

    /// <summary>The part of a duel's screen that shows the queue.</summary>
    private static ISkillOrder? Order => IsDuel ? Screen?.Node.GetBelow<ISkillOrder>(inactiveToo: true) : null;

    /// <summary>Lets a hero cast at once or wait for its turn.</summary>
    /// <param name="hero">The hero, whose skill is charged.</param>
    /// <param name="player">Whether it is one of the player's.</param>
    public void PushSkill(Tov_Soldier_Hero hero, bool player)
    {
        bool isDuel = IsDuel;
        if (isDuel && Conductor.bWillEnd)
        {
            // The queue was emptied when the duel was decided, and stays empty.
            return;
        }

        if (isDuel || player)
        {
            Screen?.SkillReady(hero);
        }

        if (isDuel || !player)
        {
            AddSkillList(new CastSkill { hero = hero, isStiff = hero.conditionManager.IsNoSkill() });
        }
        else if (skillCasting)
        {
            Park(hero);
            Popups.Toast(Tov_Language.STR(MessageKey.SkillIsNext));
        }
        else if (hero.CastSkill())
        {
            playerSkill = true;
            SkillCasting(hero);
        }
        else
        {
            // The hero can't cast now, perhaps because it is frozen or silenced.
            Park(hero);
        }
    }

    /// <summary>Adds an entry to the queue: before all heroes who can't cast or, if its own hero can't, at the end.</summary>
    /// <returns>The entry's place, but 0 if it was added at the end. No caller uses it.</returns>
    public int AddSkillList(CastSkill entry)
    {
        int firstStiff = entry.isStiff ? -1 : skillQueueList.FindIndex(static other => other.isStiff);
        if (firstStiff < 0)
        {
            skillQueueList.Add(entry);
            return 0;
        }

        skillQueueList.Insert(firstStiff, entry);
        return firstStiff;
    }

    /// <summary>Lets the next hero cast if nobody else does. It is called in each frame.</summary>
    public void CheckSkillQueue()
    {
        if (skillCasting)
        {
            if (!IsCasterAtWork())
            {
                EndLostCast();
            }
        }
        else if (playerSkill)
        {
            CastParked();
        }
        else
        {
            CastQueued();
        }
    }

    /// <summary>Notes that a hero has begun to cast, and shows it.</summary>
    public void SkillCasting(Tov_Soldier_Hero hero)
    {
        skillCasting = true;
        skillCastTime = hero.Stage.Clock.Time;
        caster = hero;
        hero.castSkill = true;
        Screen?.SkillCast(hero);
        Conductor.Get<Tov_InGameUIManager>()?.SetSkillEffect(hero);
        hero.skillMan?.ActiveSkill()?.Aim();
    }

    /// <summary>Ends a hero's skill. If the call comes late, it must not end the skill of somebody else.</summary>
    public void SkillDone(Tov_Soldier hero)
    {
        if (skillCasting && caster == hero)
        {
            PopSkill();
        }
    }

    /// <summary>Ends the present skill, so that the next hero can cast.</summary>
    public void PopSkill()
    {
        skillCasting = false;
        if (enemySkill)
        {
            enemySkill = false;

            // A hero who has died meanwhile has already left the queue.
            if (skillQueueList.Count > 0 && skillQueueList[0].hero == caster)
            {
                skillQueueList.RemoveAt(0);

                // In other battles this would open the heroes' slots, although one of the heroes may still be waiting.
                if (IsDuel)
                {
                    Screen?.SkillEnd();
                }
            }
        }
        else if (playerSkill)
        {
            playerSkill = playerSkillHero != null;
            Screen?.SkillEnd();
        }

        Tov_Soldier_Hero? ended = hasCasterWaited ? caster : null;
        caster = null;
        hasCasterWaited = false;
        actionSkillEnd?.Invoke(ended);
    }

    /// <summary>
    /// Moves a hero behind all others when a condition such as a stun keeps it from casting. It is never the hero who casts now, since those get no such
    /// condition. While <see cref="playerSkill"/> is set the queue stays as it is, and those behind the hero wait until it can cast again.
    /// </summary>
    /// <returns>Always false. No caller uses it.</returns>
    public bool MoveBack(Tov_Soldier_Hero hero)
    {
        int place = playerSkill ? -1 : Find(hero);
        if (place >= 0)
        {
            Screen?.SkillBack(hero, place);
            skillQueueList.RemoveAt(place);
            skillQueueList.Add(new CastSkill { hero = hero, isStiff = true });
        }

        return false;
    }

    /// <summary>Moves a hero who can cast again before those who still can't. Nobody is killed, in spite of the name.</summary>
    public void AwakeKill(Tov_Soldier_Hero hero)
    {
        int place = Find(hero);
        if (place < 0)
        {
            return;
        }

        CastSkill entry = skillQueueList[place];
        entry.isStiff = false;
        ISkillOrder? order = Order;
        order?.ConditionAwake(place);
        int firstStiff = skillQueueList.FindIndex(startIndex: 0, count: place, static other => other.isStiff);
        if (firstStiff >= 0)
        {
            order?.ChangeSkillPos(place, firstStiff);
            skillQueueList.RemoveAt(place);
            skillQueueList.Insert(firstStiff, entry);
        }
    }

    /// <summary>Takes a dead hero out of the queue, in which it may stand several times.</summary>
    public void SkillHeroDead(Tov_Soldier_Hero hero)
    {
        for (int place = Find(hero); place >= 0; place = Find(hero))
        {
            Screen?.SkillRemove(place);
            skillQueueList.RemoveAt(place);
        }
    }

    /// <summary>Empties the queue at the end of the battle.</summary>
    public void SkillClear()
    {
        skillQueueList.Clear();
        playerSkill = enemySkill = skillCasting = hasCasterWaited = false;
        playerSkillHero = nextSkillHero = caster = null;
    }

    private int Find(Tov_Soldier_Hero hero) => skillQueueList.FindIndex(entry => entry.hero == hero);

    /// <summary>Lets a hero of the player wait. There is room for two, and another one takes the place of the second.</summary>
    private void Park(Tov_Soldier_Hero hero)
    {
        playerSkill = true;
        if (playerSkillHero == null || playerSkillHero == hero)
        {
            playerSkillHero = hero;
        }
        else
        {
            nextSkillHero = hero;
        }
    }

    /// <summary>Lets the second parked hero take the place of the first.</summary>
    private void MoveUpParked()
    {
        playerSkillHero = nextSkillHero;
        nextSkillHero = null;
    }

    /// <summary>Lets the player's waiting hero cast, or forgets it if it has died.</summary>
    private void CastParked()
    {
        if (playerSkillHero is not { isDead: false } hero || !hero.Exists())
        {
            MoveUpParked();
            playerSkill = playerSkillHero != null;
            Screen?.SkillEnd();
        }
        else if (TryCast(hero))
        {
            MoveUpParked();
            hasCasterWaited = true;
            SkillCasting(hero);
        }
    }

    /// <summary>
    /// Lets the first hero of the queue cast who needn't wait. The hero first moves to the front, where <see cref="PopSkill"/> looks for it.
    /// </summary>
    private void CastQueued()
    {
        int place = skillQueueList.FindIndex(static entry => !MustWait(entry));
        if (place < 0)
        {
            return;
        }

        CastSkill entry = skillQueueList[place];
        if (place > 0)
        {
            Order?.ChangeSkillPos(place, to: 0);
            skillQueueList.RemoveAt(place);
            skillQueueList.Insert(0, entry);
        }

        // A dead hero who will come back to life keeps its turn, and the others wait for it.
        if (entry.hero is not { } hero || !hero.Exists() || hero is { isDead: true, isRevive: false })
        {
            Screen?.SkillEnd();
            skillQueueList.RemoveAt(0);
        }
        else if (TryCast(hero))
        {
            enemySkill = hasCasterWaited = true;
            SkillCasting(hero);
        }
    }

    /// <summary>
    /// Whether an entry must wait: its hero can't cast, or the skill would reach nobody yet. Dead heroes don't wait, so that they leave the queue.
    /// </summary>
    private static bool MustWait(CastSkill entry) =>
        entry.isStiff || (entry.hero is { isDead: false } hero && hero.Exists() && !hero.SkillFindsTarget);

    /// <summary>Lets a hero begin to cast, and returns whether it does. One who is just reacting to a hit tries again in the next frame.</summary>
    private static bool TryCast(Tov_Soldier_Hero hero) => hero.sfsm.curStateName != "Hit" && hero.CastSkill();

    /// <summary>Whether the hero whose turn it is still casts. One who was slowed before takes longer.</summary>
    private bool IsCasterAtWork() => caster.Exists() && caster is { castSkill: true, isDead: false }
        && (caster.Stage.Clock.Time - skillCastTime) * Math.Clamp(caster.anim.Speed, SlowestCast, 1) < LongestCast;

    /// <summary>Ends a cast whose hero is gone or whose animation has never come to its end, so that the others don't wait for ever.</summary>
    private void EndLostCast()
    {
        Tov_Soldier_Hero? lost = caster.Exists() ? caster : null;
        if (lost is { isDead: false, castSkill: true })
        {
            Log.Warn($"The skill of {lost.Node.Path} never ended");
            lost.SkillEnd();
        }
        else if (lost != null)
        {
            lost.castSkill = lost.inAttack = false;
        }

        // If the hero could still end its skill, that has already ended the cast here.
        if (skillCasting)
        {
            PopSkill();
        }

        // The clip would have done this at the end of the skill.
        Conductor.ChangeSceneColor(1, 1, 1, 1);
        Tov_UnitManager.Instance.ChangeUnitColor(except: null, Colour.White, DimmedSides.Both);
    }

    /// <summary>Nothing uses it at present.</summary>
    public bool isPlayerSkillWait;

    /// <summary>A hero in the queue.</summary>
    public sealed class CastSkill
    {
        public Tov_Soldier_Hero? hero;

        /// <summary>
        /// Whether the hero can't cast, as <see cref="Tov_ConditionManager.IsNoSkill"/> says. Then it waits behind all others. Unlike <see
        /// cref="Tov_ConditionManager.IsStiff"/> this includes heroes who are only silenced.
        /// </summary>
        public bool isStiff;
    }
}

/// <summary>The part of a duel's screen that shows the queue, in the same order.</summary>
public interface ISkillOrder
{
    /// <summary>Shows that the hero at this place can cast again.</summary>
    void ConditionAwake(int index);

    void ChangeSkillPos(int from, int to);
}
