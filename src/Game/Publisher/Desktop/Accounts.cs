using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG;

/// <summary>
/// Who has logged in on this machine. Numbers are made from the provider's word and user, so that a lost file
/// costs nobody the account that the game server keeps under the number.
/// </summary>
internal sealed class Accounts(string? folder)
{
    private readonly PlayerFile<AccountRecord> file = new(folder, "accounts.json");

    /// <summary>What the player has decided; to be kept with <see cref="Save"/>.</summary>
    public AccountRecord Record => file.Content;

    /// <summary>The same for every run, also when the machine gets another name later.</summary>
    private string Machine
    {
        get
        {
            if (Record.Machine.Length == 0)
            {
                Record.Machine = Hex($"{Environment.MachineName}/{Environment.UserName}");
                Save();
            }

            return Record.Machine;
        }
    }

    /// <summary>The one user whom a provider knows on this machine.</summary>
    public string UserOf(string provider) => Hex($"{provider}/{Machine}")[..21];

    /// <summary>The member of a provider's user; a new one at the first login.</summary>
    public int MemberOf(string provider, string user)
    {
        List<Member> members = Record.Members;
        if (members.Find(member => member.Provider == provider && member.User == user) is { } known)
        {
            return known.Id;
        }

        int id = Number($"{provider}/{user}");
        while (members.Exists(member => member.Id == id))
        {
            id = id == int.MaxValue ? 1 : id + 1;
        }

        members.Add(new Member(provider, user, id));
        Save();
        return id;
    }

    /// <summary>The way in that the player has used last, or null for a new player.</summary>
    public string? LastProvider => Record.LastProvider ?? Record.Members.LastOrDefault()?.Provider;

    public void Save() => file.Save();

    private static int Number(string name) =>
        Math.Max(1, BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(name))) & int.MaxValue);

    private static string Hex(string name) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)));
}

internal sealed class AccountRecord
{
    public string Machine { get; set; } = "";

    public List<Member> Members { get; set; } = [];

    /// <summary>By which the player has signed in last. Older records don't know it.</summary>
    public string? LastProvider { get; set; }

    /// <summary>Null until the player has agreed to the terms.</summary>
    public Consent? Consent { get; set; }

    public bool PushAllowed { get; set; } = true;

    public bool LocalPushAllowed { get; set; } = true;
}

internal sealed record Member(string Provider, string User, int Id);

/// <summary>What a player who agrees to the terms agrees to besides.</summary>
/// <param name="Advertising">News about the game may come.</param>
/// <param name="AtNight">Also at night.</param>
public sealed record Consent(bool Advertising, bool AtNight);
