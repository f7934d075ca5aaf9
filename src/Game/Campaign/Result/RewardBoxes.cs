using Stagecraft;

namespace Hollin.TovRPG;

// Boxes with the rewards of a battle. No result shows them.

/// <summary>A box out of which an item jumps.</summary>
public sealed class Tov_ResultItemBox : Component
{
    public Animator animator;
    public Picture item;
    public Text itemCount;

    /// <summary>Whether the item has begun to jump.</summary>
    [State]
    public bool animStart;

    /// <summary>Whether the item has landed.</summary>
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

    /// <summary>Notes that the item has landed, for a clip to call at its end.</summary>
    public void AnimEnd() => animEnd = true;
}

/// <summary>Shows a single reward, which is an item or a hero.</summary>
public sealed class Tov_ResultReward : Component
{
    private const int Hero = (int)Tov_Property.Hero;

    public Node itemReward;
    public Node heroReward;
    public Node itemPos;
    public Picture iconImage;
    public Text itemCount;
    public Text heroName;

    /// <summary>Runs when the reward has been shown.</summary>
    [State]
    public Action? actionRewardEnd;

    /// <param name="type">The reward, a <see cref="Tov_Property"/>.</param>
    /// <param name="count">The number of items, or the id of a hero.</param>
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

    /// <summary>Tells that the reward has been shown, for a clip to call at its end. No clip does so.</summary>
    public void OnOpenEnd() => actionRewardEnd?.Invoke();
}

/// <summary>Shows the boxes that a battle has brought.</summary>
public sealed class Tov_GetItemBoxUI : Component
{
    /// <summary>The seconds until the boxes count as shown, and those from then until they are hidden.</summary>
    private const float ShowTime = 0.3f, HideTime = 0.5f;

    public Tov_ResultItemBox[] itemBoxes = [];

    /// <summary>The result of that battle. Reserved: nothing uses it.</summary>
    [State]
    public Tov_ResultInfo? resultInfo;

    /// <summary>Whether the boxes count as shown.</summary>
    [State]
    public bool procEnd;

    /// <summary>Leaves the boxes in view for a moment, and then hides them. Reserved: nothing calls it.</summary>
    public IEnumerator<Wait> GetBox()
    {
        procEnd = false;
        yield return Wait.Seconds(ShowTime);
        procEnd = true;
        yield return Wait.Seconds(HideTime);
        Node.SetActive(false);
    }
}
