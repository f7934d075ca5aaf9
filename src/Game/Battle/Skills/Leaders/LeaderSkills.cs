/*
 * Defines the leader skills that raise a number, each by handing a condition and a group of heroes
 * to LeaderSkill, which does the work in SkillEffect. LeaderSkill also finds these classes by
 * name, as Tov_Skill_ and the id in its own namespace, and creates them without arguments to read
 * the two values. So a class must keep its name, namespace and parameterless constructor, or the
 * lookup fails only at run time. The amount isn't set here, but comes from the skill's value.
 */
using static Hollin.TovRPG.Tov_BuffTarget;
using static Hollin.TovRPG.Tov_Condition;

namespace Hollin.TovRPG;

// The leader skills by their ids. Each has the number that it raises, and the heroes who get it. CHU, WEI, WU and OTHER are the elements, as in Tov_Nation.
// Those with "logs: false" write no line into the log, and have nothing else in common.

public sealed class Tov_Skill_1001() : LeaderSkill(AtkUp, All_Hero);
/// <summary>
/// All_Hero leaves soldiers out, because Tov_BuffManager gives them only buffs whose target is All.
/// </summary>
public sealed class Tov_Skill_1002() : LeaderSkill(DefUp, All_Hero);
public sealed class Tov_Skill_1003() : LeaderSkill(HealthUp, All_Hero, logs: false);
/// <summary>
/// The flag stops only the log line; the buff is added all the same.
/// </summary>
public sealed class Tov_Skill_1004() : LeaderSkill(CoolDown, All_Hero, logs: false);
public sealed class Tov_Skill_1005() : LeaderSkill(SkillDmgUp, All_Hero);
public sealed class Tov_Skill_1006() : LeaderSkill(Evasion, All_Hero);
public sealed class Tov_Skill_1007() : LeaderSkill(CriticalChanceUp, All_Hero);
public sealed class Tov_Skill_1008() : LeaderSkill(AgilityUp, All_Hero);

/// <summary>
/// From here each condition has six ids, in the order CHU, WEI, WU, OTHER, male, female. The
/// conditions follow in the order of 1001 to 1008, so a block starts at 1009 + 6 * n, with n
/// counted from 0. For example, 1036 is 1009 + 6 * 4 + 3: the fifth condition, SkillDmgUp, for
/// OTHER.
/// </summary>
public sealed class Tov_Skill_1009() : LeaderSkill(AtkUp, CHU_Hero);
public sealed class Tov_Skill_1010() : LeaderSkill(AtkUp, WEI_Hero);
public sealed class Tov_Skill_1011() : LeaderSkill(AtkUp, WU_Hero);
public sealed class Tov_Skill_1012() : LeaderSkill(AtkUp, OTHER_Hero);
/// <summary>
/// Only the gender is compared here, so heroes of every element can match.
/// </summary>
public sealed class Tov_Skill_1013() : LeaderSkill(AtkUp, Male_Hero);
public sealed class Tov_Skill_1014() : LeaderSkill(AtkUp, Female_Hero);

public sealed class Tov_Skill_1015() : LeaderSkill(DefUp, CHU_Hero);
public sealed class Tov_Skill_1016() : LeaderSkill(DefUp, WEI_Hero);
public sealed class Tov_Skill_1017() : LeaderSkill(DefUp, WU_Hero);
public sealed class Tov_Skill_1018() : LeaderSkill(DefUp, OTHER_Hero);
public sealed class Tov_Skill_1019() : LeaderSkill(DefUp, Male_Hero);
public sealed class Tov_Skill_1020() : LeaderSkill(DefUp, Female_Hero);

