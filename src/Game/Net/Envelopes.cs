namespace Hollin.TovRPG;

/// <summary>The envelope of every request except the version check.</summary>
public sealed class SendData
{
    /// <summary>The account that asks; 0 before there is one.</summary>
    public int user_key;

    /// <summary>Always null. Answers have it too, and nothing reads it.</summary>
    public string? ivt;

    /// <summary>The record that the request sends.</summary>
    public object? data;
}

/// <summary>The envelope of every answer.</summary>
public sealed class ReciveData
{
    /// <summary>A <see cref="Tov_NetErrorCode"/>.</summary>
    public int result;

    public object? ivt;
    public object? data;
}

/// <summary>
/// A record without members. A request that names it as its body sends an empty record, and one that names no body sends null. The server reads both alike.
/// </summary>
public sealed class NoData;
