using Hollin.TovRPG;

namespace Tests.Battle.Skills;

/// <summary>A screen of a duel that follows the cast queue only by the calls that it gets.</summary>
internal sealed class DuelScreen : Tov_GameUI, ISkillOrder
{
    public List<(Tov_Soldier_Hero Hero, bool IsStiff)> Items { get; } = [];

    /// <summary>The calls that the screen has got, such as "cast A".</summary>
    public List<string> Told { get; } = [];

    public override void SkillReady(Tov_Soldier_Hero hero)
    {
        Told.Add($"ready {hero.Node.Name}");
        bool isStiff = hero.conditionManager.IsNoSkill();
        int place = isStiff ? -1 : Items.FindIndex(static item => item.IsStiff);
        Items.Insert(place < 0 ? Items.Count : place, (hero, isStiff));
    }

    public override void SkillCast(Tov_Soldier_Hero hero) => Told.Add($"cast {hero.Node.Name}");

    public override void SkillEnd()
    {
        Told.Add("end");
        if (Items.Count > 0)
        {
            Items.RemoveAt(0);
        }
    }

    public override void SkillRemove(int index) => Items.RemoveAt(index);

    public override void SkillBack(Tov_Soldier_Hero hero, int index)
    {
        Items.RemoveAt(index);
        Items.Add((hero, true));
    }

    public void ConditionAwake(int index) => Items[index] = (Items[index].Hero, false);

    public void ChangeSkillPos(int from, int to)
    {
        (Tov_Soldier_Hero, bool) item = Items[from];
        Items.RemoveAt(from);
        Items.Insert(to, item);
    }
}
