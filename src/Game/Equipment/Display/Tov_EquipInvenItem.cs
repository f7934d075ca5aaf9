using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A cell of an equipment list, which may be empty. Its template is <c>treasureicon/equip-cell</c>.</summary>
public sealed class Tov_EquipInvenItem : Component
{
    /// <summary>The look of the empty cell.</summary>
    public Node backImage;

    public Tov_EquipIcon equipIcon;
    public Node? selectObject;

    /// <summary>The mark of a piece that somebody wears.</summary>
    public Node? equipObject;

    /// <summary>The points that the piece is worth as a material. Its parent is hidden where they don't matter.</summary>
    public Text? pointNum;

    [State]
    public Tov_InvenEquipData? equipData;

    /// <summary>Whether the piece is worn, locked and selected. Nothing reads the first two.</summary>
    [State]
    public bool isEquip, isLock, selected;

    public bool emptySlot => equipData == null;

    /// <summary>
    /// Shows a piece, or an empty cell if there is none. This is what lists call. They reuse their cells, so it sets everything anew except the points.
    /// </summary>
    public void Show(Tov_InvenEquipData? entry, bool isSelected = false)
    {
        if (entry == null)
        {
            Reset();
            return;
        }

        SetEquip(entry);
        Select(isSelected);

        // Tours find a cell by these names.
        equipIcon.Node.Name = isSelected ? "picked" : "unpicked";
        Picture picture = equipIcon.equipIcon;
        picture.Node.Name = $"equip{entry.equipId}";
    }

    /// <summary>Shows a piece on the cell and leaves the selection as it is.</summary>
    public void SetEquip(Tov_InvenEquipData entry)
    {
        equipData = entry;
        backImage.SetActive(false);
        equipIcon.Node.SetActive(true);
        equipIcon.SetIcon(entry);
        SetLock(entry.isLock);
        ShowWorn(entry.isEquiped);
    }

    private void ShowWorn(bool isWorn)
    {
        isEquip = isWorn;
        equipObject?.SetActive(isWorn);
    }

    public void Select(bool on)
    {
        selected = on && !emptySlot;
        selectObject?.SetActive(selected);
    }

    public void SetLock(bool on)
    {
        isLock = on;
        equipIcon.Lock(on);
    }

    /// <summary>Writes what the piece is worth as a material.</summary>
    public void SetPoint(int points)
    {
        pointNum?.Node.Parent!.SetActive(true);
        pointNum?.Value = Format.Number(points);
    }

    /// <summary>Empties the cell.</summary>
    public void Reset()
    {
        equipData = null;
        backImage.SetActive(true);
        equipIcon.Node.SetActive(false);
        pointNum?.Node.Parent!.SetActive(false);
        SetLock(false);
        ShowWorn(false);
        Select(false);
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The key of the piece, or 0.</summary>
    public int invenId => equipData?.invenKey ?? 0;

    /// <summary>Shows or hides the mark of a new piece.</summary>
    public void SetNew(bool on) => equipIcon.NewIcon(on);

    /// <summary>Shows or hides the mark of a piece that somebody wears. The other <c>SetEquip</c> shows a piece.</summary>
    public void SetEquip(bool worn) => ShowWorn(worn);
}
