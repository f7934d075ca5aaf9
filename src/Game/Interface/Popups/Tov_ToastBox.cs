using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A short message that goes by itself.</summary>
public sealed class Tov_ToastBox : Component
{
    private const float Life = 3;

    /// <summary>The distance of one step up, in heights of the toast.</summary>
    private const float StepUp = 1.2f;

    public Text message;

    /// <summary>The paper behind the message.</summary>
    public Picture? paper;

    /// <summary>Replaces the paper under a coloured text, which needs a light background.</summary>
    public Sprite? lightPaper;

    public void SetMessage(string msg)
    {
        message.Value = msg;
        After(Life, () => Tov_MessageManager.Instance.DestroyToast(Node));
    }

    /// <param name="color">0xRRGGBB.</param>
    public void SetColor(uint color)
    {
        message.Colour = kUtils.HexColor(color);
        if (paper != null && lightPaper != null)
        {
            paper.Sprite = lightPaper;
        }
    }

    public void MoveUp() => MoveUp(Tov_MessageManager.Instance.scalier);

    public void MoveUp(float scaler) =>
        Node.LocalPosition += new Vector2(0, (Node.Place?.ActualSize.Y ?? 0) * StepUp * scaler);
}
