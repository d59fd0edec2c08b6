using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

// What views do to their widgets. Every form does nothing for one that is missing or destroyed.
public static partial class ObjectUtils
{
    public static void SetSceneObjectActiveStateSafe(bool active, SceneObject? obj)
    {
        if (obj != null)
            obj.Active = active;
    }

    public static void SetSceneObjectActiveStateSafe(bool active, Component? component)
    {
        if (component != null)
            component.Owner.Active = active;
    }

    public static void SetSceneObjectActiveStateSafe(bool active, Transform? transform) =>
        SetSceneObjectActiveStateSafe(active, (Component?)transform);

    /// <summary>Ignores what is neither a scene object nor a component.</summary>
    public static void SetSceneObjectActiveStateSafe(bool active, object? obj)
    {
        SetSceneObjectActiveStateSafe(active, obj as SceneObject);
        SetSceneObjectActiveStateSafe(active, obj as Component);
    }

    public static void SetSceneObjectActiveStateSafe(bool active, object? object1, object? object2)
    {
        SetSceneObjectActiveStateSafe(active, object1);
        SetSceneObjectActiveStateSafe(active, object2);
    }

    public static void SetSceneObjectActiveStateSafe(bool active, object? object1, object? object2, object? object3)
    {
        SetSceneObjectActiveStateSafe(active, object1);
        SetSceneObjectActiveStateSafe(active, object2);
        SetSceneObjectActiveStateSafe(active, object3);
    }

    public static void SetSceneObjectActiveStateSafe(bool active, object? object1, object? object2, object? object3, object? object4)
    {
        SetSceneObjectActiveStateSafe(active, object1);
        SetSceneObjectActiveStateSafe(active, object2);
        SetSceneObjectActiveStateSafe(active, object3);
        SetSceneObjectActiveStateSafe(active, object4);
    }

    public static void SetSceneObjectActiveStateSafe(bool active, params object?[] objects)
    {
        foreach (object? obj in objects)
            SetSceneObjectActiveStateSafe(active, obj);
    }

    /// <summary>Shows one of the two and hides the other.</summary>
    public static void ToggleMutexUiObjectState(bool valid, SceneObject? validObject, SceneObject? invalidObject)
    {
        SetSceneObjectActiveStateSafe(valid, validObject);
        SetSceneObjectActiveStateSafe(!valid, invalidObject);
    }

    /// <summary>Off and on again, which starts its animations anew.</summary>
    public static void ReactivateSceneObject(SceneObject? obj)
    {
        SetSceneObjectActiveStateSafe(false, obj);
        SetSceneObjectActiveStateSafe(true, obj);
    }

    public static void SetTextSafe(Text? label, string? text)
    {
        if (label != null)
            label.Content = text ?? "";
    }

    public static void SetTextSafe(EllipsisOnOverflowText? label, string? text)
    {
        if (label != null)
            label.text = text ?? "";
    }

    /// <param name="colorText">"RRGGBB" or "RRGGBBAA".</param>
    public static void SetTextColorSafe(Text? label, string? colorText)
    {
        if (label != null)
            label.Color = Utils.GetColorByHex(colorText);
    }

    public static void AddButtonClickListenerSafe(Button? button, Action? call)
    {
        if (button != null)
            button.Clicked.Add(call);
    }

    public static void RemoveButtonClickListenerSafe(Button? button, Action? call)
    {
        if (button != null)
            button.Clicked.Remove(call);
    }

    /// <summary>Those that came with the template stay.</summary>
    public static void RemoveAllButtonClickListeners(Button? button) => InternalCheckAndRemoveAllButtonClickListenerSafe(button, false);

    /// <summary>Answers whether code had added any. The template's stay, whatever <paramref name="removePersistent"/> says.</summary>
    public static bool InternalCheckAndRemoveAllButtonClickListenerSafe(Button? button, bool removePersistent)
    {
        if (button == null || button.Clicked.CodeCount == 0)
            return false;
        button.Clicked.RemoveAll();
        return true;
    }

    public static void DisposeNewMsgHintListener(UINewMsgHintListener? listener)
    {
        if (listener != null)
            listener.Dispose();
    }

    /// <summary>Does nothing until the buff icons have been preloaded; an unknown name leaves the image without a sprite.</summary>
    public static void SetBuffIcon(Image? image, string buffIconName)
    {
        if (image == null || Global.assets.bundleBuffAssetBundle.OrNull() is not { } icons)
            return;

        image.Sprite = icons.Load<Sprite>(buffIconName);
        image.IsEnabled = true;
    }
}
