using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The collection of all heroes, with a tab for each element. The selected hero stands in a theatre and can show its skill.</summary>
public sealed class Tov_HeroCollectionUI : CollectionBookUI
{
    /// <summary>The whole collection, which is hidden during the skill preview.</summary>
    public Node bookPanel;

    /// <summary>Changes between the list, the stats and the story.</summary>
    public TabGroup views;

    public Tov_CollectionHeroBack backPanel;
    public Tov_CollectionHeroStat heroStat;

    /// <summary>The tabs. After the first they are numbered like the elements of the hero table.</summary>
    public enum SortTap
    {
        Total,
        Fire,
        Light,
        Water,
        Dark,
    }

    public SortTap curTap => (SortTap)TabIndex;

    public override bool MayLeave => !loadCollection;

    protected override Tov_CollectionBookManager Book => Player.heroCollection;

    protected override BookPage Page => heroStat;

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        views.Select(0);
    }

    public void NextHero() => SelectAt(curSelectItem + 1);

    public void PrevHero() => SelectAt(curSelectItem - 1);

    /// <summary>Opens the skill preview in place of the book.</summary>
    public void ViewSkill()
    {
        bookPanel.SetActive(false);
        backPanel.OnSkillView();
    }

    /// <summary>Shows the book again after the skill preview. The back panel calls it whenever the preview is closed.</summary>
    public void ViewSkillEnd() => bookPanel.SetActive(true);

    public override void BackButton()
    {
        if (backPanel.viewSkill)
        {
            backPanel.OnSkillViewClose();
        }
        else
        {
            base.BackButton();
        }
    }

    public override void HideMenu()
    {
        base.HideMenu();
        backPanel.CloseBack();
        ViewSkillEnd();
    }

    protected override void RequestCollectionList() => AskList(new Tov_NetHeroCollectionList(), Player.heroCollection.Merge);

    protected override void RequestCollectionReward(Tov_BookInfo entry) =>
        AskReward(new Tov_NetHeroCollectionReward { data = new() { idx = entry.index } }, entry);

    protected override bool IsOnTab(Tov_BookInfo entry) =>
        curTap == SortTap.Total || Tov_Data.Instance.GetHeroParam(entry.bookId)?.nation == (int)curTap;

    /// <summary>The first tab lists every hero.</summary>
    protected override int TabOf(Tov_BookInfo entry) => (int)SortTap.Total;

    protected override void ShowEntry(Tov_BookInfo entry)
    {
        backPanel.SetHero(entry.bookId);
        base.ShowEntry(entry);
    }
}
