using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A box out of which an item jumps.</summary>
public sealed class Tov_ResultItemBox : Component
{
    public Animator animator;
    public Picture item;
    public Text itemCount;

    [State]
    public bool animStart;

    [State]
    public bool animEnd;

    public void SetItem(int type, int count)
    {
        item.Sprite = ItemIcon.Sprite((Tov_Property)type);
        itemCount.Value = Format.Gain(count);
        animStart = true;
        animEnd = false;
        animator.SetFlag("start", true);
    }

    /// <summary>Called by the clip at its end.</summary>
    public void AnimEnd() => animEnd = true;
}

/// <summary>A single reward: an item, or a hero.</summary>
public sealed class Tov_ResultReward : Component
{
    private const int Hero = 9;

    public Node itemReward;
    public Node heroReward;
    public Node itemPos;
    public Picture iconImage;
    public Text itemCount;
    public Text heroName;

    [State]
    public Action? actionRewardEnd;

    /// <param name="type">The item's id, or 9 for a hero.</param>
    /// <param name="count">How many; a hero's id.</param>
    public void SetReward(int type, int count)
    {
        itemReward.SetActive(type != Hero);
        heroReward.SetActive(type == Hero);
        if (type == Hero)
        {
            iconImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"{count}_1");
            heroName.Value = HeroPortrait.Name(count);
            return;
        }

        ItemIcon.Put(type, itemPos);
        itemCount.Value = Format.Gain(count);
    }

    /// <summary>For the end of a clip. No clip calls it at present.</summary>
    public void OnOpenEnd() => actionRewardEnd?.Invoke();
}

/// <summary>The boxes that a battle brought.</summary>
public sealed class Tov_GetItemBoxUI : Component
{
    // Seconds until the boxes count as shown, and from then until they are hidden.
    private const float ShowTime = 0.3f;
    private const float HideTime = 0.5f;

    public Tov_ResultItemBox[] itemBoxes = [];

    [State]
    public Tov_ResultInfo? resultInfo;

    [State]
    public bool procEnd;

    /// <summary>Shows the boxes for a moment. Nothing calls it at present.</summary>
    public IEnumerator<Wait> GetBox()
    {
        procEnd = false;
        yield return Wait.Seconds(ShowTime);
        procEnd = true;
        yield return Wait.Seconds(HideTime);
        Node.SetActive(false);
    }
}
