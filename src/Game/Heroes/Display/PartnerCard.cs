using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An old friend, what the friendship gives, and a lock that keeps the player's copy from being used up.</summary>
public sealed class PartnerCard : Component
{
    /// <summary>The opacity of the gift on a pale card.</summary>
    private const float PaleAlpha = 0.5f;

    public Tov_HeroIcon_F relationIcon;
    public Text friendName, title, relationValue;

    /// <summary>The mark that shows if the player has the friend.</summary>
    public Node relationOn;

    public Picture lockIcon;

    /// <summary>The player's copy of the friend, if there is one. Without one the lock's button is hidden.</summary>
    private Tov_InvenHeroData? copy;

    /// <param name="friend">The friend to show.</param>
    /// <param name="paleIfMissing">Whether the card is pale if the player doesn't have the friend.</param>
    public void Show(OldFriend friend, bool paleIfMissing)
    {
        copy = friend.Copy;
        if (copy != null)
        {
            relationIcon.SetIcon(copy);
        }
        else
        {
            relationIcon.SetIcon(friend.Row.Id, grade: 0, level: 0, overPower: 0, friend.Row.Rarity, friend.Row.Element);
        }

        bool isPale = paleIfMissing && copy == null;
        relationIcon.heroIcon.IsGrey = relationIcon.worth.IsGrey = isPale;
        relationValue.Get<FadeGroup>()!.Alpha = isPale ? PaleAlpha : 1;
        relationOn.SetActive(copy != null);
        friendName.Value = HeroPortrait.Name(friend.Row.Id);
        title.Value = friend.Title;
        relationValue.Value = $"{Tov_Language.STR(GiftKey(friend.Gift))} {Amount(friend)}";
        ShowLock();
    }

    public void OnLock() => this.FlipLock(copy!, ShowLock);

    /// <summary>
    /// Writes how much a friend gives. Defence is a percentage itself, so "+10%" would promise too much, and some modes only multiply what the hero had at level 1.
    /// </summary>
    private static string Amount(OldFriend friend) => friend.Gift == FriendGift.Defence
        ? Tov_Language.STR("value_leader_factor", HeroStatLines.Decimals(1 + friend.Bonus, "0.##"))
        : "+" + HeroStatLines.Percent(friend.Bonus);

    private static string GiftKey(FriendGift gift) => gift switch
    {
        FriendGift.Attack => "value_attack",
        FriendGift.Health => "value_health",
        FriendGift.Agility => "value_attack_speed",
        _ => "value_defence",
    };

    private void ShowLock()
    {
        lockIcon.Node.SetActive(copy != null);
        lockIcon.Sprite = Locking.Sprite(copy is { isLock: true });
    }
}
