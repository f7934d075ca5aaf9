using System.Numerics;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Promises;

/// <summary>
/// Fights all stages of the campaign with changing squads, in which each hero has its turn. Whoever takes part, be it as one's own hero, as a captain or as the
/// boss, must cast within half a minute once its skill is charged. No enemy hero falls before that, and none of one's own ever. Bosses must resist what their
/// stage's window says.
/// </summary>
internal static class StageRows
{
    /// <summary>The most seconds for which a charged hero may fight without a cast. Those in which a condition keeps it from casting don't count.</summary>
    private const float Patience = 30;

    /// <summary>The distance within which a hero counts as fighting, in world units.</summary>
    private const float Near = 9;

    /// <summary>The game seconds after which a fight is given up.</summary>
    private const float Longest = 400;

    public static IEnumerable<Promise> All()
    {
        int[] heroes = [.. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id)];
        var sheet = new StageSheet();
        string resistances = Tov_Language.STR("value_stage_boss");
        Tov_Condition[] resisted = [.. Told.ConditionsIn(resistances)];
        for (int stage = 1; stage <= sheet.Count; stage++)
        {
            // Heroes with consecutive ids have the same element, so the squad takes every sixteenth.
            int number = stage, step = heroes.Length / SquadRules.Size;
            int[] squad = [.. Enumerable.Range(0, SquadRules.Size).Select(place => heroes[(place * step) + (number % step)])];
            yield return new Promise($"stage {stage}", $"Everybody casts. {resistances}", () => Fault(number, squad, resisted));
        }
    }

    private static string? Fault(int number, int[] squad, Tov_Condition[] resisted)
    {
        using Stage stage = BenchStage.Open(number);
        var kit = new CampaignKit(Progress.At(number));
        new BattleTrial { Stage = number, Squad = squad, Level = kit.Level, Grade = kit.Grade, Prepare = kit.Fit }.Begin();
        if (!stage.RunUntil(static () => Tov_SceneController.InstanceOrNone is { bStart: true }))
        {
            return "the fight doesn't begin";
        }

        var turns = new Turns();
        for (float end = stage.Clock.Time + Longest; !Tov_SceneController.Instance.bWillEnd && stage.Clock.Time < end;)
        {
            foreach (Tov_Soldier_Hero hero in Heroes())
            {
                turns.KeepAlive(hero);
                if ((ResistanceFault(hero, resisted) ?? turns.FaultOf(hero)) is { } fault)
                {
                    return fault;
                }
            }

            stage.Outside.Wait();
            stage.RunFrame();
        }

        return Tov_SceneController.Instance.bWillEnd ? null : "the fight finds no end";
    }

    /// <summary>Finds a condition that a boss mostly resists though it isn't told, or the other way round. Other heroes may resist what they like.</summary>
    private static string? ResistanceFault(Tov_Soldier_Hero hero, Tov_Condition[] resisted)
    {
        foreach (Tov_AntiCondition condition in hero.isBoss ? UnitNumber.Resistances : [])
        {
            float chance = hero.antiConditionList.GetValueOrDefault(condition);
            if (chance > 0.5f != resisted.Contains(Enum.Parse<Tov_Condition>($"{condition}")))
            {
                return $"boss {hero.unit.id} resists {condition} {chance:P0} of the time";
            }
        }

        return null;
    }

    private static IEnumerable<Tov_Soldier_Hero> Heroes() => ((Tov_SideLayer[])[Tov_SideLayer.Player, Tov_SideLayer.Enemy])
        .SelectMany(static side => Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO)).OfType<Tov_Soldier_Hero>();

    /// <summary>Watches whether each hero of a fight gets its turn to cast.</summary>
    private sealed class Turns
    {
        private readonly HashSet<Tov_Soldier_Hero> done = [];

        /// <summary>The seconds for which each hero could have cast.</summary>
        private readonly Dictionary<Tov_Soldier_Hero, float> waited = [];

        /// <summary>Heals one's own heroes in every frame, and enemies until they have cast.</summary>
        public void KeepAlive(Tov_Soldier_Hero hero)
        {
            if (hero.castSkill)
            {
                done.Add(hero);
            }

            if (hero.sideLayer == Tov_SideLayer.Player || !done.Contains(hero))
            {
                hero.status.health = hero.MaxHp();
            }
        }

        /// <summary>Counts the frame if the hero could cast in it, and finds out whether it has waited for too long.</summary>
        public string? FaultOf(Tov_Soldier_Hero hero)
        {
            bool isNear = hero.targetObject is { } target && target.Exists() && Vector2.Distance(target.Position, hero.Node.Position) < Near;
            bool canCast = isNear && hero.skillCool >= hero.maxCool && !hero.conditionManager.IsNoSkill();
            if (done.Contains(hero) || !canCast)
            {
                return null;
            }

            waited[hero] = waited.GetValueOrDefault(hero) + Stage.Current.Clock.Delta;
            string role = hero.isBoss ? "boss" : hero.sideLayer == Tov_SideLayer.Enemy ? "captain" : "own hero";
            return waited[hero] > Patience ? $"{role} {hero.unit.id} doesn't cast within {Patience} seconds" : null;
        }
    }
}
