using static Hollin.TovRPG.Tov_BuffTarget;
using static Hollin.TovRPG.Tov_Condition;

namespace Hollin.TovRPG;

// The leader skills by their ids. Each has the number that it raises, and the heroes who get it. CHU, WEI, WU and OTHER are the elements, as in Tov_Nation.

public sealed class Tov_Skill_1001() : LeaderSkill(AtkUp, All_Hero);
public sealed class Tov_Skill_1002() : LeaderSkill(DefUp, All_Hero);
public sealed class Tov_Skill_1003() : LeaderSkill(HealthUp, All_Hero, logs: false);
public sealed class Tov_Skill_1004() : LeaderSkill(CoolDown, All_Hero, logs: false);
public sealed class Tov_Skill_1005() : LeaderSkill(SkillDmgUp, All_Hero);
public sealed class Tov_Skill_1006() : LeaderSkill(Evasion, All_Hero);
public sealed class Tov_Skill_1007() : LeaderSkill(CriticalChanceUp, All_Hero);
public sealed class Tov_Skill_1008() : LeaderSkill(AgilityUp, All_Hero);

public sealed class Tov_Skill_1009() : LeaderSkill(AtkUp, CHU_Hero);
public sealed class Tov_Skill_1010() : LeaderSkill(AtkUp, WEI_Hero);
public sealed class Tov_Skill_1011() : LeaderSkill(AtkUp, WU_Hero);
public sealed class Tov_Skill_1012() : LeaderSkill(AtkUp, OTHER_Hero);
public sealed class Tov_Skill_1013() : LeaderSkill(AtkUp, Male_Hero);
public sealed class Tov_Skill_1014() : LeaderSkill(AtkUp, Female_Hero);

public sealed class Tov_Skill_1015() : LeaderSkill(DefUp, CHU_Hero);
public sealed class Tov_Skill_1016() : LeaderSkill(DefUp, WEI_Hero);
public sealed class Tov_Skill_1017() : LeaderSkill(DefUp, WU_Hero);
public sealed class Tov_Skill_1018() : LeaderSkill(DefUp, OTHER_Hero);
public sealed class Tov_Skill_1019() : LeaderSkill(DefUp, Male_Hero);
public sealed class Tov_Skill_1020() : LeaderSkill(DefUp, Female_Hero);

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

public sealed class Tov_Skill_1039() : LeaderSkill(Evasion, CHU_Hero);
public sealed class Tov_Skill_1040() : LeaderSkill(Evasion, WEI_Hero);
public sealed class Tov_Skill_1041() : LeaderSkill(Evasion, WU_Hero);
public sealed class Tov_Skill_1042() : LeaderSkill(Evasion, OTHER_Hero);
public sealed class Tov_Skill_1043() : LeaderSkill(Evasion, Male_Hero);
public sealed class Tov_Skill_1044() : LeaderSkill(Evasion, Female_Hero);

public sealed class Tov_Skill_1045() : LeaderSkill(CriticalChanceUp, CHU_Hero);
public sealed class Tov_Skill_1046() : LeaderSkill(CriticalChanceUp, WEI_Hero);
public sealed class Tov_Skill_1047() : LeaderSkill(CriticalChanceUp, WU_Hero);
public sealed class Tov_Skill_1048() : LeaderSkill(CriticalChanceUp, OTHER_Hero);
public sealed class Tov_Skill_1049() : LeaderSkill(CriticalChanceUp, Male_Hero);
public sealed class Tov_Skill_1050() : LeaderSkill(CriticalChanceUp, Female_Hero);

public sealed class Tov_Skill_1051() : LeaderSkill(AgilityUp, CHU_Hero);
public sealed class Tov_Skill_1052() : LeaderSkill(AgilityUp, WEI_Hero);
public sealed class Tov_Skill_1053() : LeaderSkill(AgilityUp, WU_Hero);
public sealed class Tov_Skill_1054() : LeaderSkill(AgilityUp, OTHER_Hero);
public sealed class Tov_Skill_1055() : LeaderSkill(AgilityUp, Male_Hero, logs: false);
public sealed class Tov_Skill_1056() : LeaderSkill(AgilityUp, Female_Hero);

