using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The selected friend's name, guild, troops and heroes. They are fetched when the friend is first shown.</summary>
public sealed class Tov_FriendShowPanel : Component
{
    /// <summary>The swordsmen, the spearmen and the archers. <see cref="Tov_UserSoldiers"/> has them in the same order.</summary>
    private static readonly Troop[] Troops =
    [
        new(Key: 102, FirstId: 11001, Prefix: "Thumbnail_Sword"),
        new(Key: 103, FirstId: 12001, Prefix: "Thumbnail_Spear"),
        new(Key: 104, FirstId: 13001, Prefix: "Thumbnail_Archer"),
    ];

    /// <summary>The pictures of the swordsmen, the spearmen and the archers, one for every soldier that a troop can have.</summary>
    public Picture[] sword = [], spear = [], acher = [];
    public Tov_FriendHero[] heros = [];
    public Text friendName, guildName;

    /// <summary>Stands before the guild's name.</summary>
    public Node guildFlag;

    /// <summary>Holds heroes and troops with their captions. It hides while there is no friend to show.</summary>
    public Node forces;

    /// <summary>The friend who is shown.</summary>
    [State]
    public int userKey;

    public void SetPanel(Tov_FriendInfo friend)
    {
        userKey = friend.userInfo.user_key;
        guildFlag.SetActive(true);
        forces.SetActive(true);
        if (friend.soldiers != null)
        {
            SetDetailInfo(friend);
        }
        else
        {
            // Until the answer is there, the last friend's heroes must not stand under this one's name.
            Show(troops: null, heroes: []);
            guildName.Value = "";
            RequestFriendDetail();
        }

        friendName.Value = $"{Text.Escape(friend.userInfo.nickname)} <color={Ink.Name}>{Format.LevelFrom0(friend.userInfo.lv)}</color>";
    }

    /// <summary>Fetches the friend's guild, troops and heroes. If that fails, they stay hidden until the player selects somebody else and comes back.</summary>
    public void RequestFriendDetail()
    {
        int asked = userKey;
        this.Ask(new Tov_NetFriendDetail { data = new() { friend_key = asked } }, show: answer => ResultFriendDetail(asked, answer));
    }

    public void ResultFriendDetail(int friendKey, Tov_NetFriendDetail.ResultInfo answer)
    {
        if (friendKey != userKey || Tov_UserInfo.Instance.friendManager.GetFriendInfo(friendKey) is not { } friend)
        {
            return;
        }

        // A friend without a guild comes without this record. The levels of the troops are missing then, and count as the first.
        Tov_NetFriendDetail.UserFriendDetailData? detail = answer.UserFriendDetail;
        int[] levels = detail == null ? [1, 1, 1] : [detail.soldier_swordman_lv, detail.soldier_spearman_lv, detail.soldier_archer_lv];
        friend.guildName = detail?.guild_name ?? Tov_Language.STR("value_menu_NoGuild");
        friend.soldiers = new Tov_UserSoldiers();
        foreach ((int kind, Troop troop) in Troops.Index())
        {
            // The answer counts levels from 1, and troops count them from 0.
            friend.soldiers.SetSoldierOption(kind, levels[kind] - 1);

            // In spite of its name, formation_lv is the number of the troop's soldiers.
            int count = answer.UserFriendDetailFormation.FirstOrDefault(row => row.formation_key == troop.Key)?.formation_lv ?? 0;
            friend.soldiers.SetSoldierCount(kind, count);
        }

        friend.heroData = [.. answer.UserFriendDetailGeneral.Select(static row => new Tov_InvenHeroData
        {
            heroId = row.general_key,
            level = row.user_general_lv - 1,
            grade = row.user_general_grade,
            overpower = row.user_general_overpower,
        })];
        SetDetailInfo(friend);
    }

    public void SetDetailInfo(Tov_FriendInfo friend)
    {
        guildName.Value = Text.Escape(friend.guildName);
        Show(friend.soldiers, friend.heroData ?? []);
    }

    /// <summary>Shows nothing until the list of friends is known.</summary>
    public void Clear()
    {
        userKey = 0;
        guildFlag.SetActive(false);
        forces.SetActive(false);
        friendName.Value = guildName.Value = "";
    }

    /// <summary>Says that there is no friend to show.</summary>
    public void EmptyPanel()
    {
        Clear();
        friendName.Value = Tov_Language.STR("value_menu_friend_noexist");
        guildName.Value = Tov_Language.STR("value_menu_friend_noguild");
    }

    private void Show(Tov_UserSoldiers? troops, Tov_InvenHeroData[] heroes)
    {
        Picture[][] pictures = [sword, spear, acher];
        foreach ((int kind, Troop troop) in Troops.Index())
        {
            ShowTroop(pictures[kind], troop, troops?.GetUserSoldier(kind));
        }

        foreach ((int i, Tov_FriendHero card) in heros.Index())
        {
            card.SetHero(heroes.ElementAtOrDefault(i));
        }
    }

    /// <summary>Shows as many soldiers of a troop as the friend has. Without a troop all its pictures are hidden.</summary>
    private static void ShowTroop(Picture[] pictures, Troop troop, Tov_UserSoldierData? soldiers)
    {
        foreach ((int i, Picture picture) in pictures.Index())
        {
            picture.Node.SetActive(i < soldiers?.count);
            if (soldiers != null)
            {
                string name = $"{troop.Prefix}{soldiers.soldierId - troop.FirstId:00}";
                picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("uicharacterthumnail", name);
            }
        }
    }

    /// <param name="Key">The troop's key in the server's answer.</param>
    /// <param name="FirstId">The id of its first soldier. The soldiers' pictures count from there.</param>
    /// <param name="Prefix">The beginning of the pictures' names.</param>
    private sealed record Troop(int Key, int FirstId, string Prefix);
}

/// <summary>One of a friend's heroes, with the name below the card.</summary>
public sealed class Tov_FriendHero : Component
{
    public Tov_HeroIcon_F icon;
    public Text nameText;

    public void SetHero(Tov_InvenHeroData? hero)
    {
        CharacterData.Param? row = hero == null ? null : Tov_Data.Instance.GetHeroParam(hero.heroId);
        Node.SetActive(row != null);
        if (hero != null && row != null)
        {
            icon.SetIcon(hero.heroId, hero.grade, hero.level, hero.overpower, row.Rarity, row.Element);
            nameText.Value = HeroPortrait.Name(hero.heroId);
        }
    }
}
