using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows how a hero casts its active skill at a row of dummies. It stands in the world like a battle, but has no conductor, and nobody is hurt.
/// </summary>
public sealed class Tov_CollectionHeroSkillView : Component
{
    /// <summary>Seconds for which a hero stands before it casts.</summary>
    private const float Pause = 0.5f;

    /// <summary>The buttons, which show while no skill plays.</summary>
    public Node buttonPanel;

    public Node heroPos;
    public Text heroName, skillName;
    public PreviewDummy[] enemyBot = [];

    /// <summary>The ground on which summons appear, in world units.</summary>
    public Vector2 groundCentre, groundSize;

    [State]
    public Tov_CollectionHeroBack backPanel;

    [State]
    public Tov_Soldier_Hero? soldier;

    private Routine? waiting;

    public Box skillBounds => Box.Around(groundCentre, groundSize);

    private Tov_ActiveSkill? Skill => soldier?.skillMan?.ActiveSkill();

    /// <summary>Replaces the hero on show by another one, who casts after a short pause.</summary>
    public void SetSkillHero(int heroId)
    {
        RemoveHero();
        Node.SetActive(true);
        heroName.Value = HeroPortrait.Name(heroId);
        skillName.Value = Tov_Language.STR_Data(HeroSkillBlock.ActiveSkillOf(heroId)!.skillName);
        buttonPanel.SetActive(false);
        SetEnemyBot();

        Node hero = Tov_AssetLoader.Instance.InstantiateFromFile("hero", heroId.ToString(CultureInfo.InvariantCulture), heroPos)!;
        hero.LocalPosition = Vector2.Zero;
        soldier = hero.Get<Tov_Soldier_Hero>()!;
        PreviewDummy.PutOnShow(soldier);

        // In a battle the unit itself acts on what its clips raise. Here the preview does.
        Tov_AnimEvent events = soldier.anim.Get<Tov_AnimEvent>()!;
        events.uiPreview = true;
        events.actionSkillStrike = StrikeSkill;
        events.actionSkillEnd = SkillEnd;
        if (soldier.skillMan?.LoadActiveSkill() is { } skill)
        {
            bool helpsOwnSide = skill.targetSide == Tov_SideLayer.Player;
            skill.skillBouns = skillBounds;
            skill.SetTargetSoldier(helpsOwnSide ? [soldier] : [.. enemyBot.Select(static dummy => dummy.soldier)]);
        }

        waiting = StartRoutine(PlayAfterPause());
    }

    /// <summary>Stands the dummies on their places again.</summary>
    public void SetEnemyBot() => Array.ForEach(enemyBot, static dummy => dummy.Stand());

    public void PlaySkill()
    {
        SetEnemyBot();
        buttonPanel.SetActive(false);
        Skill?.Aim();
        soldier?.anim.SetFlag("skill", true);
    }

    /// <summary>Shows one of the skill's strikes, which count from 0. The dummies are thrown up even if the skill helps its own side.</summary>
    public void StrikeSkill(int index)
    {
        Skill?.ShowStrike(index);
        Array.ForEach(enemyBot, static dummy => dummy.Bounce());
    }

    public void SkillEnd()
    {
        soldier?.anim.SetFlag("skill", false);
        Skill?.SkillEnd();
        buttonPanel.SetActive(true);
    }

    public void OnNextHero() => backPanel.OnNextHero();

    public void OnPrevHero() => backPanel.OnPrevHero();

    public void OnClose() => backPanel.OnSkillViewClose();

    public void CloseBack()
    {
        RemoveHero();
        Node.SetActive(false);
    }

    private IEnumerator<Wait> PlayAfterPause()
    {
        yield return Wait.Seconds(Pause);
        PlaySkill();
    }

    /// <summary>Removes the hero, and with it all that its skill has shot and summoned, which lies below it.</summary>
    private void RemoveHero()
    {
        waiting?.Stop();
        soldier?.Node.Destroy();
        soldier = null;
    }
}
