using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets one hero skill play at a time, across both sides. In duels (arena and guild war) everybody queues, and the screen shows the queue. In all other
/// battles only enemies do: the player's heroes cast at once or, if that isn't possible yet, are parked until it is.
/// </summary>
public sealed partial class Tov_SkillCastManager
{
    /// <summary>Seconds after which a cast counts as lost, at the usual speed. The longest skill takes about four.</summary>
    private const float LongestCast = 8;

    /// <summary>The least speed that counts. A hero whose animation is slowed has more time, but a cast that stands still has to end too.</summary>
    private const float SlowestCast = 0.1f;

    // These three tell together whose turn it is. The queue and the parked heroes stand in the other two files of this class.
    //
    // skillCasting  enemySkill  playerSkill
    // no            no          no           Nobody casts. The queue is next.
    // no            no          yes          Nobody casts. The parked hero is next, before the queue.
    // yes           yes         no           A hero from the queue casts.
    // yes           yes         yes          A hero from the queue casts, and a hero is parked.
    // yes           no          yes          A hero of the player casts without the queue. Another one may be parked.

    /// <summary>Whether a hero casts now, of either side.</summary>
    public bool skillCasting;

    /// <summary>Whether the hero who casts comes from the queue. In duels it may be one of the player's, in spite of the name.</summary>
    public bool enemySkill;

    /// <summary>Whether a hero of the player casts without the queue, or is parked. In duels there is no such hero.</summary>
    public bool playerSkill;

    /// <summary>The time at which the present skill began.</summary>
    public float skillCastTime;

    /// <summary>The hero who casts now.</summary>
    private Tov_Soldier_Hero? caster;

    /// <summary>Whether that hero had to wait for its turn, in the queue or parked.</summary>
    private bool hasCasterWaited;

    /// <summary>Runs at the end of each cast, for the battle of the opening. It gets the hero if that one had to wait for its turn, and otherwise null.</summary>
    public Action<Tov_Soldier_Hero?>? actionSkillEnd;

    public bool IsCasting => skillCasting;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    private static Tov_GameUI? Screen => Conductor.gameUI;

    private static bool IsDuel => Conductor.sceneGameType is Tov_SceneGameType.PVP or Tov_SceneGameType.War;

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
        else
        {
            CastOrPark(hero);
        }
    }

    /// <summary>Lets a hero of the player cast at once, without the queue and even while it reacts to a hit, or parks it until it can cast.</summary>
    private void CastOrPark(Tov_Soldier_Hero hero)
    {
        bool isParked = hero == playerSkillHero || hero == nextSkillHero;
        if (isParked)
        {
            // A hero may ask again if the player turns on the automatic skills meanwhile. If it cast now, it would cast once more at its turn.
            return;
        }

        if (skillCasting)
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

    /// <summary>Lets a hero begin to cast, and returns whether it does. One who is just reacting to a hit tries again in the next frame.</summary>
    private static bool TryCast(Tov_Soldier_Hero hero) => hero.sfsm.curStateName != "Hit" && hero.CastSkill();

    /// <summary>Notes that a hero has begun to cast, and shows it.</summary>
    /// <param name="hero">The hero.</param>
    /// <param name="hasWaited">Whether the hero had to wait for its turn, in the queue or parked.</param>
    public void SkillCasting(Tov_Soldier_Hero hero, bool hasWaited = false)
    {
        skillCasting = true;
        hasCasterWaited = hasWaited;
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
            LeaveQueue();
        }
        else if (playerSkill)
        {
            // The player's hero is done, so from now on this only tells whether another one is parked.
            playerSkill = playerSkillHero != null;
            Screen?.SkillEnd();
        }

        Tov_Soldier_Hero? casterWhoWaited = hasCasterWaited ? caster : null;
        caster = null;
        hasCasterWaited = false;
        actionSkillEnd?.Invoke(casterWhoWaited);
    }

    /// <summary>Takes the hero who has cast out of the front of the queue. One who has died meanwhile has already left it.</summary>
    private void LeaveQueue()
    {
        if (skillQueueList.Count == 0 || skillQueueList[0].hero != caster)
        {
            return;
        }

        skillQueueList.RemoveAt(0);

        // In other battles the screen has no part in the queue. There this call would open the heroes' slots, which must stay closed while a hero is parked.
        if (IsDuel)
        {
            Screen?.SkillEnd();
        }
    }

    /// <summary>Whether the hero whose turn it is still casts. One who was slowed before takes longer.</summary>
    private bool IsCasterAtWork()
    {
        if (!caster.Exists() || caster is not { castSkill: true, isDead: false })
        {
            return false;
        }

        float speed = Math.Clamp(caster.anim.Speed, SlowestCast, 1);
        return (caster.Stage.Clock.Time - skillCastTime) * speed < LongestCast;
    }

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
            // The hero has died, or something else has ended its skill. Only these marks may be left.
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

    /// <summary>Empties the queue at the end of the battle.</summary>
    public void SkillClear()
    {
        skillQueueList.Clear();
        playerSkill = enemySkill = skillCasting = hasCasterWaited = false;
        playerSkillHero = nextSkillHero = caster = null;
    }

    /// <summary>Reserved: nothing uses it.</summary>
    public bool isPlayerSkillWait;
}
