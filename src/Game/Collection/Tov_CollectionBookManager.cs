using Stagecraft;

namespace Hollin.TovRPG;

public enum BookState
{
    Missing,

    /// <summary>Collected, and its reward is waiting.</summary>
    Waiting,
    Claimed,
}

/// <summary>One entry of a book: not collected, collected with its reward waiting, or done.</summary>
public sealed class Tov_BookInfo
{
    /// <summary>The server's number of the entry, with which its reward is claimed.</summary>
    public int index;

    /// <summary>The id of the hero or the piece of equipment.</summary>
    public int bookId;

    public string name = "";
    public int worth;
    public int rewardType;
    public int rewardCount;
    public bool isComplete;
    public bool isGetReward;
    public string explain = "";

    public BookState State => (isComplete, isGetReward) switch
    {
        (_, true) => BookState.Claimed,
        (true, false) => BookState.Waiting,
        (false, false) => BookState.Missing,
    };

    /// <summary>Marks an entry as collected if its reward has been claimed.</summary>
    public void CheckCollection() => isComplete |= isGetReward;

    /// <summary>Shows the mark of the entry's state and hides the other two.</summary>
    public void ShowState(Node[] marks)
    {
        foreach ((int i, Node mark) in marks.Index())
        {
            mark.SetActive(i == (int)State);
        }
    }
}

/// <summary>A book of everything there is to collect. Only the server knows what the player has of it.</summary>
public abstract class Tov_CollectionBookManager
{
    public List<Tov_BookInfo> collections = [];

    public virtual void SetCollection() => collections = [];

    public Tov_BookInfo? GetBookInfo(int id) => collections.Find(book => book.bookId == id);

    /// <summary>Takes over what the server says of a collected entry. A reward of 0 is still waiting.</summary>
    protected void Merge(int id, int index, int reward)
    {
        if (GetBookInfo(id) is { } entry)
        {
            (entry.index, entry.isGetReward, entry.isComplete) = (index, reward > 0, reward == 0);
            entry.CheckCollection();
        }
    }

    /// <summary>All entries of a book, the rarest first, none collected.</summary>
    protected void SetCollection(int type) => collections =
    [
        .. from row in Tov_Data.Instance.GetCollectionBookData(type)
           orderby row.worth descending, row.id
           select new Tov_BookInfo
           {
               bookId = row.id,
               name = row.name,
               worth = row.worth,
               explain = row.explain,
               rewardType = row.rewardtype,
               rewardCount = row.rewardcount,
           },
    ];
}

public sealed class Tov_HeroCollection : Tov_CollectionBookManager
{
    public override void SetCollection() => SetCollection(0);

    public void Merge(Tov_NetHeroCollectionList.ResultInfo answer) => Array.ForEach(answer.UserGeneralBook, row => Merge(row.general_key, row.idx, row.reward));
}

public sealed class Tov_EquipCollection : Tov_CollectionBookManager
{
    public override void SetCollection() => SetCollection(1);

    public void Merge(Tov_NetEquipCollectionList.ResultInfo answer) => Array.ForEach(answer.UserEquipBook, row => Merge(row.equip_tid, row.idx, row.reward));
}
