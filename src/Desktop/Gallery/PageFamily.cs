namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Pages that differ only in whom or what they show.</summary>
internal abstract class PageFamily
{
    public abstract IEnumerable<GalleryPage> Pages { get; }
}
