namespace Stagecraft;

/// <summary>A voice of the sound card. It plays an effect as a whole, and a tune in small blocks that are decoded a little ahead.</summary>
internal sealed class Source : IDisposable
{
    /// <summary>The samples of each channel in a block, which lasts for a tenth of a second.</summary>
    private const int BlockLength = PackedSound.Rate / 10;

    private readonly SoundReader? tune;
    private readonly short[] block = [];

    /// <summary>The buffers with the blocks that the card has got, the oldest first.</summary>
    private readonly Queue<int> blocks = [];

    /// <param name="effect">The buffer with the effect.</param>
    /// <param name="repeats">Whether the effect begins anew at its end.</param>
    public Source(int effect, bool repeats)
        : this()
    {
        OpenAl.Set(Id, OpenAl.Buffer, effect);
        OpenAl.Set(Id, OpenAl.Looping, repeats ? 1 : 0);
    }

    public Source(SoundReader tune)
        : this()
    {
        this.tune = tune;
        block = new short[BlockLength * tune.Channels];
    }

    private Source()
    {
        OpenAl.MakeSources(1, out int id);
        SoundCard.Check();
        Id = id;

        // Straight ahead of the listener. A sound in mono would come from all sides otherwise.
        OpenAl.Set(id, OpenAl.SourceRelative, 1);
        OpenAl.Set(id, OpenAl.Position, 0, 0, -1);
    }

    public int Id { get; }

    /// <summary>Whether it neither plays nor pauses: it hasn't begun, has come to its end, or a block came too late.</summary>
    public bool IsStill
    {
        get
        {
            OpenAl.Ask(Id, OpenAl.SourceState, out int state);
            return state is not (OpenAl.Playing or OpenAl.Paused);
        }
    }

    /// <summary>The blocks that have been heard since they were last taken away.</summary>
    public int Heard
    {
        get
        {
            OpenAl.Ask(Id, OpenAl.BuffersProcessed, out int count);
            return count;
        }
    }

    /// <summary>The blocks that the card has got and that weren't taken away.</summary>
    public int Waiting => blocks.Count;

    /// <summary>Whether the tune has been decoded to its end.</summary>
    public bool IsOver { get; private set; }

    public void SetGain(float gain) => OpenAl.Set(Id, OpenAl.Gain, gain);

    /// <summary>Takes away blocks that have been heard.</summary>
    public void Drop(int count)
    {
        for (; count > 0; count--)
        {
            OpenAl.Unqueue(Id, 1, out _);
            OpenAl.DeleteBuffers(1, blocks.Dequeue());
        }
    }

    /// <summary>Decodes another block, unless the tune has come to its end.</summary>
    public void AddBlock()
    {
        int count = tune!.Read(block);
        IsOver = count < block.Length;
        if (count > 0)
        {
            int buffer = SoundCard.MakeBuffer(block.AsSpan(0, count), tune.Channels);
            OpenAl.Queue(Id, 1, buffer);
            blocks.Enqueue(buffer);
        }
    }

    public void Dispose()
    {
        OpenAl.DeleteSources(1, Id);
        foreach (int buffer in blocks)
        {
            OpenAl.DeleteBuffers(1, buffer);
        }

        tune?.Dispose();
    }
}
