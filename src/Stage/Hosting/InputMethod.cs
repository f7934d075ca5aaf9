using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Stagecraft;

/// <summary>
/// The input method of a Linux desktop, ibus or fcitx, which puts syllables together. Both answer to the same name. The window library can ask it too,
/// but it hands on a key before the syllable that the key has finished, and loses the keys that the Hangul engine of ibus gives back.
/// <para>A key goes this way: the window offers it (<see cref="Offer"/>) and waits for the answer. Letters that the input method makes of it arrive on the bus's
/// thread before the wait is over, and the window reads them (<see cref="TryRead"/>). If the input method doesn't want the key, or gives it back, the window
/// then takes the key itself.</para>
/// </summary>
internal sealed partial class InputMethod : IDisposable
{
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

    /// <summary>Whether the input method knows that a field takes what is typed. Before that it gets no keys.</summary>
    private bool hasFocus;

    /// <summary>Whether the input method doesn't want the last key after all.</summary>
    private volatile bool gaveBack;

    private InputMethod(DBusConnection bus)
    {
        this.bus = bus;
        opening = Task.Run(Open);
    }

    /// <summary>
    /// Begins to look for the input method, while the game starts. Returns null if the player uses one that is neither ibus nor fcitx.
    /// </summary>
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
        hasFocus = AwaitOrGiveUp(opening) && AwaitOrGiveUp(Call("FocusIn"));
    }

    /// <summary>To be called when the window goes to the background. The syllable that was being composed comes to its field.</summary>
    public void Pause()
    {
        hasFocus = false;
        if (context != null)
        {
            AwaitOrGiveUp(Call("FocusOut"));
        }
    }

    /// <summary>Drops what is being composed, because the field has ended or has taken it over, so that it doesn't come a second time.</summary>
    public void Forget()
    {
        if (context != null)
        {
            // After this wait, letters that were still on their way have come too.
            AwaitOrGiveUp(Task.WhenAll(Call("Reset"), AwaitLetters()));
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
        return AwaitOrGiveUp(Task.WhenAll(answer, AwaitLetters())) && answer.Result && !gaveBack;
    }

    public bool TryRead(out ComposedText text) => texts.TryDequeue(out text);

    public void Dispose()
    {
        signals?.Dispose();
        bus.Dispose();
    }

    /// <summary>Waits for an answer. If none comes, the input method counts as gone, and the result is false.</summary>
    private bool AwaitOrGiveUp(Task task)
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

        // No input method runs, or it hangs or was started anew. The next field looks for it again. Until then the window library makes letters of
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
