using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A grid of all flags or all emblems. A press on one chooses it.</summary>
public sealed class Tov_Popup_Guild_IconSelect : Tov_Popup
{
    public const int Flags = 0, Emblems = 1;

    /// <summary>There are fewer emblems than flags, so their cells are wider and fill the same three rows.</summary>
    private const int EmblemColumns = 7, EmblemWidth = 128;

    public CellList icon;
    public Text title;

    [State]
    public int type, selectIndex;

    /// <summary>Opens the popup, and closes it when another picture is chosen.</summary>
    /// <param name="kind"><see cref="Flags"/> or <see cref="Emblems"/>.</param>
    /// <param name="current">The picture that is marked, or -1. Choosing it again changes nothing and leaves the popup open.</param>
    /// <param name="chosen">Gets the number of the picture.</param>
    public static void Pick(int kind, int current, Action<int> chosen) => Popups.Open<Tov_Popup_Guild_IconSelect>(popup =>
    {
        popup.type = kind;
        popup.selectIndex = current;
        popup.actionOk = () =>
        {
            if (popup.selectIndex != current)
            {
                popup.Close();
                chosen(popup.selectIndex);
            }
        };
    });

    public override void SetPopup()
    {
        title.Value = Tov_Language.STR_UI(type == Flags ? "Text_guild_flag" : "Text_guild_emblem");
        if (type == Emblems)
        {
            ListLayout grid = icon.Get<ListLayout>()!;
            grid.Columns = EmblemColumns;
            grid.CellSize = new Vector2(EmblemWidth, grid.CellSize.Y);
        }

        int pictures = type == Flags ? GuildLook.Flags : GuildLook.Emblems;
        icon.Show(Enumerable.Range(0, pictures), (Button cell, int number) => Fill(cell.Node, number), onTap: SelectFlag);
        icon.Select(selectIndex);
    }

    /// <summary>Chooses a picture, be it a flag or an emblem.</summary>
    public void SelectFlag(int index)
    {
        selectIndex = index;
        actionOk?.Invoke();
    }

    private void Fill(Node cell, int number)
    {
        cell.Name = $"picture{number}";
        cell.FindBelow("sprite")!.Get<Picture>()!.Sprite = type == Flags ? GuildLook.Flag(number) : GuildLook.Emblem(number);
        cell.FindBelow("ground")!.SetActive(type == Emblems);
    }
}
