using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The chat's side panel, which slides in from the left, with a tab for everybody and one for the guild.</summary>
public sealed partial class Tov_ChatPanelUI : Component
{
    public const int AllTab = 0, GuildTab = 1;

    /// <summary>How fast the panel slides: at 5, a frame of a sixtieth of a second takes it on by a twelfth of the way that is left.</summary>
    private const float SlideSpeed = 5;

    /// <summary>The distance from its goal at which the panel stops sliding, in units of the screen.</summary>
    private const float Arrived = 1;

    public Tov_ChatSystemUI chatSystemUi;

    /// <summary>The dark ground behind the panel and the button at its edge, both shown while it is open. A press on either closes it.</summary>
    public Node blackBack, openButton;

    /// <summary>What the panel shows; hidden while it is shut.</summary>
    public Node chatPanel;

    public TabGroup panelTab;
    public InputField inputField;
    public Node sendButton;
    public Text noticeText, noticeTextGuild;

    /// <summary>Says in the guild's tab that the player has none.</summary>
    public Node emptyGuild;

    /// <summary>The panel's x when it is open; 0 is shut.</summary>
    public float openPos;

    /// <summary>Runs after every line that was sent. Reserved: nothing sets it, since lines show when the server sends them back.</summary>
    public Action? actionEnterMessage;

    /// <summary>What is written in each tab and not sent yet, so that no line for the guild goes to everybody.</summary>
    private readonly string[] drafts = ["", ""];

    /// <summary>The movement of the panel, while it slides.</summary>
    private Routine? openCo;

    /// <summary>Whether the field says for how long the player can't write.</summary>
    private bool showsBlock;

    /// <summary>The line that was sent last, and the tab in which it was written.</summary>
    private (string Line, int Tab) sent = ("", AllTab);

    /// <summary>
    /// The tab whose draft stands in the field. After a press on another tab, that one is selected already while the field still holds the old tab's draft.
    /// </summary>
    private int fieldTab;

    public bool IsOpen { get; private set; }

    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    private static bool HasGuild => Tov_UserInfo.Instance.guildManager.isGuild;

    /// <summary>Opens the panel on a tab, or closes it when it is open.</summary>
    public void OpenChatPanel(int tab)
    {
        if (IsOpen)
        {
            Close();
            return;
        }

        SetOpen(true);
        ChangeTab(tab);

        // In spite of its name this only brings the rows up to date.
        OpenPanel();
        BeginTyping();
    }

    public void Close() => SetOpen(false);

    public void ChangeTab(int tab)
    {
        KeepDraft();
        fieldTab = tab;

        // This only shows the tab as chosen, and doesn't call this method again.
        panelTab.Select(tab);
        ShowNewest(tab);
        ShowInput();
    }

    /// <summary>Writes the line above both tabs.</summary>
    public void SetNotice(string text) => noticeText.Value = noticeTextGuild.Value = text;

    /// <summary>Answers the send button, and Enter. The player can go on typing afterwards.</summary>
    public void SendInput()
    {
        if (string.IsNullOrWhiteSpace(inputField.Value))
        {
            Popups.Refuse(Tov_Language.STR("value_chat_empty"));
        }
        else
        {
            EnterChatMessage(inputField.Value);
        }

        BeginTyping();
    }

    /// <summary>Sends a line to the present tab. Its row appears when the server sends it back.</summary>
    public void EnterChatMessage(string msg)
    {
        if (string.IsNullOrWhiteSpace(msg) || showsBlock)
        {
            return;
        }

        if (!Chat.isConnected)
        {
            // The words stay in the field for another try.
            chatSystemUi.SetNoticeMessage(Tov_Language.STR("value_chat_offline"));
            return;
        }

        inputField.Value = "";
        sent = (msg, panelTab.Selected);
        Chat.SendChatMessage(msg, panelTab.Selected);
        actionEnterMessage?.Invoke();
    }

    /// <summary>Keeps the last line for its tab, since the server has refused it because the player writes too quickly.</summary>
    public void TakeRefusal(int sec)
    {
        RecieveBlockMessage(sec);

        // The refused line takes the place of what has been typed there since.
        drafts[sent.Tab] = sent.Line;
    }

    /// <summary>Closes the field, and says in it for how many seconds the player can't write.</summary>
    public void RecieveBlockMessage(int sec)
    {
        KeepDraft();
        showsBlock = true;
        inputField.Interactable = false;
        inputField.Value = Tov_Language.STR("value_chat_block", Format.Number(sec));
    }

    protected override void OnStarted()
    {
        chatSystemUi.SetUI();
        SetNotice(Tov_Language.STR_UI("Text_chat_welcome"));
        inputField.Full = () => Popups.Refuse(Tov_Language.STR("value_chat_full", Format.Number(inputField.MaxLength)));
        panelTab.Changed = tab =>
        {
            ChangeTab(tab);
            BeginTyping();
        };
    }

    /// <summary>Counts down in the field the seconds for which the player can't write, and then lets the player write again.</summary>
    protected override void OnUpdate()
    {
        if (IsOpen && (showsBlock || Chat.blockTime > 0))
        {
            ShowInput();
        }
    }

    private void BeginTyping()
    {
        if (inputField.Interactable)
        {
            inputField.BeginEdit();
        }
    }

    /// <summary>Keeps what stands in the field for its tab, with a Korean syllable that was still being written.</summary>
    private void KeepDraft()
    {
        inputField.FinishEdit();
        if (!showsBlock)
        {
            drafts[fieldTab] = inputField.Value;
        }
    }

    /// <summary>Makes the field ready for typing, with what was written in its tab, or says in it why the player can't.</summary>
    private void ShowInput()
    {
        // Without a guild there is nobody to write to in its tab, so the field is missing there.
        bool hasReaders = panelTab.Selected == AllTab || HasGuild;
        inputField.Node.SetActive(hasReaders);
        sendButton.SetActive(hasReaders);
        if (Chat.blockTime > 0)
        {
            RecieveBlockMessage(Chat.blockTime);
            return;
        }

        showsBlock = false;
        inputField.Value = drafts[fieldTab];
        inputField.Interactable = hasReaders;
    }

    private void SetOpen(bool open)
    {
        IsOpen = open;
        blackBack.SetActive(open);
        openButton.SetActive(open);
        chatPanel.SetActive(true);
        openCo?.Stop();
        openCo = StartRoutine(Slide(open ? openPos : 0));
    }

    private IEnumerator<Wait> Slide(float goal)
    {
        Place place = Node.Place!;
        while (MathF.Abs(goal - place.Position.X) > Arrived)
        {
            float part = Math.Min(1, Stage.Clock.Delta * SlideSpeed);
            place.Position = place.Position with { X = float.Lerp(place.Position.X, goal, part) };
            yield return Wait.Frame;
        }

        place.Position = place.Position with { X = goal };
        chatPanel.SetActive(IsOpen);
    }
}
