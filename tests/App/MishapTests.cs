using System.Diagnostics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.App;

/// <summary>
/// What can happen to a player's files and to the way to the server: the player reads what it was, and keeps the account with all that can still be read.
/// </summary>
public sealed class MishapTests
{
    /// <summary>Accepts the download on the title, which names its megabytes.</summary>
    private const string Download = """
        wait "MB"
        tap ok
        """;

    private const string Register = """
        wait guest 60
        tap guest
        wait skip 30
        tap skip
        tap skip
        wait inputName
        type Wren
        key enter
        wait loading
        """;

    private const string SignIn = """
        wait "Press anywhere" 60
        key space
        wait MenuUI 30
        gone loading
        """;

    private const string ChooseStage = """
        wait guideMission
        sleep 1
        tap world
        wait setOff
        sleep 1.5
        tap setOff
        wait stage0 20
        sleep 1.5
        tap stage0
        """;

    private const string StartBattle = $"""
        {ChooseStage}
        wait start
        tap start
        wait pause 20
        """;

    /// <summary>What can happen to the files while the program is closed.</summary>
    public enum Harm
    {
        SaveIsMissing,
        SaveIsCut,
        SaveIsEmpty,
        RecordIsUnreadable,
        RecordIsUnreadableAndCopyIsGone,
        SettingsAreCut,
        SaveCannotBeWritten,
        PackageIsCut,
        PackageHasRandomBytes,
    }

    [Theory]
    [InlineData(Harm.SaveIsMissing, "Your save was missing")]
    [InlineData(Harm.SaveIsCut, "the last good copy was loaded")]
    [InlineData(Harm.SaveIsEmpty, "the last good copy was loaded")]
    [InlineData(Harm.RecordIsUnreadable, "the last good copy was loaded")]
    [InlineData(Harm.RecordIsUnreadableAndCopyIsGone, "Part of your save was damaged")]
    [InlineData(Harm.SettingsAreCut, "Your settings were damaged")]
    [InlineData(Harm.SaveCannotBeWritten, "The game can't save")]
    [InlineData(Harm.PackageIsCut, "Part of the download is damaged")]
    [InlineData(Harm.PackageHasRandomBytes, "Part of the download is damaged")]
    public async Task The_player_is_told_and_keeps_the_account(Harm harm, string told)
    {
        const int Gems = 4321;
        Errors.Allow("set aside", "was missing", "is denied");
        bool harmsPackage = harm is Harm.PackageIsCut or Harm.PackageHasRandomBytes;
        await using var game = new GameRun(downloads: harmsPackage);
        string download = harmsPackage ? Download : "";
        Start(game);
        game.Play($"""
            wait agree
            tap agree
            {download}
            {Register}
            gone loading
            """);
        game.Change(static call =>
        {
            call.SetAmount(Tov_Property.Gem, Gems);

            // The mailbox is the record that becomes unreadable, so there must be one.
            call.Get<Mailbox>().Send("letter_mission", Tov_Property.Heart, 1, call);
        });
        game.EndServer();

        Action mend = Cause(harm, game.Folder);
        Start(game);
        game.Play($"wait \"{told}\" 30");
        mend();
        game.Play($"""
            # The message comes in first, and then takes keys.
            sleep 1
            key enter
            {download}
            {SignIn}
            """);

        Assert.Equal(("Wren", Gems), (Tov_UserInfo.Instance.nickName, Tov_UserInfo.Instance.Amount(Tov_Property.Gem)));

        // A damaged save is kept beside the new one.
        bool harmsSave = harm is Harm.SaveIsCut or Harm.SaveIsEmpty or Harm.RecordIsUnreadable or Harm.RecordIsUnreadableAndCopyIsGone;
        Assert.Equal(harmsSave, File.Exists(Path.Combine(game.Folder, "server.db.damaged-1")));
    }

