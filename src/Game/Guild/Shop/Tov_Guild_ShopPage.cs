using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of the guild shop.</summary>
public class Tov_Guild_ShopPage : Tov_PageUI
{
    [State]
    public Tov_GuildShopUI shopUI;

    public override void InitPanel() => shopUI = (Tov_GuildShopUI)menuUI!;

    /// <summary>Everything that one tab offers, in spite of the name.</summary>
    public sealed class ShopItem(int sheet)
    {
        /// <summary>The states of a buff. While one is active, the others are barred.</summary>
        public const int Barred = 0, Offered = 1, Active = 2;

        public GuildShopData.Param[] shopData = Tov_Data.Instance.GetGuildShopData(sheet);

        /// <summary>
        /// For each row of items the number of purchases since its limit was last renewed, and for each row of buffs the buff's state, such as
        /// <see cref="Barred"/>.
        /// </summary>
        public int[] count = new int[Tov_Data.Instance.GetGuildShopData(sheet).Length];

        /// <summary>The time at which the running buff ends.</summary>
        public DateTime endTime;

        /// <param name="active">The number of the buff that runs, counted from 1, or 0 for none.</param>
        /// <param name="end">The time at which it ends.</param>
        public void SetBuff(int active, string end)
        {
            int others = active > 0 ? Barred : Offered;
            count = [.. shopData.Select((_, row) => row == active - 1 ? Active : others)];
            endTime = Wire.ReadTime(end);
        }
    }
}
