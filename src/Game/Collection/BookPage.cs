using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a collection's selected entry: its story and its reward. Each collection adds what it knows of a hero or a piece.</summary>
public abstract class BookPage : Component
{
    /// <summary>The entry's story.</summary>
    public Text explain;

    public BookReward reward;

    public virtual void Show(Tov_BookInfo entry)
    {
        // If the last entry's reward has just been claimed, its burst may still show.
        reward.rewardFX.SetActive(false);
        SetReward(entry);
    }

    /// <summary>Shows what all collections tell of an entry: its story and its reward.</summary>
    public void SetReward(Tov_BookInfo entry)
    {
        explain.Value = Tov_Language.STR_Data(entry.explain);
        reward.Show(entry);
    }

    /// <summary>Lets the reward that is being claimed shine for a moment. If the page goes on to another entry, that ends it.</summary>
    public void RewardFX() => reward.Shine();
}

/// <summary>The reward of an entry, and the button that claims it. Its template is <c>menuui/book-reward</c>.</summary>
public sealed class BookReward : Component
{
    /// <summary>The seconds for which the burst of a claimed reward shows.</summary>
    private const float ShineTime = 2;

    public Picture rewardIcon;
    public Text rewardCount;

    /// <summary>The button's look for each <see cref="BookState"/>.</summary>
    public Node[] rewardObjects = [];

    public Node rewardFX;

    private Routine? shining;

    public void Show(Tov_BookInfo entry)
    {
        rewardIcon.Sprite = ItemIcon.Sprite((Tov_Property)entry.rewardType);
        rewardCount.Value = Format.Gain(entry.rewardCount);
        entry.ShowState(rewardObjects);
    }

    public void Shine()
    {
        rewardFX.SetActive(true);
        shining?.Stop();
        shining = After(ShineTime, () => rewardFX.SetActive(false));
    }

    /// <summary>Ends the burst, which wouldn't end by itself once the page is left.</summary>
    protected override void OnDisabled() => rewardFX.SetActive(false);
}