    [Theory]
    [InlineData(false, Label = "cut")]
    [InlineData(true, Label = "deleted")]
    public async Task A_package_that_is_cut_or_deleted_during_play_is_fetched_again(bool isDeleted)
    {
        Errors.Allow("chapter01");
        await using var game = new GameRun(downloads: true);
        Start(game);
        game.Play($"""
            wait agree
            tap agree
            {Download}
            wait guest 60
            """);
        string file = Path.Combine(game.Folder, "AssetData", "bundles", "chapter01");
        if (isDeleted)
        {
            File.Delete(file);
        }
        else
        {
            // A disk's fault changes no date.
            DateTime date = File.GetLastWriteTimeUtc(file);
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..500]);
            File.SetLastWriteTimeUtc(file, date);
        }

        // The account is put behind the main guide before it is first loaded, so that the player is free to choose a stage.
        Tov_TutorialManager.Instance.tutorialEnable = false;
        game.Play(Register);
        game.Change(static call => call.SkipTutorial());
        game.Play($"""
            gone loading
            {ChooseStage}
            wait "Part of the game's content is damaged"
            key enter
            wait "Part of the download is damaged" 30
            sleep 1
            key enter
            {Download}
            {SignIn}
            """);

        // Now the battle can be fought to its end.
        game.Play($"""
            {StartBattle}
            wait next 150
            """);
    }

    [Fact]
    public async Task A_victory_that_can_not_be_stored_is_paid_once_when_there_is_room_again()
    {
        Errors.Expect("is denied", $"Error {Tov_NetErrorCode.NOT_STORED}");
        await using GameRun game = GameRun.Grown(days: 0);
        game.Play(StartBattle);
        game.EndServer();
        Action makeRoom = Cause(Harm.SaveCannotBeWritten, game.Folder);
        game.StartServer();
        game.Play("""
            wait "The game can't save" 150
            # The message comes back until there is room.
            key back
            sleep 1
            wait "The game can't save"
            """);
        makeRoom();
        game.Play("""
            tap mishapOk
            wait next 30
            # The first victory on stage 1 pays 150 gems.
            expect first +150
            tap next
            wait stage1 30
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_repeated_message_shows_once_but_one_with_something_to_follow_is_kept()
    {
        await using GameRun game = GameRun.Grown(days: 0);
        int followed = 0;
        var plain = new Mishap("NET_NOT_STORED");
        Mishap leadsOn = plain with { OnRead = () => followed++ };
        Array.ForEach([plain, plain, leadsOn, leadsOn], mishap => mishap.Tell(game.Stage));
        game.Play("""
            tap mishapOk
            wait mishapOk
            tap mishapOk
            gone mishapOk
            """);
        Assert.Equal(1, followed);
    }

    [Fact]
    public async Task A_battle_pauses_behind_a_message_and_a_press_for_the_battle_does_not_close_it()
    {
        await using GameRun game = GameRun.Grown(days: 0);
        game.Play(StartBattle);
        new Mishap("NET_NOT_STORED").Tell(game.Stage);
        game.Play("wait mishapOk");
        game.Stage.Input.PressBack();
        game.Play("sleep 1");
        Assert.Equal(0, game.Stage.Clock.Scale);
        game.Play("""
            tap mishapOk
            gone mishapOk
            """);

        // The battle's own pause is still open below the message, so that the player goes on when ready.
        Assert.Equal(0, game.Stage.Clock.Scale);
    }

    [Fact]
    public async Task Heroes_that_a_lost_answer_has_used_up_are_gone_after_the_next_login()
    {
        await using GameRun game = GameRun.Grown();
        int spare = Tov_UserInfo.Instance.heroInven.GetItems().First(static hero => hero.IsFree).invenKey;

        // The server has spent the hero, but the client only learns that there was no answer.
        game.Change(call => call.Get<HeroBook>().Spend([spare], call));
        Tov_GameManager.Instance.NetErrorMessage(Tov_NetErrorCode.CONNECTION_ERROR);
        game.Play($"""
            tap Popup_Message/ok
            {SignIn}
            """);
        Assert.Null(Tov_UserInfo.Instance.heroInven.GetItem(spare));
    }

    [Fact]
    public void A_second_program_on_the_folder_says_so_and_ends()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (FolderLock? first = FolderLock.Take(folder))
        {
            var program = new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--data", folder]) { RedirectStandardError = true };
            using Process second = Process.Start(program)!;
            bool hasEnded = second.WaitForExit(TimeSpan.FromMinutes(1));
            second.Kill();
            Assert.True(hasEnded);
            Assert.Contains("already", second.StandardError.ReadToEnd(), StringComparison.Ordinal);
            Assert.Equal(["lock"], Directory.GetFiles(folder).Select(Path.GetFileName));
        }

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The new folder stands for another computer, since nothing else of the old one is there.</summary>
    [Fact]
    public async Task The_save_alone_brings_the_account_to_another_computer()
    {
        await using var home = new GameRun();
        Start(home);
        home.Play($"""
            wait agree
            tap agree
            {Register}
            gone loading
            """);
        home.EndServer();

        await using var away = new GameRun();
        File.Copy(Path.Combine(home.Folder, "server.db"), Path.Combine(away.Folder, "server.db"));
        Start(away);
        away.Play(SignIn);
        Assert.Equal("Wren", Tov_UserInfo.Instance.nickName);

        // Somebody else has signed in on that computer before, in another way.
        away.Stage.Preferences.Set(PreferenceKey.Provider, (int)Tov_SNS.GOOGLE);
        away.Restart("en");
        away.Play(SignIn);
        Assert.Equal("Wren", Tov_UserInfo.Instance.nickName);

        // Only the sign-in of its player leads to the account.
        Assert.Single(away.Read(static call => call.Accounts.MembersOf(Tov_SNS.GUEST, call)));
        Assert.Empty(away.Read(static call => call.Accounts.MembersOf(Tov_SNS.GOOGLE, call)));
    }

    /// <summary>An older version began a new game when the save came from another computer. Both accounts can be played.</summary>
    [Fact]
    public async Task A_guest_with_two_accounts_chooses_one()
    {
        await using var game = new GameRun();
        game.StartServer();
        game.AddAccount("Cinder", member: "5");
        game.AddAccount("Sorrel", member: "6");
        game.Restart("en");
        game.Play("""
            wait agree
            tap agree
            wait guest 60
            # Nobody has signed in with Google yet, so the player is asked before a new game begins.
            tap google
            wait "Start a new one?"
            key back
            # The way through the opening leads to an account too, so the player chooses one there as well.
            tap intro
            wait "play as "
            """);
        game.Restart("en");
        game.Play("""
            tap guest
            wait "play as "
            tap "Another one"
            tap notice/ok
            wait MenuUI 30
            gone loading
            """);
        (string first, int key) = (Tov_UserInfo.Instance.nickName, Tov_UserInfo.Instance.userKey);

        // From then on a touch leads to the account that was played last.
        game.Restart("en");
        game.Play(SignIn);
        Assert.Equal(first, Tov_UserInfo.Instance.nickName);

        // When a third account begins, the options of the first still know how it signs in.
        game.Stage.Preferences.Delete(PreferenceKey.Provider);
        game.Restart("en");
        game.Play("""
            tap google
            wait "Start a new one?"
            tap notice/ok
            wait skip 20
            """);
        Assert.True(KnownLogins.Has(game.Stage.Preferences, key, Tov_SNS.GUEST));
    }

    private static void Start(GameRun game)
    {
        game.StartServer();
        game.Restart("en");
    }

    /// <summary>Does harm to the files in a game's folder, and gives what the player has to do about it beyond pressing OK.</summary>
    private static Action Cause(Harm harm, string folder)
    {
        string save = Path.Combine(folder, "server.db");
        string settings = Path.Combine(folder, "preferences.json");
        string package = Path.Combine(folder, "AssetData", "bundles", "units");
        switch (harm)
        {
            case Harm.SaveIsMissing:
                File.Delete(save);
                break;
            case Harm.SaveIsCut:
                Cut(save, length: 5000);
                break;
            case Harm.SaveIsEmpty:
                Cut(save, length: 0);
                break;
            case Harm.RecordIsUnreadable:
                SpoilMailbox(save);
                break;
            case Harm.RecordIsUnreadableAndCopyIsGone:
                SpoilMailbox(save);
                File.Delete($"{save}.good");
                break;
            case Harm.SaveCannotBeWritten:
                // Rights don't stop every account that runs tests, but a folder in the file's place does.
                File.Move(save, $"{save}.away");
                Directory.CreateDirectory(save);
                return () =>
                {
                    Directory.Delete(save);
                    File.Move($"{save}.away", save);
                };
            case Harm.SettingsAreCut:
                Cut(settings, length: 100);
                break;
            case Harm.PackageIsCut:
                Cut(package, length: 500_000);
                break;
            case Harm.PackageHasRandomBytes:
                byte[] bytes = File.ReadAllBytes(package);
                new Random(1).NextBytes(bytes.AsSpan(bytes.Length / 2, 100));
                File.WriteAllBytes(package, bytes);
                break;
        }

        return static () => { };
    }

    /// <summary>Leaves only the first bytes of a file.</summary>
    private static void Cut(string file, int length) => File.WriteAllBytes(file, File.ReadAllBytes(file)[..length]);

    /// <summary>Lets the record of the player's mailbox break off in its first word.</summary>
    private static void SpoilMailbox(string save)
    {
        using var database = Database.AsItIs(save);
        Assert.Equal(1, database.Do("UPDATE part SET text = '{\"lett' WHERE name = 'mail'"));
    }
}
