namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The pages of one feature, in a file of its own. Every class of this kind is found by itself.</summary>
internal abstract class PageFamily
{
    public abstract IEnumerable<GalleryPage> Pages { get; }
}
