using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG;

/// <summary>
/// Remembers who has logged in on this machine, and gives each of them a member number. The game server keeps accounts under these numbers. A number is
/// worked out from the names of provider and user, so it stays the same if the file is lost.
/// </summary>
internal sealed class Accounts(string? folder)
{
    /// <summary>The letters of a user's id at a provider.</summary>
    private const int UserLength = 21;

    private readonly PlayerFile<AccountRecord> file = new(folder, "accounts.json");

    /// <summary>What is remembered. After a change, <see cref="Save"/> writes it to the disk.</summary>
    public AccountRecord Record => file.Content;

    /// <summary>
    /// The provider through which the player has signed in last, or null for a new player. Older records don't name it, and then it is that of the newest
    /// member.
    /// </summary>
    public string? LastProvider => Record.LastProvider ?? Record.Members.LastOrDefault()?.Provider;

    /// <summary>An id of this machine. It is stored, so it stays the same if the machine is renamed.</summary>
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

    /// <summary>The id of the one user whom a provider knows on this machine.</summary>
    public string UserOf(string provider) => Hex($"{provider}/{Machine}")[..UserLength];

    /// <summary>The member number of a provider's user. The first login makes it.</summary>
    public int MemberOf(string provider, string user)
    {
        List<Member> members = Record.Members;
        if (members.Find(member => member.Provider == provider && member.User == user) is { } known)
        {
            return known.Id;
        }

        // Two users whose names give the same number are rare. The later one gets the next free number.
        int id = Number($"{provider}/{user}");
        while (members.Exists(member => member.Id == id))
        {
            id = id == int.MaxValue ? 1 : id + 1;
        }

        members.Add(new Member(provider, user, id));
        Save();
        return id;
    }

    /// <summary>Stores through which provider the player has signed in now.</summary>
    public void NoteSignIn(string provider)
    {
        if (Record.LastProvider != provider)
        {
            Record.LastProvider = provider;
            Save();
        }
    }

    public void Save() => file.Save();

    /// <summary>A number above 0 that follows from a name.</summary>
    private static int Number(string name)
    {
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(name));
        return Math.Max(1, BinaryPrimitives.ReadInt32LittleEndian(hash) & int.MaxValue);
    }

    private static string Hex(string name) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)));
}

/// <summary>What is stored of this machine's players.</summary>
internal sealed class AccountRecord
{
    public string Machine { get; set; } = "";

    public List<Member> Members { get; set; } = [];

    /// <summary>The provider of the last sign-in. Older records don't have it.</summary>
    public string? LastProvider { get; set; }

    /// <summary>Null until the player has agreed to the terms.</summary>
    public Consent? Consent { get; set; }

    /// <summary>Whether the publisher's server may send messages. It sends none to a desktop, so nothing reads this at present.</summary>
    public bool PushAllowed { get; set; } = true;
}

/// <summary>A user who has logged in, with the member number.</summary>
internal sealed record Member(string Provider, string User, int Id);

/// <summary>The player's consent to the terms, with two things that can be refused.</summary>
/// <param name="Advertising">Whether notifications may come. The publisher's word for them is older.</param>
/// <param name="AtNight">Whether they may also come at night.</param>
public sealed record Consent(bool Advertising, bool AtNight);
