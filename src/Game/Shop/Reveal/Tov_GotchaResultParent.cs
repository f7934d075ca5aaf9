using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One result of a draw: a card in the colour of its rank, which turns into what was drawn.</summary>
public abstract class Tov_GotchaResultParent : Component
{
    public Animator animator;
    public Picture card;

    /// <summary>The rays behind the result.</summary>
    public Picture gradeEffect;

    /// <summary>The cloud below a result in an upper row.</summary>
    public Node cloud;

    /// <summary>What was drawn (<see cref="Tov_GotchaEffect.Heroes"/>, equipment or items), and how many of an item.</summary>
    [State]
    public int type, count;

    private int rank;

    protected static Tov_AssetLoader Assets => Tov_AssetLoader.Instance;

    /// <summary>Fills the card, by <see cref="type"/> and <see cref="count"/>, which must have been set before.</summary>
    /// <param name="id">The hero, piece or item.</param>
    /// <param name="name">The key of its name.</param>
    public abstract void SetResult(int id, string name);

    /// <summary>Turns the card over, unless it is open already.</summary>
    public void Open(bool silently = false)
    {
        if (animator.GetFlag("open"))
        {
            return;
        }

        animator.SetFlag("open", true);
        OnOpened();
        if (!silently)
        {
            Tov_SoundManager.Play(RankLook.Sound(rank));
        }
    }

    protected virtual void OnOpened()
    {
    }

    protected void SetRank(int value)
    {
        rank = value;
        card.Sprite = RankLook.Card(rank);
        gradeEffect.Sprite = RankLook.Rays(rank);
        animator.SetFlag("rare", rank >= RankLook.A);
    }
}

/// <summary>A drawn hero, who cheers on arriving.</summary>
public sealed class Tov_GotchaResultHero : Tov_GotchaResultParent
{
    /// <summary>The seconds for which a hero cheers on arriving.</summary>
    private const float CheerTime = 1.6f;

    /// <summary>The scale of a result from which on its hero needs the more detailed pictures.</summary>
    private const float SharpFrom = 1.5f;

    /// <summary>The place of the hero's figure.</summary>
    public Node heroObject;

    /// <summary>The sign of the hero's rank.</summary>
    public Picture garde;

    public Text heroName;

    /// <summary>The stars around a hero of rank A, and those around one of rank S or above.</summary>
    public Node gradeAFx, gardeSFx;

    /// <summary>Shows on a hero whom the player didn't have before.</summary>
    public Node newMark;

    private int heroId;

    public override void SetResult(int id, string name)
    {
        heroId = id;
        int rank = RankLook.OfHero(id);
        SetRank(rank);
        garde.Sprite = Assets.GetSpriteFromFile("interface", $"commonimg_a{rank:00}");
        heroName.Value = Tov_Language.STR_Data(name);
        gradeAFx.SetActive(rank == RankLook.A);
        gardeSFx.SetActive(rank >= RankLook.S);
    }

    /// <summary>Makes the hero's figure. That waits until the card turns, so all are made in one frame only if the player turns all cards at once.</summary>
    public void HeroIn()
    {
        if (Assets.InstantiateFromFile("hero", heroId.ToString(CultureInfo.InvariantCulture), heroObject) is { } puppet)
        {
            HeroPortrait.Pose(puppet, "victory");
            if (Node.LocalScale.X > SharpFrom)
            {
                HeroPortrait.UseCloseUpPictures(puppet, heroId);
            }

            After(CheerTime, () => puppet.GetBelow<Animator>()?.SetFlag("victory", false));
        }
    }

    /// <summary>Brings the hero in as soon as the clip of the turning card shows the hero's place.</summary>
    protected override void OnOpened() => StartRoutine(Enter());

    private IEnumerator<Wait> Enter()
    {
        yield return Wait.Until(() => heroObject.IsActive);
        HeroIn();
    }
}

/// <summary>A drawn piece of equipment.</summary>
public sealed class Tov_GotchaResultTreasure : Tov_GotchaResultParent
{
    public Picture treasureImage, gradeImage, badge;
    public Text itemName;

    public override void SetResult(int id, string name)
    {
        int rank = Tov_Data.Instance.GetTreasureData(id)?.grade ?? 0;
        SetRank(rank);
        treasureImage.Sprite = Assets.GetSpriteFromFile("treasureicon", id.ToString("00", CultureInfo.InvariantCulture));
        gradeImage.Sprite = Assets.GetSpriteFromFile("treasureicon", $"UI_Equip_RareBox{rank:00}");
        badge.Sprite = HeroBadges.Rank(rank);
        itemName.Value = Tov_Language.STR_Data(name);
    }
}

/// <summary>A drawn item, or heroes and materials that are shown as plain icons.</summary>
public sealed class Tov_GotchaResultItem : Tov_GotchaResultParent
{
    /// <summary>The rank whose colours and light all plain icons get. Items have no rank of their own.</summary>
    public const int StandInRank = RankLook.A;

    public Picture itemIcon;
    public Text itemName;

    /// <summary>The note that a box or a pouch waits in the mailbox.</summary>
    public Node byMail;

    public override void SetResult(int id, string name)
    {
        bool isHero = type == Tov_GotchaEffect.Heroes;
        SetItem(isHero ? HeroPortrait.Face(id) : ItemIcon.Sprite((Tov_Property)id), name, count);
        byMail.SetActive(!isHero && Boxes.IsBox((Tov_Property)id));
    }

    public void SetItem(Sprite? sprite, string name, int amount)
    {
        SetRank(StandInRank);
        itemIcon.Sprite = sprite;
        itemName.Value = $"{Tov_Language.STR_Data(name)} {Format.Gain(amount)}";
    }
}
