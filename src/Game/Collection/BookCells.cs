using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An entry in the list of a collection. It is grey until the player has collected it.</summary>
public abstract class BookCell : Component
{
    /// <summary>The entry's marks, one for each <see cref="BookState"/>.</summary>
    public Node[] rewardObject = [];

    [State]
    public Tov_BookInfo bookInfo;

    public void SetItem(Tov_BookInfo entry)
    {
        bookInfo = entry;
        Node.Name = $"entry{entry.bookId}";
        entry.ShowState(rewardObject);
        ShowIcon(isGrey: entry.State == BookState.Missing);
    }

    /// <summary>Shows that the entry's reward has been claimed.</summary>
    public void RewardGet() => bookInfo.ShowState(rewardObject);

    protected abstract void ShowIcon(bool isGrey);
}

public sealed class Tov_HeroCollecionItem : BookCell
{
    public Tov_HeroIcon_F heroIcon;

    public int heroId => bookInfo.bookId;

    protected override void ShowIcon(bool isGrey)
    {
        int element = Tov_Data.Instance.GetHeroParam(heroId)!.Element;
        heroIcon.SetIcon(heroId, grade: 0, level: 0, overPower: 0, bookInfo.worth, element);
        heroIcon.heroIcon.IsGrey = isGrey;

        // The book is about the hero, not about one of the player's copies, which may be at any level.
        heroIcon.levelNum.Node.SetActive(false);
        heroIcon.grade.Node.SetActive(false);
    }
}

public sealed class Tov_EquipCollectionItem : BookCell
{
    public Tov_EquipIcon equipIcon;

    public int equipId => bookInfo.bookId;

    protected override void ShowIcon(bool isGrey)
    {
        equipIcon.SetIcon(equipId, bookInfo.worth, level: 0, Tov_EquipIcon.NoElement);
        equipIcon.equipIcon.IsGrey = isGrey;
    }
}
