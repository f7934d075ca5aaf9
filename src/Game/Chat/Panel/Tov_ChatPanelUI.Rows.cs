using System.Numerics;
using Stagecraft;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Hollin.TovRPG;

// The rows of both tabs. They are made when the panel first opens; until then everything waits in the client's history.
public sealed partial class Tov_ChatPanelUI
{
    private const int MostRows = 100;

    /// <summary>The scrolling list of each tab.</summary>
    public ScrollView[] chatGroupObject = [];

    private RowState rowState;

    /// <summary>The guild whose lines are among the rows, or 0 for none.</summary>
    private int guildOfRows;

    private static int OwnGuild => HasGuild ? Tov_UserInfo.Instance.guildManager.guildInfo.guildId : 0;

    /// <summary>Brings the rows up to date for an opening. They are made anew when the player has come into another guild, or has left one.</summary>
    public void OpenPanel()
    {
        emptyGuild.SetActive(!HasGuild);
        if (rowState != RowState.Whole || guildOfRows != OwnGuild)
        {
            ForgetRows();
            RequestGuildNotice();
        }

        chatPanel.GetAllBelow<Tov_ChatMessageBox>(inactiveToo: true).ForEach(static row => row.SetTime());
    }

    /// <summary>Removes all rows, and from the history what was said in a guild that the player has left.</summary>
    private void ForgetRows()
    {
        Chat.ForgetFormerGuild();
        rowState = RowState.None;
        for (int tab = 0; tab < chatGroupObject.Length; tab++)
        {
            while (Rows(tab).Count > 0)
            {
                RemoveOldest(tab);
            }
        }
    }

    private void RemoveOldest(int tab)
    {
        Tov_ChatMessageBox row = Rows(tab)[0].Get<Tov_ChatMessageBox>()!;
        if (row.IsOwn)
        {
            chatSystemUi.DestoryMyChatBox(row);
        }
        else
        {
            chatSystemUi.DestoryOtherChatBox(row);
        }
    }

    public void RequestGuildNotice() =>
        this.Ask(new Tov_NetGuildNoticeList(), busy: false, quiet: true, show: ResultGuildNotice, failed: _ => ShowWithoutHistory());

    public void ResultGuildNotice(Tov_NetGuildNoticeList.ResultInfo answer)
    {
        foreach (Tov_NetGuildNoticeList.LogData line in answer.log_list)
        {
            var notice = new Tov_Chat_Guild_Notice();
            notice.SetChatMessage(line);
            chatSystemUi.GetOtherChatBox(chatGroupObject[GuildTab].Content!).SetMsg(notice);
        }

        rowState = RowState.Whole;
        SetMessageList();
    }

    /// <summary>Shows what the client knows while the guild's history can't be loaded.</summary>
    private void ShowWithoutHistory()
    {
        rowState = RowState.LacksHistory;
        SetMessageList();
    }

    /// <summary>
    /// Makes rows of the client's history. The guild's news is left out if its own history has just brought it. A tab may get more than
    /// <see cref="MostRows"/> here. The oldest rows go when the next line comes.
    /// </summary>
    public void SetMessageList()
    {
        guildOfRows = OwnGuild;
        bool hasGuildNews = rowState == RowState.Whole;
        foreach (Tov_Chat_Message message in Chat.messagesList)
        {
            if (!hasGuildNews || message.pid != (int)MessageType.GuildNotice)
            {
                AddRow(message);
            }
        }

        SortRows(AllTab);
        SortRows(GuildTab);
        ShowNewest(panelTab.Selected);
    }

    /// <summary>
    /// Puts the rows in the order of their times. The guild's news and its members' lines come from two histories, and what was said before the player came
    /// in arrives late, too.
    /// </summary>
    private void SortRows(int tab)
    {
        foreach (Node row in Rows(tab).OrderBy(static row => row.Get<Tov_ChatMessageBox>()!.getTime).ToArray())
        {
            // This puts the row behind all others in the list, so the newest one ends up last.
            row.MoveToFront();
        }
    }

    private void ShowNewest(int tab)
    {
        chatGroupObject[tab].Content!.Get<ListLayout>()!.Rebuild();
        chatGroupObject[tab].Normalised = Vector2.Zero;
    }

    private void AddRow(Tov_Chat_Message message)
    {
        int tab = TabOf(message);
        if (tab == AllTab || HasGuild)
        {
            Node contents = chatGroupObject[tab].Content!;
            bool isOwn = message.user_key == Tov_UserInfo.Instance.userKey;
            Tov_ChatMessageBox row = isOwn ? chatSystemUi.GetMyChatBox(contents) : chatSystemUi.GetOtherChatBox(contents);
            row.SetMsg(message);
        }
    }

    public void RecieveChatMessage(Tov_Chat_Message message)
    {
        // The kinds up to Connect only pass between client and server.
        bool isForPlayers = message.pid > (int)MessageType.Connect;
        if (isForPlayers && message.msg.Length > 0)
        {
            Receive(message);
        }
    }

    public void RecieveChatMessage(Tov_Chat_Guild_Notice notice) => Receive(ChatTexts.Of(notice, isLive: true));

    public void RecieveChatMessage(Tov_Chat_War_Notice notice) => Receive(ChatTexts.Of(notice));

    /// <summary>Keeps a line that has just come, and shows it if there are rows already.</summary>
    private void Receive(Tov_Chat_Message message)
    {
        Chat.SetMessageList(message);
        if (rowState == RowState.None)
        {
            return;
        }

        int tab = TabOf(message);
        ScrollView list = chatGroupObject[tab];
        Node? lastInView = Rows(tab).LastOrDefault(list.Shows);
        Vector2 place = lastInView?.Position ?? default;
        bool isAtNewest = lastInView == Rows(tab).LastOrDefault();
        bool isOwn = message.user_key == Tov_UserInfo.Instance.userKey;
        CheckMessageCount(tab);
        AddRow(message);
        SortRows(tab);
        if (isAtNewest || isOwn || !IsOpen)
        {
            ShowNewest(tab);
        }
        else if (lastInView != null)
        {
            // A player who has scrolled up to read is left there, even if the oldest row above has just gone.
            list.Content!.Get<ListLayout>()!.Rebuild();
            list.Content.Position += place - lastInView.Position;
        }

        if (IsOpen)
        {
            Tov_SoundManager.Play(SoundId.Chat);
        }
    }

    /// <summary>Makes room in a full tab for one more row.</summary>
    public void CheckMessageCount(int chatType)
    {
        while (Rows(chatType).Count >= MostRows)
        {
            RemoveOldest(chatType);
        }
    }

    private static int TabOf(Tov_Chat_Message message) => message.pid == (int)MessageType.NormalChat ? AllTab : GuildTab;

    private IReadOnlyList<Node> Rows(int tab) => chatGroupObject[tab].Content!.Children;

    /// <summary>Which rows the panel has.</summary>
    private enum RowState
    {
        /// <summary>None yet. What comes in waits in the client's history.</summary>
        None,

        /// <summary>All but the guild's own history, which couldn't be loaded. The next opening tries again.</summary>
        LacksHistory,

        Whole,
    }
}
