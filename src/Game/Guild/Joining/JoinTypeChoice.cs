using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Two buttons that say whether a guild has to be asked (0) or lets anybody in (1). Its template is <c>menuui/guild-join-type</c>.</summary>
public sealed class JoinTypeChoice : Component
{
    private const float Dimmed = 0.3f;

    private static readonly Colour DimmedLabel = Colour.Parse("#485B58");

    public Button[] buttons = [];
    public Text[] labels = [];

    public void Show(int joinType, bool mayChange = true)
    {
        foreach ((int type, Button button) in buttons.Index())
        {
            button.Interactable = mayChange;
            button.Get<Picture>()!.Colour = Colour.White.WithAlpha(type == joinType ? 1 : Dimmed);
            labels[type].Colour = type == joinType ? Colour.White : DimmedLabel;
        }
    }
}
