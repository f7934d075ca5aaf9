namespace Hollin.TovRPG;

/// <summary>Lets one hero skill play at a time.</summary>
public sealed class Tov_SkillCastManager
{
    public List<CastSkill> skillQueueList = [];

    public Action<Tov_Soldier_Hero?>? actionSkillEnd;

    public bool skillCasting;

    public bool IsCasting => skillCasting;

    public List<CastSkill> QueueList => skillQueueList;

    /// <summary>A hero wants to cast.</summary>
    public void PushSkill(Tov_Soldier_Hero hero, bool player)
    {
    }

    /// <summary>Lets the next one cast, if it is time; called once a frame.</summary>
    public void CheckSkillQueue()
    {
    }

    /// <summary>The playing skill has ended.</summary>
    public void PopSkill()
    {
    }

    public bool MoveBack(Tov_Soldier_Hero hero) => false;

    public void AwakeKill(Tov_Soldier_Hero hero)
    {
    }

    public void SkillHeroDead(Tov_Soldier_Hero hero)
    {
    }

    public void SkillClear()
    {
    }

    /// <summary>A hero in the queue.</summary>
    public sealed class CastSkill
    {
        public Tov_Soldier_Hero? hero;

        /// <summary>Can't cast at present, and waits behind all who can.</summary>
        public bool isStiff;
    }
}
