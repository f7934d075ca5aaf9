using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the pocket money that is left, and follows every purchase by itself. Its template is <c>interface/pocket-money</c>.</summary>
public sealed class PocketMoneyText : Component
{
    public Text words;

    /// <summary>What <see cref="DesktopPublisher.MoneyChanges"/> was when the text was written.</summary>
    private int known;

    private DesktopPublisher Publisher => Stage.Service<DesktopPublisher>();

    protected override void OnEnabled() => Show();

    protected override void OnUpdate()
    {
        if (Publisher.MoneyChanges != known)
        {
            Show();
        }
    }

    private void Show()
    {
        known = Publisher.MoneyChanges;
        words.Value = Tov_Language.STR("value_store_purse", Publisher.MoneyText);
    }
}
