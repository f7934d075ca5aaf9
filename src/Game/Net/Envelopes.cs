namespace Hollin.TovRPG;

/// <summary>Around every request but the first of a run.</summary>
public sealed class SendData
{
    public int user_key;
    public string? ivt;
    public object? data;
}

/// <summary>Around every answer.</summary>
public sealed class ReciveData
{
    public int result;
    public object? ivt;
    public object? data;
}

/// <summary>A record without members.</summary>
public sealed class NoData;