/// <summary>
/// Third block, n = 2: 1009 + 12 = 1021.
/// </summary>
public sealed class Tov_Skill_1021() : LeaderSkill(HealthUp, CHU_Hero);
public sealed class Tov_Skill_1022() : LeaderSkill(HealthUp, WEI_Hero);
public sealed class Tov_Skill_1023() : LeaderSkill(HealthUp, WU_Hero);
public sealed class Tov_Skill_1024() : LeaderSkill(HealthUp, OTHER_Hero);
public sealed class Tov_Skill_1025() : LeaderSkill(HealthUp, Male_Hero);
public sealed class Tov_Skill_1026() : LeaderSkill(HealthUp, Female_Hero);

public sealed class Tov_Skill_1027() : LeaderSkill(CoolDown, CHU_Hero);
public sealed class Tov_Skill_1028() : LeaderSkill(CoolDown, WEI_Hero);
public sealed class Tov_Skill_1029() : LeaderSkill(CoolDown, WU_Hero);
public sealed class Tov_Skill_1030() : LeaderSkill(CoolDown, OTHER_Hero);
public sealed class Tov_Skill_1031() : LeaderSkill(CoolDown, Male_Hero);
public sealed class Tov_Skill_1032() : LeaderSkill(CoolDown, Female_Hero);

public sealed class Tov_Skill_1033() : LeaderSkill(SkillDmgUp, CHU_Hero);
public sealed class Tov_Skill_1034() : LeaderSkill(SkillDmgUp, WEI_Hero);
public sealed class Tov_Skill_1035() : LeaderSkill(SkillDmgUp, WU_Hero);
public sealed class Tov_Skill_1036() : LeaderSkill(SkillDmgUp, OTHER_Hero);
public sealed class Tov_Skill_1037() : LeaderSkill(SkillDmgUp, Male_Hero);
public sealed class Tov_Skill_1038() : LeaderSkill(SkillDmgUp, Female_Hero);

/// <summary>
/// Heroes of the elements FUTURE and HERO match none of the four element skills in a block, but
/// they can still match the two by gender.
/// </summary>
public sealed class Tov_Skill_1039() : LeaderSkill(Evasion, CHU_Hero);
public sealed class Tov_Skill_1040() : LeaderSkill(Evasion, WEI_Hero);
public sealed class Tov_Skill_1041() : LeaderSkill(Evasion, WU_Hero);
public sealed class Tov_Skill_1042() : LeaderSkill(Evasion, OTHER_Hero);
public sealed class Tov_Skill_1043() : LeaderSkill(Evasion, Male_Hero);
public sealed class Tov_Skill_1044() : LeaderSkill(Evasion, Female_Hero);

/// <summary>
/// Tov_BuffManager keeps buffs by id, so 1045 and 1049 stay separate entries although both raise
/// the same number, and a male CHU hero matches both. Values are added up only when the same id
/// comes again.
/// </summary>
public sealed class Tov_Skill_1045() : LeaderSkill(CriticalChanceUp, CHU_Hero);
public sealed class Tov_Skill_1046() : LeaderSkill(CriticalChanceUp, WEI_Hero);
public sealed class Tov_Skill_1047() : LeaderSkill(CriticalChanceUp, WU_Hero);
public sealed class Tov_Skill_1048() : LeaderSkill(CriticalChanceUp, OTHER_Hero);
public sealed class Tov_Skill_1049() : LeaderSkill(CriticalChanceUp, Male_Hero);
public sealed class Tov_Skill_1050() : LeaderSkill(CriticalChanceUp, Female_Hero);

/// <summary>
/// Last block, n = 7: 1009 + 42 = 1051.
/// </summary>
public sealed class Tov_Skill_1051() : LeaderSkill(AgilityUp, CHU_Hero);
public sealed class Tov_Skill_1052() : LeaderSkill(AgilityUp, WEI_Hero);
public sealed class Tov_Skill_1053() : LeaderSkill(AgilityUp, WU_Hero);
public sealed class Tov_Skill_1054() : LeaderSkill(AgilityUp, OTHER_Hero);
public sealed class Tov_Skill_1055() : LeaderSkill(AgilityUp, Male_Hero, logs: false);
public sealed class Tov_Skill_1056() : LeaderSkill(AgilityUp, Female_Hero);
