namespace Hollin.TovRPG;

/// <summary>The envelope of every request except the version check.</summary>
public sealed class SendData
{
    public int user_key;
    public string? ivt;
    public object? data;
}

/// <summary>The envelope of every answer.</summary>
public sealed class ReciveData
{
    public int result;
    public object? ivt;
    public object? data;
}

/// <summary>A record without members.</summary>
public sealed class NoData;
