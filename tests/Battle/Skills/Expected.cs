namespace Tests.Battle.Skills;

/// <summary>
/// A case of <see cref="ExpectedEffects"/>: who stands where, what happens, and how the units are afterwards. A <see cref="SkillBattle"/> plays it.
/// </summary>
/// <param name="What">What the case shows. A failed test names it.</param>
/// <param name="Skill">
/// What the caster can do. A passive or leader skill is given by its id and its value, as "2001 0.5", and an active skill of the game as "game; 5001".
/// Other active skills are written with the columns of <see cref="ContentBuilder.Tables.Design.ActiveSkillRow"/>, as "Single; value=2; strikes=0:4:Poison 3".
/// The caster is "hero", unless "by=foe" names another one.
/// </param>
/// <param name="SetUp">The units' numbers at the start, as "hero.health=500, foe2.x=9". A unit joins the battle when it is first named.</param>
/// <param name="Play">The steps, as "foe gets Poison for 3 s, wait 4 s". <see cref="SkillBattle.Do"/> knows them all.</param>
/// <param name="Expect">The units' numbers and conditions at the end, as "foe.health=910, hero.charge=2.9..3.1, foe.condition=None".</param>
public sealed record Expected(string What, string Skill = "", string SetUp = "", string Play = "", string Expect = "");
