using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One step of a pass, with its two gifts.</summary>
public sealed class PassColumn : Component
{
    public Text title;

    /// <summary>The light behind the last step that was reached.</summary>
    public Node newest;

    public Tov_PassItemDayInfo free, premium;
}

/// <summary>One gift of a pass.</summary>
public sealed class Tov_PassItemDayInfo : Component
{
    public RewardCell reward;
    public Node mark, lockImage;

    private (Tov_Property Item, int Count) gift;

    /// <param name="item">The item of the gift.</param>
    /// <param name="count">How many there are.</param>
    /// <param name="isClaimed">Whether the player has received it.</param>
    /// <param name="isReached">Whether it can be received now.</param>
    public void Show(int item, int count, bool isClaimed, bool isReached)
    {
        gift = ((Tov_Property)item, count);
        SetDayInfo();
        if (isClaimed)
        {
            PassItem();
        }
        else if (isReached)
        {
            SetActiveDay();
        }
    }

    /// <summary>Shows the gift as not reached yet.</summary>
    public void SetDayInfo()
    {
        reward.Show(gift.Item, gift.Count);
        mark.SetActive(false);
        lockImage.SetActive(true);
    }

    /// <summary>Takes the padlock away.</summary>
    public void SetActiveDay() => lockImage.SetActive(false);

    /// <summary>Puts the mark of a received gift on it.</summary>
    public void SetMark() => mark.SetActive(true);

    /// <summary>Shows the gift as claimed.</summary>
    public void PassItem()
    {
        SetActiveDay();
        SetMark();
    }

    /// <summary>Answers a press on the gift with what it is.</summary>
    public void Tell() => Popups.Toast(ItemIcon.Counted((int)gift.Item, gift.Count));

    /// <summary>Celebrates that the player has got the gift.</summary>
    public void GetItem() => EventHost.Celebrate(reward.Node, gift.Item, gift.Count, SoundId.Gift);
}
