using Stagecraft;

namespace Hollin.TovRPG;

// The queue: of the enemies' heroes and, in duels, of all heroes.
public sealed partial class Tov_SkillCastManager
{
    /// <summary>
    /// The heroes who wait, the next one first. Heroes who can't cast at present usually stand behind all others; <see cref="MoveBack"/> says when not. And a
    /// hero whose turn has come stays in front until its skill is over.
    /// </summary>
    public List<CastSkill> skillQueueList = [];

    public List<CastSkill> QueueList => skillQueueList;

    /// <summary>The part of a duel's screen that shows the queue.</summary>
    private static ISkillOrder? Order => IsDuel ? Screen?.Node.GetBelow<ISkillOrder>(inactiveToo: true) : null;

    /// <summary>Adds an entry to the queue: before all heroes who can't cast or, if its own hero can't, at the end.</summary>
    public void AddSkillList(CastSkill entry)
    {
        int firstStiff = entry.isStiff ? -1 : skillQueueList.FindIndex(static other => other.isStiff);
        skillQueueList.Insert(firstStiff < 0 ? skillQueueList.Count : firstStiff, entry);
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

        // A dead hero who will come back to life keeps its turn, and the others wait for it. So does one whom a friend may still save: without its turn it would
        // never cast again, since a hero whose skill is charged joins the queue only once.
        if (entry.hero is not { } hero || !hero.Exists() || hero is { isDead: true, isRevive: false, CanBeSaved: false })
        {
            // A duel's screen takes the first card away, as after a cast. Other screens open the heroes' slots, which are open already while nobody is parked.
            Screen?.SkillEnd();
            skillQueueList.RemoveAt(0);
        }
        else if (TryCast(hero))
        {
            // Whoever casts from the queue counts as an enemy here, even the player's hero in a duel.
            enemySkill = true;
            SkillCasting(hero, hasWaited: true);
        }
    }

    /// <summary>
    /// Whether an entry must wait: its hero can't cast, or the skill would reach nobody yet. Dead heroes don't wait, so that they leave the queue.
    /// </summary>
    private static bool MustWait(CastSkill entry) =>
        entry.isStiff || (entry.hero is { isDead: false } hero && hero.Exists() && !hero.SkillFindsTarget);

    /// <summary>
    /// Moves a hero behind all others when a condition such as a stun keeps it from casting. It is never the hero who casts now, since those get no such
    /// condition. By the rules of the game the queue stays as it is while <see cref="playerSkill"/> is set, and those behind the hero wait until it can cast
    /// again.
    /// </summary>
    public void MoveBack(Tov_Soldier_Hero hero)
    {
        int place = playerSkill ? -1 : Find(hero);
        if (place >= 0)
        {
            Screen?.SkillBack(hero, place);
            skillQueueList.RemoveAt(place);
            skillQueueList.Add(new CastSkill { hero = hero, isStiff = true });
        }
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

    /// <summary>
    /// Takes a dead hero out of the queue. It may stand there several times, since a hero whose turn has come charges anew even if it can't cast yet.
    /// </summary>
    public void SkillHeroDead(Tov_Soldier_Hero hero)
    {
        for (int place = Find(hero); place >= 0; place = Find(hero))
        {
            Screen?.SkillRemove(place);
            skillQueueList.RemoveAt(place);
        }
    }

    private int Find(Tov_Soldier_Hero hero) => skillQueueList.FindIndex(entry => entry.hero == hero);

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
