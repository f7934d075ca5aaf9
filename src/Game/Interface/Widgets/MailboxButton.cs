using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Marks a button that leads to the mailbox. Goods that come by letter fly to it.</summary>
public sealed class MailboxButton : Component;
