using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows an entry of the guild board, with its card. No screen has a board.</summary>
public sealed class Tov_ChatBoardMessageBox : Component
{
    public Picture profileImage;
    public Text userName, dateTime, message;
    public Button btnDelete;

    /// <summary>The place for the mark of the author's tier.</summary>
    public Node markPos;

    public Tov_BoardGetItem getItemPanel;
    public Tov_BoardPvpMessage pvpWinPanel;

    [State]
    public Action<int>? actionDelete;

    /// <summary>The entry that shows.</summary>
    [State]
    public int id;

    /// <summary>Shows an entry. Its author and the guild's leaders get a button that deletes it.</summary>
    public void SetMessage(Tov_GuildBoadMessage entry)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        id = entry.id;
        message.Value = Text.Escape(entry.message);
        userName.Value = Text.Escape(entry.username);
        dateTime.Value = entry.date.ToString("yyyy.MM.dd", CultureInfo.InvariantCulture);
        profileImage.Sprite = HeroPortrait.SmallOnDormantScreens(entry.profile);
        ArenaTier.ShowMark(markPos, entry.tier);
        btnDelete.Node.SetActive(entry.userKey == player.userKey || player.guildManager.myInfo.IsLeader);
        ShowCard(entry);
    }

    protected override void OnCreated() => btnDelete.Click.Add(() => actionDelete?.Invoke(id));

    /// <summary>Shows the card that belongs to an entry: that of a draw, or one for the arena. A plain message has none.</summary>
    private void ShowCard(Tov_GuildBoadMessage entry)
    {
        bool isDraw = entry.type == Tov_GuildBoadMessage.DrawCard;
        getItemPanel.Node.SetActive(isDraw);
        if (isDraw)
        {
            getItemPanel.SetItemBoard(entry.data);
        }

        bool isArena = !isDraw && entry.type != Tov_GuildBoadMessage.Plain;
        pvpWinPanel.Node.SetActive(isArena);
        if (isArena)
        {
            pvpWinPanel.SetBoard(entry.data);
        }
    }
}

/// <summary>The card of a draw.</summary>
public sealed class Tov_BoardGetItem : Component
{
    /// <summary>Ids up to this one are items, and those above it heroes.</summary>
    private const int LastItem = 1000;

    public CellList itemObjects;

    /// <summary>Shows the heroes of the draw. The cells of items stay empty.</summary>
    public void SetItemBoard(string data) => itemObjects.Show(
        Tov_GuildBoadMessage.ReadCard<Tov_BoardMessage_Gotcha>(data)?.items ?? [],
        static (Text name, Tov_BoardMessage_Gotcha.GotchaData item) =>
        {
            var hero = item.id > LastItem ? Tov_Data.Instance.GetHeroParam(item.id) : null;
            Tov_HeroIcon_F icon = name.Node.GetBelow<Tov_HeroIcon_F>(inactiveToo: true)!;
            icon.Node.SetActive(hero != null);
            name.Value = hero == null ? "" : Text.Escape(item.name);
            if (hero != null)
            {
                icon.SetIcon(item.id, item.grade, item.level, item.overPower, worth: hero.Rarity, attribute: hero.Element);
            }
        });
}

/// <summary>The card of a win, a new tier or a score.</summary>
public sealed class Tov_BoardPvpMessage : Component
{
    public Text text;

    /// <summary>Shows a card's record. One that can't be read leaves the text as it is.</summary>
    public void SetBoard(string data) => text.Value = Tov_GuildBoadMessage.ReadCard<Tov_BoardMessage_Pvp>(data) switch
    {
        { type: Tov_BoardMessage_Pvp.Win } card => $"{Text.Escape(card.nickName)} - {Tov_Language.STR($"pvp_win_{card.star}")}",
        { type: Tov_BoardMessage_Pvp.TierUp } card => $"{ArenaTier.Gate(card.tier)} {ArenaTier.Name(card.tier)} {Tov_Language.STR("value_pvpup")}",
        { type: Tov_BoardMessage_Pvp.PowerScore, star: int score } => Tov_Language.STR("value_board_power_score", Format.Number(score)),
        _ => text.Value,
    };
}
