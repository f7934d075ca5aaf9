using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The banner of an offer in the event shop. It looks as its template does, and tells whoever placed it when it is pressed.</summary>
public sealed class Tov_EventBanner : Component
{
    public Vector2 size;

    /// <summary>Gets the id of the banner's row.</summary>
    [State]
    public Action<int>? ationClickBanner;

    private int rowId;

    public void SetBanner(EventShopData.Param row) => rowId = row.id;

    protected override void OnCreated() => Get<Button>()?.Click.Add(() => ationClickBanner?.Invoke(rowId));
}
