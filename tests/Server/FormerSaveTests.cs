/*
 * Builds a data folder as the first version left it, with a database of version 1 and three JSON
 * files beside it, then starts the present server on it. PublisherSave must then find the member
 * and give back the money, consent and open order from those files. The number 409786952 ties the
 * parts together: it is the login's zp_key, the Id in accounts.json and the Member of the order.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Server;

/// <summary>The first version of the save, beside which the publisher kept files of its own.</summary>
public sealed class FormerSaveTests
{
    private const string Tables = """
        PRAGMA journal_mode = WAL;
        CREATE TABLE account (
            user_key INTEGER PRIMARY KEY AUTOINCREMENT,
            nickname TEXT NOT NULL UNIQUE COLLATE NOCASE,
            unique_key TEXT NOT NULL,
            is_outdated INTEGER NOT NULL DEFAULT 0,
            made TEXT NOT NULL);
        CREATE TABLE login (
            zp_key TEXT PRIMARY KEY,
            sns_type INTEGER NOT NULL,
            user_key INTEGER NOT NULL REFERENCES account ON DELETE CASCADE);
        CREATE TABLE part (
            owner INTEGER NOT NULL,
            name TEXT NOT NULL,
            text TEXT NOT NULL,
            PRIMARY KEY (owner, name)) WITHOUT ROWID;
        PRAGMA user_version = 1;
        INSERT INTO account VALUES (1, 'Wren', '', 0, '2026-12-01 10:00:00');
        INSERT INTO login VALUES ('409786952', 4, 1);
        """;

    /// <summary>
    /// The second purse breaks off in the middle, so its money counts as 0 while the other files
    /// must still be read.
    /// </summary>
    [Theory]
    [InlineData("""{"Money": 4800, "Paid": "2026-12-28T09:00:00"}""", 4800, Label = "sound")]
    [InlineData("""{"Money": 48""", 0, Label = "damaged")]
    public void Its_account_is_found_and_the_separate_files_are_taken_over(string purse, int money)
    {
        Errors.Allow("purse.json is damaged");
        // Declared before the game, so it is disposed after it, when the server has let go of its
        // files.
        using var folder = new TemporaryFolder();
        string publisher = Directory.CreateDirectory(Path.Combine(folder.Path, "publisher")).FullName;
        File.WriteAllText(Path.Combine(publisher, "purse.json"), purse);
        File.WriteAllText(Path.Combine(publisher, "accounts.json"), """
            {
              "Machine": "1aab",
              "Members": [{ "Provider": "GUEST", "User": "52d5", "Id": 409786952 }],
              "LastProvider": "GUEST",
              "Consent": { "Advertising": true, "AtNight": false }
            }
            """);
        File.WriteAllText(Path.Combine(publisher, "orders.json"), """
            [{ "Member": 409786952, "Order": { "pay_id": "a", "store_product_id": "tov.gems.1", "transaction_id": "TOV.b", "purchased_time": "", "purchase_token": "signed with a lost key" } }]
            """);
        // The block closes the database before the server opens the same file.
        using (var database = Database.AsItIs(Path.Combine(folder.Path, "server.db")))
        {
            database.Do(Tables);
        }

        var told = new List<Mishap>();
        using var game = new GameServer(new ServerSetup { DataFolder = folder.Path, Tell = told.Add });
        var save = new PublisherSave(game);
        Assert.Equal([new SavedMember(409786952, "Wren")], save.MembersOf(Tov_SNS.GUEST));
        Assert.Empty(save.MembersOf(Tov_SNS.GOOGLE)!);
        PublisherRecord record = save.Read()!;
        Assert.Equal((Tov_SNS.GUEST, new Consent(Advertising: true, AtNight: false)), (record.LastProvider, record.Consent));
        Assert.Equal(money, record.Money);
        Assert.Equal((409786952, "TOV.b"), (record.Orders[0].Member, record.Orders[0].Order.transaction_id));
        // Money is 0 only in the damaged case, which must report exactly one mishap. The sound
        // case must report none.
        Assert.Equal(money == 0 ? ["mishap_store"] : [], told.Select(static mishap => mishap.Key));
    }
}
