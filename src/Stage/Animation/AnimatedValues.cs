namespace Stagecraft;

/// <summary>Binds tracks that change something other than place, turn and scale: the flip, activity, order, colours, and fields of components.</summary>
internal static class AnimatedValues
{
    /// <summary>The present value and the way to change it, which is null when the node has no such value.</summary>
    public static (float Start, Action<float>? Set) Bind(Node node, Channel channel) => channel.Property switch
    {
        Property.Flip => (node.LocalRotation.Y, value => node.LocalRotation = node.LocalRotation with { Y = value }),
        Property.Active => (node.ActiveSelf ? 1 : 0, value => node.SetActive(value > 0.5f)),
        Property.Order => node.Get<SpriteView>() is { } view ? (view.Order, value => view.Order = (int)value) : default,
        Property.Field => BindField(node, channel.Field!),
        _ => BindColour(node, channel.Property),
    };

    private static (float Start, Action<float>? Set) BindColour(Node node, Property part)
    {
        if (node.Get<SpriteView>() is { } view)
        {
            return (Part(view.Colour, part), value => view.Colour = With(view.Colour, part, value));
        }

        // A node with a group is faded by that, together with all that hangs below it. The widget's own colour stays.
        if (node.Get<FadeGroup>() is { } group && part == Property.Alpha)
        {
            return (group.Alpha, value => group.Alpha = value);
        }

        return node.Get<Graphic>() is { } graphic
            ? (Part(graphic.Colour, part), value => graphic.Colour = With(graphic.Colour, part, value))
            : default;
    }

    private static (float Start, Action<float>? Set) BindField(Node node, string name)
    {
        int dot = name.IndexOf('.');
        (string componentName, string fieldName) = (name[..dot], name[(dot + 1)..]);
        foreach (Component component in node.Components)
        {
            if (component.GetType().Name != componentName || Fields.Find(component.GetType(), fieldName) is not { } field)
            {
                continue;
            }

            float start = Convert.ToSingle(field.Get(component), System.Globalization.CultureInfo.InvariantCulture);
            return (start, Set);

            void Set(float value)
            {
                object converted = field.Type == typeof(bool) ? value > 0.5f
                    : Convert.ChangeType(value, field.Type, System.Globalization.CultureInfo.InvariantCulture);

                // A property may do much when it is set, so it is left alone in the frames in which it stays as it is.
                if (!converted.Equals(field.Get(component)))
                {
                    field.Set(component, converted);
                }
            }
        }

        Log.Warn($"{node.Path} has no {name} to animate.");
        return default;
    }

    private static float Part(Colour colour, Property part) => part switch
    {
        Property.Red => colour.R,
        Property.Green => colour.G,
        Property.Blue => colour.B,
        _ => colour.A,
    };

    private static Colour With(Colour colour, Property part, float value) => part switch
    {
        Property.Red => colour with { R = value },
        Property.Green => colour with { G = value },
        Property.Blue => colour with { B = value },
        _ => colour with { A = value },
    };
}
