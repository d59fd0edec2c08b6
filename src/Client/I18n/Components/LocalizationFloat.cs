using Engine.Scene;
using Engine.UI;

/// <summary>Sets one size or scale of its object by the language.</summary>
public sealed class LocalizationFloat : LocalizedComponent
{
    public string[] languages = [];

    /// <summary>One for each of <see cref="languages"/>; NaN stands for the default.</summary>
    public float[] values = [];
    public Type type = Type.SizeDeltaX;

    private float mDefaultValue = float.NaN;

    /// <summary>What the value is applied to.</summary>
    public enum Type
    {
        SizeDeltaX = 101,
        SizeDeltaY = 102,
        PreferredWidth = 203,
        PreferredHeight = 204,
        ScaleX = 301,
        ScaleY = 302,
        ScaleZ = 303,
    }

    /// <summary>The value of a language that is not listed: the size as it was authored, and 0 for all other types.</summary>
    public float defaltValue => !float.IsNaN(mDefaultValue) ? mDefaultValue : (type, Transform) switch
    {
        (Type.SizeDeltaX, RectTransform rect) => rect.SizeDelta.X,
        (Type.SizeDeltaY, RectTransform rect) => rect.SizeDelta.Y,
        _ => 0,
    };

    public float GetValue()
    {
        int index = Array.IndexOf(languages, Language.CurrentLanguage);
        return index >= 0 && index < values.Length && !float.IsNaN(values[index]) ? values[index] : defaltValue;
    }

    protected override void Localize()
    {
        Settle(isFinal: true);
        mDefaultValue = defaltValue;
        float value = GetValue();
        switch (type)
        {
            case Type.SizeDeltaX or Type.SizeDeltaY when Transform is RectTransform rect:
                rect.SizeDelta = type == Type.SizeDeltaX ? rect.SizeDelta with { X = value } : rect.SizeDelta with { Y = value };
                break;
            case Type.PreferredWidth:
                this.Get<LayoutElement>()?.PreferredWidth = value;
                break;
            case Type.PreferredHeight:
                this.Get<LayoutElement>()?.PreferredHeight = value;
                break;
            case Type.ScaleX or Type.ScaleY or Type.ScaleZ:
                var scale = Transform.LocalScale;
                scale[type - Type.ScaleX] = value;
                Transform.LocalScale = scale;
                break;
        }
    }
}
