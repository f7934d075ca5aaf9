namespace Hollin.TovRPG;

/// <summary>The part of a duel's screen that shows the queue, in the same order.</summary>
public interface ISkillOrder
{
    /// <summary>Shows that the hero at this place can cast again.</summary>
    void ConditionAwake(int index);

    void ChangeSkillPos(int from, int to);
}
