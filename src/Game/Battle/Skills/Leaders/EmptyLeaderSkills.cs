/*
 * Supplies leader skills that can be run like others but change nothing in battle: the shared base
 * writes the skill's id to the log, waits a frame and ends, and the numbered classes inherit that
 * unchanged. They derive from Tov_Skill directly and not from LeaderSkill, so they hold no buff
 * and no target. LeaderSkill.TargetOf and LeaderSkill.BuffOf therefore fail for these ids: the
 * class is found by its name, but the cast to LeaderSkill throws.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A leader skill without an effect. It only writes a line into the log. Reserved: no hero has one.</summary>
public abstract class EmptyLeaderSkill : Tov_Skill
{
    /// <summary>
    /// As an iterator it does nothing when it is merely called. The log line comes with the first
    /// step, so id must be set by then, and a second step ends the routine.
    /// </summary>
    public override IEnumerator<Wait> SkillEffect()
    {
        // The text is the same as in LeaderSkill, so the log alone doesn't show whether a buff was
        // given.
        Log.Info($"Leader Skill {id}");
        yield return Wait.Frame;
    }
}

/// <summary>
/// An empty body is enough, since nothing differs between these classes but the type name, which
/// carries the id.
/// </summary>
public sealed class Tov_Skill_1201 : EmptyLeaderSkill;
public sealed class Tov_Skill_1202 : EmptyLeaderSkill;
public sealed class Tov_Skill_1203 : EmptyLeaderSkill;
public sealed class Tov_Skill_1204 : EmptyLeaderSkill;
public sealed class Tov_Skill_1205 : EmptyLeaderSkill;
public sealed class Tov_Skill_1206 : EmptyLeaderSkill;
public sealed class Tov_Skill_1207 : EmptyLeaderSkill;
public sealed class Tov_Skill_1208 : EmptyLeaderSkill;
public sealed class Tov_Skill_1209 : EmptyLeaderSkill;
public sealed class Tov_Skill_1210 : EmptyLeaderSkill;
public sealed class Tov_Skill_1211 : EmptyLeaderSkill;
public sealed class Tov_Skill_1212 : EmptyLeaderSkill;
public sealed class Tov_Skill_1213 : EmptyLeaderSkill;
public sealed class Tov_Skill_1214 : EmptyLeaderSkill;
public sealed class Tov_Skill_1215 : EmptyLeaderSkill;
public sealed class Tov_Skill_1216 : EmptyLeaderSkill;

/// <summary>
/// The numbers jump from 1216 to 1401, so the ids form no unbroken range.
/// </summary>
public sealed class Tov_Skill_1401 : EmptyLeaderSkill;
public sealed class Tov_Skill_1402 : EmptyLeaderSkill;
public sealed class Tov_Skill_1403 : EmptyLeaderSkill;
public sealed class Tov_Skill_1404 : EmptyLeaderSkill;
public sealed class Tov_Skill_1405 : EmptyLeaderSkill;
public sealed class Tov_Skill_1406 : EmptyLeaderSkill;
public sealed class Tov_Skill_1407 : EmptyLeaderSkill;
public sealed class Tov_Skill_1408 : EmptyLeaderSkill;
public sealed class Tov_Skill_1409 : EmptyLeaderSkill;
public sealed class Tov_Skill_1410 : EmptyLeaderSkill;
public sealed class Tov_Skill_1411 : EmptyLeaderSkill;
public sealed class Tov_Skill_1412 : EmptyLeaderSkill;
public sealed class Tov_Skill_1413 : EmptyLeaderSkill;
public sealed class Tov_Skill_1414 : EmptyLeaderSkill;
public sealed class Tov_Skill_1415 : EmptyLeaderSkill;
public sealed class Tov_Skill_1416 : EmptyLeaderSkill;

/// <summary>
/// As in the other blocks, the last two digits run from 01 to 16.
/// </summary>
public sealed class Tov_Skill_1601 : EmptyLeaderSkill;
public sealed class Tov_Skill_1602 : EmptyLeaderSkill;
public sealed class Tov_Skill_1603 : EmptyLeaderSkill;
public sealed class Tov_Skill_1604 : EmptyLeaderSkill;
public sealed class Tov_Skill_1605 : EmptyLeaderSkill;
public sealed class Tov_Skill_1606 : EmptyLeaderSkill;
public sealed class Tov_Skill_1607 : EmptyLeaderSkill;
public sealed class Tov_Skill_1608 : EmptyLeaderSkill;
public sealed class Tov_Skill_1609 : EmptyLeaderSkill;
public sealed class Tov_Skill_1610 : EmptyLeaderSkill;
public sealed class Tov_Skill_1611 : EmptyLeaderSkill;
public sealed class Tov_Skill_1612 : EmptyLeaderSkill;
public sealed class Tov_Skill_1613 : EmptyLeaderSkill;
public sealed class Tov_Skill_1614 : EmptyLeaderSkill;
public sealed class Tov_Skill_1615 : EmptyLeaderSkill;
public sealed class Tov_Skill_1616 : EmptyLeaderSkill;

/// <summary>
/// To raise a number, such a class would have to derive from LeaderSkill and pass it a buff and a
/// target.
/// </summary>
public sealed class Tov_Skill_1801 : EmptyLeaderSkill;
public sealed class Tov_Skill_1802 : EmptyLeaderSkill;
public sealed class Tov_Skill_1803 : EmptyLeaderSkill;
public sealed class Tov_Skill_1804 : EmptyLeaderSkill;
public sealed class Tov_Skill_1805 : EmptyLeaderSkill;
public sealed class Tov_Skill_1806 : EmptyLeaderSkill;
public sealed class Tov_Skill_1807 : EmptyLeaderSkill;
public sealed class Tov_Skill_1808 : EmptyLeaderSkill;
public sealed class Tov_Skill_1809 : EmptyLeaderSkill;
public sealed class Tov_Skill_1810 : EmptyLeaderSkill;
public sealed class Tov_Skill_1811 : EmptyLeaderSkill;
public sealed class Tov_Skill_1812 : EmptyLeaderSkill;
public sealed class Tov_Skill_1813 : EmptyLeaderSkill;
public sealed class Tov_Skill_1814 : EmptyLeaderSkill;
public sealed class Tov_Skill_1815 : EmptyLeaderSkill;
public sealed class Tov_Skill_1816 : EmptyLeaderSkill;
