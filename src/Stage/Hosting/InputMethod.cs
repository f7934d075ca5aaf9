using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Stagecraft;

/// <summary>
/// The input method of a Linux desktop, ibus or fcitx, which puts syllables together. Both answer to the same name. The window library can ask it too,
/// but it hands on a key before the syllable that the key has finished, and loses the keys that the Hangul engine of ibus gives back.
/// </summary>
internal sealed class InputMethod : IDisposable
{
    private const string Service = "org.freedesktop.portal.IBus";
    private const string ContextInterface = "org.freedesktop.IBus.InputContext";

    /// <summary>What our fields can do, as flags of the input method.</summary>
    private const uint ShowsComposing = 1, TellsFocus = 8;

    /// <summary>For how long a key may hold the game. An answer usually comes within a few milliseconds.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    private readonly DBusConnection bus;
    private readonly ConcurrentQueue<ComposedText> texts = new();

    /// <summary>The subscription to what the input method tells. Whoever disposes of it hears no more.</summary>
    private IDisposable? signals;

    /// <summary>The last attempt to get a place for our field on the bus.</summary>
    private Task opening;

    /// <summary>The name under which our field is known on the bus, or null if the input method has gone.</summary>
    private volatile string? context;

    /// <summary>Whether the input method knows that a field takes what is typed. Before that it may have no key.</summary>
    private bool hasFocus;

    /// <summary>Whether the input method doesn't want the last key after all.</summary>
    private volatile bool gaveBack;

    private InputMethod(DBusConnection bus)
    {
        this.bus = bus;
        opening = Task.Run(Open);
    }

    /// <summary>Begins to look for it, while the game starts. Null when the player has chosen one that wants to be asked in another way.</summary>
    public static InputMethod? Connect()
    {
        string chosen = Environment.GetEnvironmentVariable("XMODIFIERS") ?? "";
        bool isKnown = chosen.Length == 0 || chosen.Contains("ibus", StringComparison.Ordinal) || chosen.Contains("fcitx", StringComparison.Ordinal);
        return isKnown && DBusAddress.Session is { } address ? new InputMethod(new DBusConnection(address)) : null;
    }

    /// <summary>To be called when a field begins to take what is typed, and when the window comes back to it.</summary>
    public void Begin()
    {
        if (context == null && opening.IsCompleted)
        {
            opening = Task.Run(Open);
        }

        // An input method that takes too long may go on opening, but gets keys only after the next call of this method.
        hasFocus = Await(opening) && Await(Call("FocusIn"));
    }

    /// <summary>To be called when the window goes to the background. The syllable that was being composed comes to its field.</summary>
    public void Pause()
    {
        hasFocus = false;
        if (context != null)
        {
            Await(Call("FocusOut"));
        }
    }

    /// <summary>Drops what is being composed, because the field has ended or has taken it over, so that it doesn't come a second time.</summary>
    public void Forget()
    {
        if (context != null)
        {
            // Letters that are already on their way have come by then, and are dropped below.
            Await(Task.WhenAll(Call("Reset"), Settle()));
        }

        texts.Clear();
    }

    /// <summary>Shows the input method a key. What it makes of the key can be read at once, and comes before the key itself.</summary>
    /// <returns>True when it has used the key, so that nobody else may.</returns>
    public bool Offer(NativeKey key)
    {
        if (context == null || !hasFocus)
        {
            return false;
        }

        gaveBack = false;
        Task<bool> answer = SendKey(key);
        return Await(Task.WhenAll(answer, Settle())) && answer.Result && !gaveBack;
    }

    public bool TryRead(out ComposedText text) => texts.TryDequeue(out text);

    public void Dispose()
    {
        signals?.Dispose();
        bus.Dispose();
    }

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
    /// Asks something that means nothing, and whose answer comes after the letters of the last key: fcitx answers to a key first and sends its letters then.
    /// </summary>
    private Task Settle() => Call("Ping", ofInterface: "org.freedesktop.DBus.Peer");

    /// <summary>Waits for an answer. If none comes, the input method counts as gone, and the result is false.</summary>
    private bool Await(Task task)
    {
        string fault = "too late";
        try
        {
            if (task.Wait(Patience))
            {
                return true;
            }
        }
        catch (AggregateException thrown)
        {
            fault = thrown.InnerException?.Message ?? thrown.Message;
        }

        // There is none, or it hangs, or it was ended or started anew. The next field looks for it again. Until then the window library makes letters of
        // the keys, so those that the input method still sends for earlier keys would come twice.
        Log.Info($"The input method doesn't answer: {fault}");
        signals?.Dispose();
        context = null;
        texts.Clear();
        return false;
    }
}

/// <summary>What an input method has made of keys: letters that are still being put together, or finished ones.</summary>
internal readonly record struct ComposedText(string Letters, bool IsFinished);
