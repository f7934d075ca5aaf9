using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Stamps the stars of a victory.</summary>
public sealed class Tov_ResultStarEvent : Component
{
    public Tov_ResultUI resultUI;

    /// <summary>Whether the stars are all there.</summary>
    [State]
    public bool starAnimEnd;

    public void SetStar(int star)
    {
        starAnimEnd = false;
        Get<Animator>()?.SetNumber("star", star);
        Get<Animator>()?.SetTrigger("show");
    }

    /// <summary>Lets the result go on, when the clip has ended. The clip calls it.</summary>
    public void StarAnimEnd()
    {
        if (!starAnimEnd)
        {
            starAnimEnd = true;
            resultUI.StarAnimEnd();
        }
    }
}

/// <summary>Shows an item that a battle has brought.</summary>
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

/// <summary>Shows what the first victory on a stage brings.</summary>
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

    /// <summary>Reserved: nothing calls it.</summary>
    public void Close() => Node.SetActive(false);
}
