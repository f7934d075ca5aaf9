/*
 * Gives names to the string keys of message texts, so that callers need not write keys such as
 * "ToastMessage_60" themselves. Each constant holds a key and not a text: it has to be looked up
 * before it goes to a method that shows what it is given, such as Popups.Toast or Popups.Message.
 * The compiler doesn't check that a key exists among the texts, so a changed value must match an
 * entry there. The groups below follow the subject only; neither the prefix nor the number of a
 * key can be worked out from its place here.
 */
namespace Hollin.TovRPG;

/// <summary>The keys of the game's short messages, by what they tell. The texts themselves stand in "content/texts/Languages".</summary>
public static class MessageKey
{
    // Purses and purchases.
    public const string NotEnoughGems = "ToastMessage_60";
    public const string NotEnoughOf = "ToastMessage_24";
    /// <summary>
    /// The prefix changes within one kind of message: this key begins with "MessageBox", the next
    /// one with "ToastMessage". Copy the whole key when you add one, and not just the number of its
    /// neighbour.
    /// </summary>
    public const string NotEnoughGuildCoins = "MessageBox_8";
    public const string NotEnoughAirshipPoints = "ToastMessage_75";
    public const string NotEnoughTickets = "MessageBox_9";
    public const string NotEnoughDungeonTickets = "ToastMessage_25";
    public const string NoRaidTickets = "ToastMessage_46";
    public const string NoTowerPlays = "ToastMessage_62";
    /// <summary>
    /// Here 0 is a number like any other and doesn't mean that there is no message.
    /// </summary>
    public const string TicketsAreFull = "ToastMessage_0";
    public const string FuelIsFull = "ToastMessage_77";
    public const string Bought = "MessageBox_6";
    /// <summary>
    /// This key ends in words where the others end in a number, so code that takes keys apart at
    /// the last underscore can't count on finding a number.
    /// </summary>
    public const string GoodsComeByMail = "value_Shop_by_mail";
    /// <summary>
    /// A key apart from Bought, with an entry of its own. A change to one text leaves the other as
    /// it is.
    /// </summary>
    public const string BoughtToast = "ToastMessage_16";
    public const string BoughtWithExperience = "MessageBox_21";
    public const string FirstPurchaseBringsGift = "ToastMessage_74";
    public const string GuildCannotBuyYet = "ToastMessage_73";
    public const string PurchaseFailed = "ToastMessage_55";
    public const string NothingWasBought = "MessageBox_29";
    public const string SoldOut = "MessageBox_19";
    public const string NotForThisLevel = "MessageBox_25";

    // Heroes and squads.
    public const string OnlyOneCopyInSquad = "ToastMessage_14";
    public const string HeroIsCaptured = "ToastMessage_66";
    public const string HeroIsNotAdmitted = "ToastMessage_69";
    public const string FillAllSlots = "MessageBox_24";
    public const string ChooseMoreHeroes = "ToastMessage_47";
    public const string ChooseThreeHeroes = "ToastMessage_71";
    public const string HighestLevel = "ToastMessage_19";
    public const string Locked = "ToastMessage_51";
    public const string Unlocked = "ToastMessage_52";
    public const string RetiringFailed = "ToastMessage_6";
    public const string InventoryIsFull = "MessageBox_10";
    public const string InventoryIsLargest = "MessageBox_16";
    public const string InventoryExpanded = "MessageBox_26";

    // Equipment.
    public const string ChooseEquipment = "ToastMessage_36";
    public const string AlreadyEquipped = "ToastMessage_37";
    public const string Equipped = "ToastMessage_9";
    public const string SomebodyWearsIt = "MessageBox_4";
    public const string Sold = "MessageBox_3";
    public const string HighestUpgrade = "MessageBox_5";
    public const string ChooseMaterials = "MessageBox_18";
    public const string NotEnoughMaterials = "ToastMessage_2";
    public const string EnoughForUpgrade = "ToastMessage_8";
    /// <summary>
    /// Differs from NotEnoughMaterials, which is "ToastMessage_2", and is the opposite of
    /// EnoughForUpgrade. The three names are easily mixed up, and the compiler accepts any of them,
    /// since all are plain strings.
    /// </summary>
    public const string NotEnoughForUpgrade = "ToastMessage_70";
    public const string PreciousMaterials = "ToastMessage_65";

