namespace Hollin.TovRPG;

/// <summary>A page that its menu shows and hides. The page itself only fills and empties what is on it.</summary>
public class Tov_TabPanelUI : Tov_PageUI
{
    public override void InitPanel()
    {
    }

    public override void Open()
    {
    }

    public override void Close()
    {
    }
}
