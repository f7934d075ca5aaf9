using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Stamps the stars of a victory.</summary>
public sealed class Tov_ResultStarEvent : Component
{
    public Tov_ResultUI resultUI;

    [State]
    public bool starAnimEnd;

    public void SetStar(int star)
    {
        starAnimEnd = false;
        Get<Animator>()?.SetNumber("star", star);
        Get<Animator>()?.SetTrigger("show");
    }

    /// <summary>Called by the clip at its end.</summary>
    public void StarAnimEnd()
    {
        if (!starAnimEnd)
        {
            starAnimEnd = true;
            resultUI.StarAnimEnd();
        }
    }
}

/// <summary>An item that a battle brought.</summary>
public sealed class Tov_ResultGetItem : Component
{
    public Picture ground, icon;
    public Text countNum, itemName;

    public void SetItem(int id, int count)
    {
        itemName.Value = ItemIcon.Name(id);
        ground.Colour = ItemIcon.Ground((Tov_Property)id);
        icon.Sprite = ItemIcon.Sprite((Tov_Property)id);
        countNum.Value = Format.Gain(count);
    }
}

/// <summary>What the first victory on a stage brings.</summary>
public sealed class Tov_ScenarioFirstReward : Component
{
    public Node itemPos;
    public Text itemName;
    public Text itemCount;

    public void SetReward(int type, int count)
    {
        Tov_SoundManager.Play(SoundId.FirstClear);
        ItemIcon.Put(type, itemPos);
        itemName.Value = ItemIcon.Name(type);
        itemCount.Value = Format.Gain(count);
    }

    public void Close() => Node.SetActive(false);
}
