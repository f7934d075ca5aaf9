using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The root of the chat's template. It keeps the rows that no tab shows, and a notice that goes by itself.</summary>
public sealed class Tov_ChatSystemUI : Component
{
    private const float NoticeSeconds = 3;

    public Node noticeMsgObject;
    public Text noticeMessage;

    /// <summary>The hidden parent of idle rows.</summary>
    public Node boxPool;

    private readonly Queue<Tov_ChatMessageBox> myChatPool = [], otherChatPool = [];
    private Routine? msgAnim;

    public Tov_ChatMessageBox GetMyChatBox(Node contents) => Take(myChatPool, "MyChat", contents);

    public Tov_ChatMessageBox GetOtherChatBox(Node contents) => Take(otherChatPool, "OtherChat", contents);

    // In spite of their names these two only put a row away, for the next line.

    public void DestoryMyChatBox(Tov_ChatMessageBox row) => PutAway(myChatPool, row);

    public void DestoryOtherChatBox(Tov_ChatMessageBox row) => PutAway(otherChatPool, row);

    /// <summary>Hides the notice.</summary>
    public void SetUI() => noticeMsgObject.SetActive(false);

    /// <summary>Shows a notice for a few seconds.</summary>
    public void SetNoticeMessage(string msg)
    {
        noticeMessage.Value = msg;
        noticeMsgObject.SetActive(true);
        msgAnim?.Stop();
        msgAnim = After(NoticeSeconds, SetUI);
    }

    private static Tov_ChatMessageBox Take(Queue<Tov_ChatMessageBox> pool, string template, Node contents)
    {
        if (!pool.TryDequeue(out Tov_ChatMessageBox? row))
        {
            return Tov_AssetLoader.Instance.InstantiateFromFile("menuui", template, contents)!.Get<Tov_ChatMessageBox>()!;
        }

        row.Node.SetParent(contents, keepWorld: false);
        return row;
    }

    private void PutAway(Queue<Tov_ChatMessageBox> pool, Tov_ChatMessageBox row)
    {
        row.Node.SetParent(boxPool, keepWorld: false);
        pool.Enqueue(row);
    }
}

/// <summary>A row for a line of the system, which is only a text. Reserved: nothing makes one.</summary>
public sealed class Tov_ChatSystemBox : Component
{
    public Text message;

    public void SetMsg(int type, string msg) => message.Value = Text.Escape(msg);
}