// The skills from here on have a name in the tables but no effect.
public sealed class Tov_Skill_1201 : NamedLeaderSkill;
public sealed class Tov_Skill_1202 : NamedLeaderSkill;
public sealed class Tov_Skill_1203 : NamedLeaderSkill;
public sealed class Tov_Skill_1204 : NamedLeaderSkill;
public sealed class Tov_Skill_1205 : NamedLeaderSkill;
public sealed class Tov_Skill_1206 : NamedLeaderSkill;
public sealed class Tov_Skill_1207 : NamedLeaderSkill;
public sealed class Tov_Skill_1208 : NamedLeaderSkill;
public sealed class Tov_Skill_1209 : NamedLeaderSkill;
public sealed class Tov_Skill_1210 : NamedLeaderSkill;
public sealed class Tov_Skill_1211 : NamedLeaderSkill;
public sealed class Tov_Skill_1212 : NamedLeaderSkill;
public sealed class Tov_Skill_1213 : NamedLeaderSkill;
public sealed class Tov_Skill_1214 : NamedLeaderSkill;
public sealed class Tov_Skill_1215 : NamedLeaderSkill;
public sealed class Tov_Skill_1216 : NamedLeaderSkill;

public sealed class Tov_Skill_1401 : NamedLeaderSkill;
public sealed class Tov_Skill_1402 : NamedLeaderSkill;
public sealed class Tov_Skill_1403 : NamedLeaderSkill;
public sealed class Tov_Skill_1404 : NamedLeaderSkill;
public sealed class Tov_Skill_1405 : NamedLeaderSkill;
public sealed class Tov_Skill_1406 : NamedLeaderSkill;
public sealed class Tov_Skill_1407 : NamedLeaderSkill;
public sealed class Tov_Skill_1408 : NamedLeaderSkill;
public sealed class Tov_Skill_1409 : NamedLeaderSkill;
public sealed class Tov_Skill_1410 : NamedLeaderSkill;
public sealed class Tov_Skill_1411 : NamedLeaderSkill;
public sealed class Tov_Skill_1412 : NamedLeaderSkill;
public sealed class Tov_Skill_1413 : NamedLeaderSkill;
public sealed class Tov_Skill_1414 : NamedLeaderSkill;
public sealed class Tov_Skill_1415 : NamedLeaderSkill;
public sealed class Tov_Skill_1416 : NamedLeaderSkill;

public sealed class Tov_Skill_1601 : NamedLeaderSkill;
public sealed class Tov_Skill_1602 : NamedLeaderSkill;
public sealed class Tov_Skill_1603 : NamedLeaderSkill;
public sealed class Tov_Skill_1604 : NamedLeaderSkill;
public sealed class Tov_Skill_1605 : NamedLeaderSkill;
public sealed class Tov_Skill_1606 : NamedLeaderSkill;
public sealed class Tov_Skill_1607 : NamedLeaderSkill;
public sealed class Tov_Skill_1608 : NamedLeaderSkill;
public sealed class Tov_Skill_1609 : NamedLeaderSkill;
public sealed class Tov_Skill_1610 : NamedLeaderSkill;
public sealed class Tov_Skill_1611 : NamedLeaderSkill;
public sealed class Tov_Skill_1612 : NamedLeaderSkill;
public sealed class Tov_Skill_1613 : NamedLeaderSkill;
public sealed class Tov_Skill_1614 : NamedLeaderSkill;
public sealed class Tov_Skill_1615 : NamedLeaderSkill;
public sealed class Tov_Skill_1616 : NamedLeaderSkill;

public sealed class Tov_Skill_1801 : NamedLeaderSkill;
public sealed class Tov_Skill_1802 : NamedLeaderSkill;
public sealed class Tov_Skill_1803 : NamedLeaderSkill;
public sealed class Tov_Skill_1804 : NamedLeaderSkill;
public sealed class Tov_Skill_1805 : NamedLeaderSkill;
public sealed class Tov_Skill_1806 : NamedLeaderSkill;
public sealed class Tov_Skill_1807 : NamedLeaderSkill;
public sealed class Tov_Skill_1808 : NamedLeaderSkill;
public sealed class Tov_Skill_1809 : NamedLeaderSkill;
public sealed class Tov_Skill_1810 : NamedLeaderSkill;
public sealed class Tov_Skill_1811 : NamedLeaderSkill;
public sealed class Tov_Skill_1812 : NamedLeaderSkill;
public sealed class Tov_Skill_1813 : NamedLeaderSkill;
public sealed class Tov_Skill_1814 : NamedLeaderSkill;
public sealed class Tov_Skill_1815 : NamedLeaderSkill;
public sealed class Tov_Skill_1816 : NamedLeaderSkill;
