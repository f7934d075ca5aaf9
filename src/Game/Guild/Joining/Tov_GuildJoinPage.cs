using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The page on which a player looks for a guild, among recommended ones or by name, and joins it or applies to it.</summary>
public sealed class Tov_GuildJoinPage : Tov_GuildPage
{
    public CellList listItems;
    public InputField searchName;

    /// <summary>Turns the arrows on the refresh button.</summary>
    public Animator refresh;

    [State]
    public Tov_GuildInfo[] guildList = [];

    [State]
    public Tov_Popup_GuildInfo? guildInfoPopup;

    /// <summary>The time until which a player who has left a guild has to wait for the next one.</summary>
    private DateTime waitEnd;

    /// <summary>The messages for the result codes with which the server refuses to let a player join.</summary>
    public static Dictionary<int, Action> JoinRefusals => new()
    {
        [GuildErrorCode.MustWait] = static () => Popups.Refuse(Tov_Language.STR("value_Guild_join_error")),
        [GuildErrorCode.Full] = static () => Popups.Refuse(Tov_Language.STR("value_Guild_full")),
        [Tov_NetErrorCode.ALREADY_GUILD_MEMBER] = static () => Popups.Refuse(Tov_Language.STR("value_Guild_already_guild_member")),
        [Tov_NetErrorCode.NOT_EXIST_GUILD] = static () => Popups.Refuse(Tov_Language.STR("value_Guild_gone")),
    };

    public override void Open()
    {
        base.Open();
        ShowRecommended();
    }

    public override void Close()
    {
        base.Close();
        listItems.Clear();
    }

    public void OnRefresh()
    {
        refresh.Play("turn");
        ShowRecommended();
    }

    /// <summary>Searches guilds by the typed name. Afterwards the next name can be typed over it.</summary>
    public void OnGuildSearch()
    {
        searchName.EditAnew();
        if (searchName.Value.Trim().Length == 0)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.EnterGuildName));
            return;
        }

        this.Ask(
            new Tov_NetGuildSearch { data = new() { name = searchName.Value } },
            show: answer => SetGuildList(answer.guild_list),
            known: new() { [GuildErrorCode.NotFound] = static () => Popups.Toast(Tov_Language.STR("value_popup_guild_not_found")) });
    }

    /// <summary>Leads to the page on which the player can found a guild, unless they have to wait.</summary>
    public void CreateGuild()
    {
        if (Stage.Clock.Now < waitEnd)
        {
            JoinRefusals[GuildErrorCode.MustWait]();
        }
        else
        {
            guildUI.ChangePage(PageType.Create, back: false);
        }
    }

    /// <summary>Empties the search, and shows the recommended guilds.</summary>
    private void ShowRecommended()
    {
        searchName.Value = "";
        this.Ask(new Tov_NetGuildRecommend(), show: answer =>
        {
            waitEnd = Wire.ReadTime(answer.wait_end_dt);
            SetGuildList(answer.guild_list);
        });
    }

    private void SetGuildList(UserGuildData[] rows)
    {
        guildList = Array.ConvertAll(rows, Tov_GuildInfo.From);
        listItems.Show(guildList, (Tov_GuildListItem row, Tov_GuildInfo guild) => row.SetGuildInfo(guild), onTap: SelectJoinGuild);
        listItems.ScrollTo(0);
    }

    private void SelectJoinGuild(Tov_GuildInfo guild) => Tov_Popup_GuildInfo.LookUp(this, guild.guildId, popup =>
    {
        guildInfoPopup = popup;
        popup.infoType = popup.info.IsOpen ? Tov_Popup_GuildInfo.Offer.Join : Tov_Popup_GuildInfo.Offer.Apply;
        popup.actionOk = () => Join(popup.info);
    });

    private void Join(Tov_GuildInfo guild)
    {
        if (guild.memberCount >= Tov_GuildManager.MaxMemberCount)
        {
            JoinRefusals[GuildErrorCode.Full]();
            return;
        }

        this.Ask(
            new Tov_NetGuildJoin { data = new() { guild_key = guild.guildId } },
            show: _ => ResultJoin(guild),
            known: JoinRefusals,

            // Any other failure brings the standard message, and this sound.
            failed: JoinRefusals.IfNotListed(static () => Tov_SoundManager.Play(SoundId.Refuse)));
    }

    private void ResultJoin(Tov_GuildInfo guild)
    {
        if (guild.IsOpen)
        {
            Enter(guild);
            return;
        }

        // A guild that has invited the player lets them in without a request.
        this.Ask(new Tov_NetGuildInfo(), apply: Tov_GuildUI.TakeGuildInfo, show: _ =>
        {
            if (Guild.isGuild)
            {
                Enter(guild);
            }
            else
            {
                Guild.askedGuilds.Add(guild.guildId);
                if (guildInfoPopup.Exists())
                {
                    guildInfoPopup.ShowOffer();
                }

                Popups.Toast(Tov_Language.STR("value_Guild_join_request"));
            }
        });
    }

    private void Enter(Tov_GuildInfo guild)
    {
        guildInfoPopup?.Close();
        Tov_Popup_GuildJoin.Announce(Tov_Popup_GuildJoin.Joined, guild);
        guildUI.OpenGuildHome();
    }
}
