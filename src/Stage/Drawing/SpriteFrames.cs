namespace Stagecraft;

/// <summary>Pictures from which one shows at a time; clips and code change the index.</summary>
public sealed class SpriteFrames : Component
{
    private int index = -1;

    [Field]
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>-1 leaves the picture as it is.</summary>
    [Field]
    public int Index
    {
        get => index;
        set
        {
            index = value;
            if (value >= 0 && value < Sprites.Count)
            {
                if (Get<SpriteView>() is { } view)
                {
                    view.Sprite = Sprites[value];
                }
                else if (Get<Picture>() is { } picture)
                {
                    picture.Sprite = Sprites[value];
                }
            }
        }
    }

    protected internal override void OnCreated() => Index = index;
}
