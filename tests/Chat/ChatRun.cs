using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Tests.Chat;

internal static class ChatRun
{
    /// <summary>The lobby of a player who is in the chat.</summary>
    public static GameRun Connected(Action<Call>? prepare = null)
    {
        GameRun game = GameRun.Grown(7, prepare);
        game.Chat = true;
        game.Reload();
        game.Stage.RunUntilReally(static () => Tov_ChatSystem.Instance.channel == 1);
        return game;
    }
}
