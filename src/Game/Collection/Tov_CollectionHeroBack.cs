using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Puts the selected hero of the collection on show: in the theatre, or in the skill preview while that is open.</summary>
public sealed class Tov_CollectionHeroBack : Component
{
    public Tov_HeroCollectionUI collectionUI;
    public HeroFigure figure;

    /// <summary>The skill preview. It has a whole landscape, so it is made only when it is first needed.</summary>
    [State]
    public Tov_CollectionHeroSkillView? skillView;

    /// <summary>Whether the skill preview is open.</summary>
    [State]
    public bool viewSkill;

    private int shownId;

    public void SetHero(int heroId)
    {
        shownId = heroId;
        if (viewSkill)
        {
            skillView!.SetSkillHero(heroId);
        }
        else
        {
            figure.Show(heroId);
        }
    }

    public void OnNextHero() => collectionUI.NextHero();

    public void OnPrevHero() => collectionUI.PrevHero();

    public void OnSkillView()
    {
        skillView ??= Tov_AssetLoader.Instance.InstantiateFromFile("preview", "CollectionHeroBookBack")!.Get<Tov_CollectionHeroSkillView>()!;
        skillView.backPanel = this;
        viewSkill = true;

        // The preview shows the hero itself.
        figure.Clear();
        SetHero(shownId);
    }

    public void OnSkillViewClose()
    {
        CloseBack();
        collectionUI.ViewSkillEnd();
        SetHero(shownId);
    }

    /// <summary>Removes the hero, and ends the skill preview if it is open.</summary>
    public void CloseBack()
    {
        viewSkill = false;
        figure.Clear();
        skillView?.CloseBack();
    }
}
