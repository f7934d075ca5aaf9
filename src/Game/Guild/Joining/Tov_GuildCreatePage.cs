using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The page on which a player founds a guild. Between visits it keeps the name, the flag and the emblem, but not the way to join.</summary>
public sealed class Tov_GuildCreatePage : Tov_GuildPage
{
    public InputField inputName;

    /// <summary>The pictures on the buttons that choose them.</summary>
    public Picture guildFlag, guildEmblem;

    public TabGroup joinTypeBtn;

    /// <summary>The banner and the name as others will see them.</summary>
    public Picture guildSelectFlag, guildSelectEmblem;

    public Text selectName;
    public PriceButton createButton;

    /// <summary>The numbers of the flag and the emblem, and the <see cref="GuildJoining"/>.</summary>
    [State]
    public int profileFlag, profileEmblem, joinType;

    private string GuildName => inputName.Value;

    public override void Open()
    {
        base.Open();
        createButton.Show(Tov_Property.GoldCoin, Tov_GuildManager.GuildMakeCost);

        // The button works without enough gold too, so that the player first hears what is wrong with the name.
        createButton.WhenShort = OnBtnCreate;
        SelectJoinType(GuildJoining.AtOnce);
        ShowBanner();
    }

    public void SelectJoinType(int type)
    {
        joinType = type;
        joinTypeBtn.Select(type);
    }

    /// <summary>Writes the name below the banner while the player types it, with letters that are still being composed.</summary>
    public void EnterGuildName() => selectName.Value = Text.Escape(GuildName.Insert(inputName.Caret, inputName.Composing));

    public void SelectFlag() => Pick(Tov_Popup_Guild_IconSelect.Flags, number => profileFlag = number);

    public void SelectEmblem() => Pick(Tov_Popup_Guild_IconSelect.Emblems, number => profileEmblem = number);

    public void OnBtnCreate()
    {
        if (GuildName.Length == 0)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.NameTheGuild));
        }
        else if (GuildName.Length > Tov_GuildManager.LongestName)
        {
            TellWrong("value_popup_guildname_long");
        }
        else if (!GuildName.All(NameRule.IsAllowed))
        {
            TellWrong("value_popup_nickname_special");
        }
        else if (!createButton.CanAfford)
        {
            Popups.Toast(Tov_Language.STR("NET_NOT_ENOUGH_GOLD"));
        }
        else
        {
            Popups.Open<Tov_Popup_GuildPreCreate>(popup =>
            {
                popup.profileFlag = profileFlag;
                popup.profileEmblem = profileEmblem;
                popup.makeCost = Tov_GuildManager.GuildMakeCost;
                popup.actionOk = CreateGuild;
            });
        }
    }

    protected override void OnUpdate() => EnterGuildName();

    /// <summary>Says what is wrong with the name. Then the player can go on typing it.</summary>
    private void TellWrong(string key) => Popups.Message(Tov_Language.STR(key))?.closed = inputName.BeginEdit;

    /// <summary>Lets the player choose a flag or an emblem. The present one isn't marked, so that a press on it closes the popup too.</summary>
    private void Pick(int kind, Action<int> take) => Tov_Popup_Guild_IconSelect.Pick(kind, current: -1, number =>
    {
        take(number);
        ShowBanner();
    });

    private void ShowBanner()
    {
        GuildLook.ShowBanner(guildFlag, guildEmblem, profileFlag, profileEmblem);
        GuildLook.ShowBanner(guildSelectFlag, guildSelectEmblem, profileFlag, profileEmblem);
    }

    private void CreateGuild() => this.Ask(
        new Tov_NetGuildMake { data = new() { name = GuildName, flag = profileFlag, mark = profileEmblem, open = joinType } },
        apply: static _ => Player.Add(Tov_Property.GoldCoin, -Tov_GuildManager.GuildMakeCost),
        show: EndCreateGuild,
        known: Refusals,
        failed: Refusals.IfNotListed(static () => Popups.Message(Tov_Language.STR(MessageKey.RequestFailed))),
        quiet: true);

    /// <summary>The messages for the failures of a new guild. The game's own server never refuses one because of a season's end.</summary>
    private Dictionary<int, Action> Refusals => new(Tov_GuildJoinPage.JoinRefusals.Concat(Tov_GameManager.TellsNotStored))
    {
        [Tov_NetErrorCode.PVP_SEASON_END] = TellSeasonEnd,
        [GuildErrorCode.NameTaken] = () => TellWrong("value_popup_guild_exist"),
        [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer,
    };

    private void EndCreateGuild(Tov_NetGuildMake.ResultInfo answer)
    {
        Tov_Popup_GuildJoin.Announce(Tov_Popup_GuildJoin.Founded, Tov_GuildInfo.From(answer.guild!));
        guildUI.OpenGuildHome();
    }
}

/// <summary>Asks whether the player wants to pay for founding.</summary>
public sealed class Tov_Popup_GuildPreCreate : Tov_Popup
{
    /// <summary>The new guild's banner.</summary>
    public Picture flag, emblem;

    public PriceButton cost;

    [State]
    public int makeCost, profileFlag, profileEmblem;

    public override void SetPopup()
    {
        cost.Show(Tov_Property.GoldCoin, makeCost);
        GuildLook.ShowBanner(flag, emblem, profileFlag, profileEmblem);
    }
}
