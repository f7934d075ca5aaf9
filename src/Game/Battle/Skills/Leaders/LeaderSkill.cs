using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Raises one number of the leader's heroes for the whole battle, or of some of them, such as those of one element. The skill's value says by how
/// much.
/// </summary>
/// <param name="buff">The number that it raises.</param>
/// <param name="heroes">The heroes who get it.</param>
/// <param name="logs">Whether the log gets a line when the skill acts. Three skills write none, and have nothing else in common.</param>
public abstract class LeaderSkill(Tov_Condition buff, Tov_BuffTarget heroes, bool logs = true) : Tov_Skill
{
    /// <summary>The heroes who get a leader skill, by its number in the table.</summary>
    public static Tov_BuffTarget TargetOf(int id) => Make(id).Target;

    /// <summary>The number that a leader skill raises, by its number in the table.</summary>
    public static Tov_Condition BuffOf(int id) => Make(id).Raised;

    private Tov_BuffTarget Target => heroes;

    private Tov_Condition Raised => buff;

    public override IEnumerator<Wait> SkillEffect()
    {
        if (logs)
        {
            Log.Info($"Leader Skill {id}");
        }

        Units.AddBuff(new Tov_BuffInfo { buffId = id, buffCondition = Raised, buffTarget = Target, buffValue = Value }, soldier.sideLayer);
        yield return Wait.Frame;
    }

    private static LeaderSkill Make(int id) =>
        (LeaderSkill)Activator.CreateInstance(Type.GetType($"{typeof(LeaderSkill).Namespace}.Tov_Skill_{id}", throwOnError: true)!)!;
}