    // Battles.
    public const string Found = "ToastMessage_15";
    public const string SkillIsNext = "ToastMessage_63";
    public const string SkillIsCharging = "ToastMessage_79";
    public const string SkillIsBlocked = "ToastMessage_80";
    /// <summary>
    /// On and off have a key each, here 27 and 28, so the caller picks one by the new state.
    /// </summary>
    public const string AutoSkillsOn = "ToastMessage_27";
    public const string AutoSkillsOff = "ToastMessage_28";
    public const string FastBattleOn = "ToastMessage_48";
    public const string FastBattleOff = "ToastMessage_49";
    public const string RepeatOn = "ToastMessage_30";
    /// <summary>
    /// The name doesn't say what was switched off, unlike AutoSkillsOff and FastBattleOff. Look at
    /// its uses before you make the text more specific.
    /// </summary>
    public const string SwitchedOff = "ToastMessage_31";
    public const string ResultWaitsForConnection = "ToastMessage_50";
    public const string NoOpponentFound = "ToastMessage_23";
    public const string SeasonIsBeingSetUp = "ToastMessage_81";

    // Expeditions. The first two refuse a fourth one: when it is sent, and already when its heroes are to be chosen.
    public const string OnlyThreeExpeditions = "ToastMessage_67";
    public const string HasThreeExpeditions = "ToastMessage_78";
    public const string CallExpeditionBack = "MessageBox_27";

    // Friends, guilds and the chat.
    public const string FriendAdded = "ToastMessage_11";
    public const string FriendRemoved = "ToastMessage_12";
    public const string AllHeartsSent = "MessageBox_22";

    // Both ask for a guild's name: the first one before a search, the second one before a guild is founded.
    public const string EnterGuildName = "ToastMessage_38";
    public const string NameTheGuild = "ToastMessage_7";
    public const string InvitationSent = "MessageBox_15";
    public const string OnlyOneGuildBuff = "ToastMessage_40";
    public const string NoGuildBoard = "ToastMessage_43";
    public const string JoinedChannel = "ToastMessage_32";

    // Rewards, missions and the mailbox.
    public const string RewardAlreadyCollected = "ToastMessage_17";
    public const string NotInCollection = "ToastMessage_18";
    public const string RewardIsInMailbox = "ToastMessage_20";
    public const string CollectingFailed = "ToastMessage_45";
    public const string CollectionIsLoading = "ToastMessage_39";
    public const string TodaysReward = "MessageBox_20";
    public const string NoMailToCollect = "MessageBox_14";
    /// <summary>
    /// The only key here with this prefix. The number alone doesn't identify a message: 2 also
    /// occurs in "ToastMessage_2", "MessageBox_2" and "SystemMessage_2".
    /// </summary>
    public const string UseTicketsFirst = "AlarmMessage_2";
    public const string MissionIsNotComplete = "ToastMessage_26";
    public const string GuideMissionComplete = "ToastMessage_68";
    public const string ClearStageToUnlock = "ToastMessage_35";

    // The account, and what goes wrong.
    public const string RequestFailed = "MessageBox_2";
    public const string ServerOutOfReach = "SystemMessage_9";
    public const string ServerFailed = "SystemMessage_10";
    public const string UsedOnAnotherDevice = "SystemMessage_14";
    public const string SignInIsInvalid = "SystemMessage_11";
    public const string SessionHasExpired = "SystemMessage_16";
    public const string AwayForTooLong = "SystemMessage_13";
    public const string AccountIsSuspended = "SystemMessage_6";
    /// <summary>
    /// Not to be confused with AccountDeleted below, which has another key, "MessageBox_23".
    /// </summary>
    public const string AccountWasDeleted = "SystemMessage_12";
    public const string Maintenance = "MessageBox_13";
    public const string UpdateNeeded = "MessageBox_11";
    public const string UpdateOffered = "MessageBox_12";
    public const string QuitGame = "SystemMessage_0";
    public const string QuitWithoutName = "SystemMessage_1";
    /// <summary>
    /// Three questions about quitting have separate keys, 0, 1 and 8, so each can have its own
    /// words.
    /// </summary>
    public const string QuitWithoutDownload = "SystemMessage_8";
    public const string SkipTutorial = "SystemMessage_2";
    public const string TutorialCannotBeReplayed = "SystemMessage_3";
    public const string SignOut = "SystemMessage_4";
    public const string AccountLinked = "SystemMessage_5";
    public const string AccountBelongsToAnother = "SystemMessage_17";
    public const string LinkingFailed = "SystemMessage_18";
    public const string AccountDeleted = "MessageBox_23";
    /// <summary>
    /// A number that is missing in this class, such as 7 or 15 among the keys with "SystemMessage",
    /// isn't thereby free: look among the texts before you take it.
    /// </summary>
    public const string RestartForLanguage = "MessageBox_28";
}
