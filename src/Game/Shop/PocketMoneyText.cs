using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the pocket money that is left, and follows every purchase by itself. Its template is <c>interface/pocket-money</c>.</summary>
public sealed class PocketMoneyText : Component
{
    public Text words;

    /// <summary>The money that the text names at present.</summary>
    private int shown = -1;

    protected override void OnEnabled() => Refresh();

    protected override void OnUpdate() => Refresh();

    private void Refresh()
    {
        DesktopPublisher publisher = Stage.Service<DesktopPublisher>();
        if (publisher.Money != shown)
        {
            shown = publisher.Money;
            words.Value = Tov_Language.STR("value_store_purse", publisher.MoneyText);
        }
    }
}
