using System.Globalization;
using System.Reflection;

/// <summary>Hands the value of the control beside it to a member of other components, at the start and on every change.</summary>
public sealed class GalleryBinding : ScriptComponent
{
    public Component[] Targets = [];

    /// <summary>A field or property, or a part of one: "FillAmount", "SizeDelta.X".</summary>
    public string Member = "";

    /// <summary>A method of the targets that makes the new value show, if it takes one.</summary>
    public string Afterwards = "";

    public override void OnStart()
    {
        switch (this.Get<Selectable>())
        {
            case Slider slider:
                Follow(slider.Changed, slider.Value);
                break;
            case Toggle toggle:
                Follow(toggle.Changed, toggle.IsOn);
                break;
            case Dropdown dropdown:
                Follow(dropdown.Changed, dropdown.Index);
                break;
            case InputField field:
                Follow(field.Edited, field.Content);
                break;
        }
    }

    private void Follow<T>(Signal<T> changed, T first) where T : notnull
    {
        changed.Add(Hand);
        Hand(first);

        void Hand(T value)
        {
            foreach (Component target in Targets)
            {
                Assign(target, Member.Split('.'), value);
                (target as MeshEffect)?.Graphic?.MarkVertices();
                target.GetType().GetMethod(Afterwards)?.Invoke(target, null);
            }
        }
    }

    /// <summary>Answers the owner, which for a value type is the changed copy.</summary>
    private static object Assign(object owner, string[] path, object value)
    {
        object Next(Type type, Func<object?> old) => path.Length == 1 ? Fit(value, type) : Assign(old()!, path[1..], value);

        switch (owner.GetType().GetMember(path[0], BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).FirstOrDefault())
        {
            case PropertyInfo { CanWrite: false } property when path.Length > 1:
                Assign(property.GetValue(owner)!, path[1..], value);
                break;
            case PropertyInfo property:
                property.SetValue(owner, Next(property.PropertyType, () => property.GetValue(owner)));
                break;
            case FieldInfo field:
                field.SetValue(owner, Next(field.FieldType, () => field.GetValue(owner)));
                break;
            default:
                throw new MissingMemberException(owner.GetType().Name, path[0]);
        }
        return owner;
    }

    private static object Fit(object value, Type type) => value switch
    {
        _ when type.IsEnum => Enum.GetValues(type).GetValue(Convert.ToInt32(value, CultureInfo.InvariantCulture))!,
        float number when type == typeof(string) => number.ToString(number is > -10 and < 10 ? "0.##" : "0", CultureInfo.InvariantCulture),
        _ => Convert.ChangeType(value, type, CultureInfo.InvariantCulture),
    };
}
