using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The mailbox's red mark counts the letters whose reward hasn't been taken. Only the server knows them.</summary>
public sealed class MailRedMark
{
    private bool isAsking;

    /// <summary>Asks the server. If that fails, the mark stays as it is.</summary>
    public void Refresh(Node mark)
    {
        if (isAsking)
        {
            return;
        }

        isAsking = true;
        var request = new Tov_NetMailboxList();
        request.ResultEvent(success =>
        {
            isAsking = false;
            if (success && mark.Exists())
            {
                RedMark.Show(mark, request.resultInfo.UserMailBox.Count(static mail => mail.mail_reward < 1));
            }
        });
        request.Request(Tov_UserInfo.Instance.userKey);
    }
}
