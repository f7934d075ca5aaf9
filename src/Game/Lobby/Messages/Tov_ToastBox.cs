using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A short message that goes by itself.</summary>
public sealed class Tov_ToastBox : Component
{
    private const float Life = 3;

    /// <summary>Of its own height, for a step up.</summary>
    private const float StepUp = 1.2f;

    public Text message;

    public void SetMessage(string msg)
    {
        message.Value = msg;
        After(Life, () => Tov_MessageManager.Instance.DestroyToast(Node));
    }

    /// <param name="color">0xRRGGBB.</param>
    public void SetColor(uint color) => message.Colour = kUtils.HexColor(color);

    public void MoveUp() => MoveUp(1);

    public void MoveUp(float scaler) =>
        Node.LocalPosition += new Vector2(0, (Node.Place?.ActualSize.Y ?? 0) * StepUp * scaler);
}
