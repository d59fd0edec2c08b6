using System.Numerics;
using Engine;
using Engine.Scene;

// Copies of templates, put in place "raw": at the parent's origin, unturned and unscaled.
// Where no parent is named, a copy becomes a sibling of its template.
public static partial class ObjectUtils
{
    public static void ResetParentAndTransformToRaw(SceneObject? obj, SceneObject? parent)
    {
        if (obj == null)
            return;
        Transform placed = obj.Transform;
        if (parent != null)
            placed.SetParent(parent.Transform, keepWorld: false);
        placed.LocalPosition = Vector3.Zero;
        placed.LocalScale = Vector3.One;
        placed.LocalRotation = Quaternion.Identity;
    }

    public static SceneObject InstantiateObjectAndSetToRaw(SceneObject template, Action<SceneObject>? onCreateItem = null) =>
        InstantiateObjectAndSetToRaw(template, template.Transform.Parent, onCreateItem);

    public static SceneObject InstantiateObjectAndSetToRaw(
        SceneObject template, Transform? parent, Action<SceneObject>? onCreateItem = null)
    {
        SceneObject copy = CopyRaw(template, parent);
        copy.Active = true;
        onCreateItem?.Invoke(copy);
        return copy;
    }

    /// <summary>The parent's children go even when there is no template.</summary>
    public static SceneObject? InstantiateMonopolizeParentObjectAndSetToRaw(
        SceneObject? template, Transform? parent, Action<SceneObject>? onCreateItem = null)
    {
        DisposeChildBehaviour(parent);
        return parent != null && template != null ? InstantiateObjectAndSetToRaw(template, parent, onCreateItem) : null;
    }

    /// <summary>Makes the object the parent's only child; it may be one of them already.</summary>
    public static SceneObject? MonopolizeParentObjectAndSetToRaw(SceneObject? obj, Transform? parent)
    {
        DestroyChildren(parent, spared: obj);
        if (parent == null || obj == null)
            return null;
        ResetParentAndTransformToRaw(obj, parent.Owner);
        obj.Active = true;
        return obj;
    }

    public static IlBehaviourAdapter? InstantiateObjectScriptAndSetToRaw(
        SceneObject template, Action<IlBehaviourAdapter>? onCreateItem = null) =>
        InstantiateObjectScriptAndSetToRaw(template, template.Transform.Parent, onCreateItem);

    /// <summary>A copy without a script stays in the scene, and nobody is called.</summary>
    public static IlBehaviourAdapter? InstantiateObjectScriptAndSetToRaw(
        SceneObject template, Transform? parent, Action<IlBehaviourAdapter>? onCreateItem = null)
    {
        IlBehaviourAdapter? adapter = ReadyPart<IlBehaviourAdapter>(InstantiateObjectAndSetToRaw(template, parent));
        if (adapter != null)
            onCreateItem?.Invoke(adapter);
        return adapter;
    }

    public static IlBehaviourAdapter? GetILScript(SceneObject? obj) => obj != null ? obj.Get<IlBehaviourAdapter>() : null;

    public static IlBehaviourAdapter? GetILScript(Transform? transform) => GetILScript(transform?.Owner);

    /// <summary>The copies are named by prefix and index, and are as active as the template.</summary>
    public static void DuplicateSceneObjectToArray(
        out SceneObject[] array, int length, SceneObject template, string? namePrefix, Action<SceneObject>? onCreateItem = null)
    {
        array = new SceneObject[length];
        for (int i = 0; i < length; i++)
        {
            array[i] = CopyRaw(template, template.Transform.Parent, namePrefix + i);
            onCreateItem?.Invoke(array[i]);
        }
    }

    /// <inheritdoc cref="DuplicateSceneObjectToArray"/>
    public static void DuplicateComponentToArray<T>(
        out T?[] array, int length, SceneObject template, string? namePrefix, Action<int, T?>? onCreateItem = null) where T : Component
    {
        array = new T?[length];
        for (int i = 0; i < length; i++)
        {
            array[i] = ReadyPart<T>(CopyRaw(template, template.Transform.Parent, namePrefix + i));
            onCreateItem?.Invoke(i, array[i]);
        }
    }

    /// <summary>Shows the row at that index, which is made first when it is the next after the last.</summary>
    public static T DuplicateItem<T>(ref List<T> list, SceneObject template, int index, Action<T>? onCreateAction = null)
        where T : Component
    {
        if (index == list.Count)
        {
            SceneObject copy = InstantiateObjectAndSetToRaw(template);
            (copy.Transform as RectTransform)?.AnchoredPosition3D = Vector3.Zero;
            T row = ReadyPart<T>(copy) ?? throw new ArgumentException($"\"{template.Name}\" has no {typeof(T).Name}.", nameof(template));
            onCreateAction?.Invoke(row);
            list.Add(row);
        }
        list[index].Owner.Active = true;
        return list[index];
    }

    public static void DisposeChildBehaviour(Component? component) => DestroyChildren(component?.Transform, spared: null);

    public static void DisposeChildSceneObject(SceneObject? obj) => DisposeChildBehaviour(obj?.Transform);

    private static SceneObject CopyRaw(SceneObject template, Transform? parent, string? name = null)
    {
        // Made at the top level first: below a hidden parent it would stay uncreated, and the caller could not fill it.
        SceneObject copy = EngineObject.Copy(template);
        copy.Name = name ?? copy.Name;
        ResetParentAndTransformToRaw(copy, parent?.Owner);
        return copy;
    }

    /// <summary>A copy that is hidden, or lies below a hidden parent, has its script all the same, so that the caller can fill it.</summary>
    private static T? ReadyPart<T>(SceneObject copy) where T : Component
    {
        T? part = copy.Get<T>();
        (part as IlBehaviourAdapter)?.Init();
        return part;
    }

    private static void DestroyChildren(Transform? parent, SceneObject? spared)
    {
        for (int i = 0; parent != null && i < parent.ChildCount; i++)
        {
            if (!ReferenceEquals(parent.Child(i).Owner, spared))
                EngineObject.Destroy(parent.Child(i).Owner);
        }
    }
}
