using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>How far the player is with an entry of a collection.</summary>
public enum BookState
{
    Missing,

    /// <summary>Collected, and its reward is waiting.</summary>
    Waiting,
    Claimed,
}

/// <summary>One entry of a book: a hero or a piece of equipment, with the reward for having had it.</summary>
public sealed class Tov_BookInfo
{
    /// <summary>The server's number of the entry, with which its reward is claimed.</summary>
    public int index;

    /// <summary>The id of the hero or the piece of equipment.</summary>
    public int bookId;

    /// <summary>The key of the entry's name. Reserved: no screen reads it, since they take names from the tables of heroes and equipment.</summary>
    public string name = "";

    /// <summary>The rarity, counted from 0.</summary>
    public int worth;

    /// <summary>The reward's <see cref="Tov_Property"/>.</summary>
    public int rewardType;

    public int rewardCount;

    /// <summary>Whether the player has ever had the hero or the piece.</summary>
    public bool isComplete;

    /// <summary>Whether the reward has been claimed.</summary>
    public bool isGetReward;

    /// <summary>The key of the entry's story.</summary>
    public string explain = "";

    public BookState State => (isComplete, isGetReward) switch
    {
        (_, true) => BookState.Claimed,
        (true, false) => BookState.Waiting,
        (false, false) => BookState.Missing,
    };

    /// <summary>Marks an entry as collected if its reward has been claimed. Reserved: nothing calls it, since the server lists only collected ones.</summary>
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

    /// <summary>Whether the server has said what the player has collected.</summary>
    private bool isLoaded;

    /// <summary>The number of entries whose reward is waiting.</summary>
    public int WaitingRewards => collections.Count(static entry => entry.State == BookState.Waiting);

    /// <summary>The number of rewards that wait, with those of heroes or pieces that the server hasn't listed yet.</summary>
    /// <param name="ownedIds">The ids of what the player has.</param>
    public int WaitingRewardsWith(IEnumerable<int> ownedIds)
    {
        // Before the server's first answer nobody knows which rewards have been claimed.
        return WaitingRewards + (isLoaded ? ownedIds.Distinct().Count(id => GetBookInfo(id)?.State == BookState.Missing) : 0);
    }

    /// <summary>Empties the book. The collections override this to fill the book with all entries, of which none is collected yet.</summary>
    public virtual void SetCollection() => collections = [];

    public Tov_BookInfo? GetBookInfo(int id) => collections.Find(book => book.bookId == id);

    /// <summary>Takes over what the server says of the collected entries.</summary>
    /// <param name="rows">For each entry the id of the hero or the piece, the server's number, and 0 while the reward waits or more once it has been claimed.</param>
    protected void MarkCollected(IEnumerable<(int Id, int Index, int Reward)> rows)
    {
        isLoaded = true;
        foreach ((int id, int index, int reward) in rows)
        {
            if (GetBookInfo(id) is { } entry)
            {
                entry.index = index;
                entry.isComplete = true;
                entry.isGetReward = reward > 0;
            }
        }
    }

    /// <summary>Fills the book with all entries of a sheet of the table. The rarest come first, and none is collected.</summary>
    protected void FillFrom(int sheet)
    {
        isLoaded = false;
        collections =
        [
            .. from row in Tov_Data.Instance.GetCollectionBookData(sheet)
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
}

public sealed class Tov_HeroCollection : Tov_CollectionBookManager
{
    public override void SetCollection() => FillFrom(CollectionBookData.Heroes);

    public void Merge(Tov_NetHeroCollectionList.ResultInfo answer) =>
        MarkCollected(answer.UserGeneralBook.Select(static row => (row.general_key, row.idx, row.reward)));
}

public sealed class Tov_EquipCollection : Tov_CollectionBookManager
{
    public override void SetCollection() => FillFrom(CollectionBookData.Equipment);

    public void Merge(Tov_NetEquipCollectionList.ResultInfo answer) =>
        MarkCollected(answer.UserEquipBook.Select(static row => (row.equip_tid, row.idx, row.reward)));
}
