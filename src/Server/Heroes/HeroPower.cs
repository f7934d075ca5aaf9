/*
 * Measures a hero alone from the tables, by level and overpower, without the equipment and old
 * friends that PowerCalculator takes in.
 */
namespace Hollin.TovRPG.Server;

/// <summary>How strong a hero is, in battle points: attack and a tenth of the health.</summary>
internal static class HeroPower
{
    public static int Of(HeroCopy copy, Call call)
    {
        if (call.Data.GetHeroParam(copy.hero) is not { } hero)
        {
            return 0;
        }

        int band = Math.Min(call.Data.HeroLevelGrade(copy.level), hero.attack.Length - 1);
        // Steps count from the start of the band: if maxLevel[0] is 20, level 23 in band 1 has 3.
        int steps = copy.level - (band > 0 ? hero.maxLevel[band - 1] : 0);
        float attack = hero.attack[band] + (hero.attackPlus[band] * steps);
        float health = hero.health[band] + (hero.healthPlus[band] * steps);
        // Entry 0 belongs to the first step, hence the minus one.
        if (copy.overpower > 0 && call.Data.GetOverPowerParam(copy.hero, copy.overpower - 1) is { } overpower)
        {
            attack *= overpower.attack;
            health *= overpower.health;
        }

        return (int)MathF.Round(attack + (health / 10));
    }
}
