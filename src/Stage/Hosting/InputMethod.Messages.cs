using Tmds.DBus.Protocol;

namespace Stagecraft;

// What the game and the input method tell each other over the desktop's bus.
internal sealed partial class InputMethod
{
    private const string Service = "org.freedesktop.portal.IBus";

    private const string ContextInterface = "org.freedesktop.IBus.InputContext";

    /// <summary>What our fields can do, as flags of the input method.</summary>
    private const uint ShowsComposing = 1, TellsFocus = 8;

    /// <summary>Asks the input method for a context, which is its counterpart of our text field, and listens to the messages about that.</summary>
    private async Task Open()
    {
        await bus.ConnectAsync().ConfigureAwait(false);
        MessageWriter writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, "/org/freedesktop/IBus", "org.freedesktop.IBus.Portal", "CreateInputContext", "s");
        writer.WriteString("Stagecraft");
        string path = await bus
            .CallMethodAsync(writer.CreateMessage(), static (message, _) => message.GetBodyReader().ReadObjectPathAsString())
            .ConfigureAwait(false);
        signals?.Dispose();
        var rule = new MatchRule { Type = MessageType.Signal, Path = path, Interface = ContextInterface };
        signals = await bus.AddMatchAsync(rule, static (message, _) => Read(message), Take, emitOnCapturedContext: false).ConfigureAwait(false);
        context = path;
        writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, path, ContextInterface, "SetCapabilities", "u");
        writer.WriteUInt32(ShowsComposing | TellsFocus);
        await bus.CallMethodAsync(writer.CreateMessage()).ConfigureAwait(false);
    }

    /// <summary>
    /// Reads a message. The result is null for a key that the input method gives back. Messages of other kinds end what was being composed.
    /// </summary>
    private static ComposedText? Read(Message message) => message.MemberAsString switch
    {
        "CommitText" => new ComposedText(TextIn(message), IsFinished: true),
        "UpdatePreeditText" => new ComposedText(TextIn(message), IsFinished: false),
        "ForwardKeyEvent" => null,
        _ => new ComposedText("", IsFinished: true),
    };

    /// <summary>The text of a message. It is the third part of a structure, after its name and its attachments.</summary>
    private static string TextIn(Message message) => message.GetBodyReader().ReadVariantValue().GetItem(2).GetString();

    /// <summary>Takes a message, on the bus's thread and in the order of the messages.</summary>
    private void Take(Notification<ComposedText?> told)
    {
        if (told is { HasValue: true, Value: { } text })
        {
            texts.Enqueue(text);
        }
        else
        {
            // A message that can't be read gives the key back too, so that it isn't lost.
            gaveBack = true;
        }
    }

    /// <summary>Calls a method that takes nothing and answers nothing.</summary>
    private Task Call(string method, string ofInterface = ContextInterface)
    {
        MessageWriter writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, context, ofInterface, method);
        return bus.CallMethodAsync(writer.CreateMessage());
    }

    /// <summary>Sends a key. The answer is whether the input method wants it.</summary>
    private Task<bool> SendKey(NativeKey key)
    {
        MessageWriter writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, context, ContextInterface, "ProcessKeyEvent", "uuu");
        writer.WriteUInt32(key.Symbol);
        writer.WriteUInt32(key.Code);
        writer.WriteUInt32(key.State);
        return bus.CallMethodAsync(writer.CreateMessage(), static (message, _) => message.GetBodyReader().ReadBool());
    }

    /// <summary>
    /// Waits until the letters of the last key have come. fcitx answers to a key before it sends the letters, but answers this empty question after them.
    /// </summary>
    private Task AwaitLetters() => Call("Ping", ofInterface: "org.freedesktop.DBus.Peer");
}
