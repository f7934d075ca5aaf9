using System.Text.Json;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// Takes over what the publisher of older versions kept in files of its own, beside the save: the consent, the pocket money and the orders. The files stay as
/// they are, so an older backup that is put back finds them again.
/// </summary>
internal static class FormerPublisherFiles
{
    private static readonly JsonSerializerOptions Format = new() { RespectNullableAnnotations = true };

    public static PublisherRecord Read(GameServer server)
    {
        if (Stage.Current.Setup.DataFolder is not { } data || !Directory.Exists(Path.Combine(data, "publisher")))
        {
            return new PublisherRecord();
        }

        string folder = Path.Combine(data, "publisher");
        SignIns signIns = Read<SignIns>(Path.Combine(folder, "accounts.json"), server);
        Purse purse = Read<Purse>(Path.Combine(folder, "purse.json"), server);
        return new PublisherRecord
        {
            // Older files don't name the last provider. Then it is that of the newest member.
            LastProvider = (signIns.LastProvider ?? signIns.Members.LastOrDefault()?.Provider) switch
            {
                "GUEST" => Tov_SNS.GUEST,
                "GOOGLE" => Tov_SNS.GOOGLE,
                "FB" => Tov_SNS.FACEBOOK,
                "APPLE" => Tov_SNS.APPLE,
                _ => Tov_SNS.None,
            },
            Consent = signIns.Consent,
            PushAllowed = signIns.PushAllowed,
            Money = purse.Money,
            MoneyCame = purse.Paid,
            Orders = Read<List<StoredOrder>>(Path.Combine(folder, "orders.json"), server),
        };
    }

    /// <summary>
    /// Reads a file. If that isn't possible at present, it throws, and the files are taken over another time. A damaged file is set aside, and the player is
    /// told.
    /// </summary>
    private static T Read<T>(string file, GameServer server)
        where T : new()
    {
        if (!File.Exists(file))
        {
            return new T();
        }

        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), Format) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException fault)
        {
            string aside = Path.Combine(Path.GetDirectoryName(file)!, SafeFile.SetAside(file));
            Log.Error($"{file} is damaged and was set aside as {aside}: {fault.Message}");
            server.Tell?.Invoke(new Mishap("mishap_store", aside));
            return new T();
        }
    }

    private sealed class SignIns
    {
        public List<Member> Members { get; set; } = [];

        public string? LastProvider { get; set; }

        public Consent? Consent { get; set; }

        public bool PushAllowed { get; set; } = true;
    }

    private sealed record Member(string Provider);

    private sealed class Purse
    {
        public int Money { get; set; }

        public DateTime Paid { get; set; }
    }
}
