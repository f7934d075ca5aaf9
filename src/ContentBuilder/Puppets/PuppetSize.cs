using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>The measures of a look that templates need, in world units.</summary>
/// <param name="Height">From the feet to the top of the hat.</param>
internal sealed record PuppetSize(float Height)
{
    /// <summary>The width of the body, without weapons: about half of the height.</summary>
    public float Width => Height * 0.5f;

    public static PuppetSize Of(PuppetKit kit, Look look)
    {
        // The kit counts y downwards from the feet, so the neck and the top of the hat lie below 0.
        float neck = kit.Rig.Head.Chain.Sum(joint => kit.Rig.SeatOf(joint, look.Build).Y);
        string[] worn = ["head", "hair", "hat"];
        float top = worn.SelectMany(kind => look.Pieces.GetValueOrDefault(kind) ?? []).Min(piece => kit.Pieces[piece].Box.Top);
        return new PuppetSize(-(neck + top) * look.Scale / Measures.World);
    }
}
