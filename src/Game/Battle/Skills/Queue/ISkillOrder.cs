namespace Hollin.TovRPG;

/// <summary>
/// The part of a duel's screen that shows the queue, in the same order. It is told of these two changes directly, and of all others through <see
/// cref="Tov_GameUI"/>.
/// </summary>
public interface ISkillOrder
{
    /// <summary>Shows that the hero at this place can cast again.</summary>
    void ConditionAwake(int index);

    /// <summary>Moves a hero from one place of the queue to another.</summary>
    void ChangeSkillPos(int from, int to);
}
