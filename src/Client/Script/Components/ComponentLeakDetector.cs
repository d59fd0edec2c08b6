/*
 * Keeps weak references to watched objects, each with a text that says where it was found, and
 * later reports which are still alive. AddSceneObjectWatching walks a screen's components, and
 * depending on their kind adds the fields of their script or their public members. EndLeakDetect
 * then collects garbage and goes through the shared list. The list grows with each watch call and
 * is emptied by ClearAndStart or a reset of the game loop, so clear it before a new measurement.
 */
using System.Reflection;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using glib;

/// <summary>Finds what outlives a screen: watch its objects while it is open, close it, then call <see cref="EndLeakDetect"/>.</summary>
public static class ComponentLeakDetector
{
    /// <summary>
    /// Without FlattenHierarchy, static members of base classes are not found, while inherited
    /// instance members are.
    /// </summary>
    private const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static;

    private static readonly List<LeakDetectItem> _detectItems = [];

    // Members that hold shared things, which are meant to stay.
    private static readonly List<string> _whiteClassList =
    [
        "UIMirrorImage._atlasTag", "UICommonWindow.ID", "TidalCell.cellIdentifier", "OImage._atlasTag",
        "Language.defaultFontName", "Language.fonts", "Language.key", "Language.CurrentLanguage",
        $"{typeof(SkeletonGraphic)}.{nameof(SkeletonGraphic.StartAnimation)}",
        $"{typeof(SkeletonGraphic)}.{nameof(SkeletonGraphic.InitialSkin)}",
    ];

    /// <summary>
    /// Runs before the first use of the class, so a reset also empties the list of what was watched
    /// earlier.
    /// </summary>
    static ComponentLeakDetector() => GameLoop.Resetting += ClearAndStart;

    public static void ClearAndStart() => _detectItems.Clear();

    public static void AddClassInstanceWatching(object? obj, string debugInfo)
    {
        // The reference is weak, since a strong one would keep the object alive and report it as a
        // leak.
        if (obj != null)
            _detectItems.Add(new LeakDetectItem(new WeakReference(obj), debugInfo));
    }

    /// <summary>Watches a script object and what its fields refer to; anything else is ignored.</summary>
    public static void AddHVMInstanceAndFieldsWatching(object? obj, string debugInfo)
    {
        if (IlBehaviourUtil.GetHvmInstance(obj) is not { } script)
            return;

        AddClassInstanceWatching(script, debugInfo);
        // Goes one level deep: the objects in the fields are watched, but their own fields are not
        // followed.
        foreach (FieldInfo field in G.HvmManager.IlDomain!.Fields(script.GetType(), inherited: true))
        {
            // Value types come out of GetValue in a new box that nobody else holds, so watching
            // them would say nothing.
            if (field.GetValue(script) is { } value and not ValueType)
                AddClassInstanceWatching(value, $"{debugInfo}.{field.Name}");
        }
    }

    /// <summary>Watches every component at and below the object, and what the game's own components and scripts refer to.</summary>
    public static void AddSceneObjectWatching(SceneObject? obj)
    {
        if (obj == null)
            return;

        GameConsole.Error($"[LeakDetector] Start Detect:{obj.Name}");
        // Inactive objects count too, for a hidden part of a screen can leak as well.
        foreach (Component component in obj.GetAllBelow<Component>(inactive: true))
        {
            string path = ComposeComponentPath(component, component.Transform, obj.Transform);
            AddClassInstanceWatching(component, path);
            // A script's adapter leads on to its script object. Other components have their
            // members followed if they come from outside the engine's assembly; the engine's own
            // are watched by themselves.
            if (component is IlBehaviourAdapter adapter)
                AddHVMInstanceAndFieldsWatching(adapter.ILInstance, $"{path}::ILInstance({adapter.ILInstance})");
            else if (component.GetType().Assembly != typeof(Component).Assembly)
                WatchMembers(component, path);
        }
    }

    public static void EndLeakDetect()
    {
        // Assets go first, so that what they alone kept alive can fall to the collection after it.
        AssetStore.UnloadUnused();
        GC.Collect();

        int leaks = 0;
        // Intact objects are numbered by their place in the list, leaks by their own count: if the
        // third of three is alive, it is leak 1. An object watched under two paths counts twice.
        // Icons still alive are neither printed nor counted.
        foreach (var (index, (watched, debugInfo)) in _detectItems.Index())
        {
            // Icons go back to their pools instead of dying.
            if (!watched.IsAlive)
                GameConsole.Info($"[LeakDetector] IntactObj:{index + 1}.{debugInfo}");
            else if (!debugInfo.Contains("/ItemIcon") && !debugInfo.Contains("/HeroIcon"))
                GameConsole.Error($"[LeakDetector] LeakObj: {++leaks}.{debugInfo}");
        }
        GameConsole.Error($"[LeakDetector] Print Complete, Total Watching Count:{_detectItems.Count}, Total Leak Script Count:{leaks}");
    }

    /// <summary>As in "Root/Child/Grandchild@Class".</summary>
    public static string ComposeComponentPath(Component component, Transform? trans, Transform? root)
    {
        if (trans == null)
            return "[null]";

        Stack<string> names = [];
        // Climbs from the object to the root, the root included, or to the very top if the root is
        // not above it. The stack turns the order round: Icon, List, Panel are pushed, and
        // "Panel/List/Icon" is read.
        for (Transform? step = trans; step != null; step = step == root ? null : step.Parent)
            names.Push(step.Name);
        return $"{string.Join('/', names)}@{component.GetType().FullName}";
    }

    private static void WatchMembers(Component component, string path)
    {
        Type type = component.GetType();
        foreach (FieldInfo field in type.GetFields(Public).Where(field => IsFollowed(field, field.FieldType)))
            Watch(field, field.GetValue(component));
        foreach (PropertyInfo property in type.GetProperties(Public).Where(property => IsFollowed(property, property.PropertyType)))
        {
            // Shared engine objects are sorted out for properties alone; a public field that holds
            // one is watched.
            if (TryRead(property, component) is { } value && !IsShared(value))
                Watch(property, value);
        }

        // The white list is compared with the component's actual class, so an entry for a base
        // class does not cover its subclasses.
        bool IsFollowed(MemberInfo member, Type held) => !held.IsValueType && !_whiteClassList.Contains($"{type.FullName}.{member.Name}");

        void Watch(MemberInfo member, object? value)
        {
            // A member that refers back to its component is left out, because the component is on
            // the list already.
            if (value is not "" && !ReferenceEquals(value, component))
                AddClassInstanceWatching(value, $"{path}.{member.Name}");
        }
    }

    /// <summary>
    /// These outlive any screen, or, as with a Transform, can be reached from many places, and
    /// would only add noise.
    /// </summary>
    private static bool IsShared(object value) =>
        value is Transform || Material.Default.Equals(value) || Material.SplitAlpha.Equals(value) || Texture.White.Equals(value);

    /// <summary>
    /// Reading a property runs its getter, so watching can have side effects. A failed read counts
    /// as null, and the member is skipped.
    /// </summary>
    private static object? TryRead(PropertyInfo property, Component component)
    {
        try
        {
            return property.GetValue(component);
        }
        catch (Exception)
        {
            // Indexers, and getters that do not care for being asked now.
            return null;
        }
    }

    private readonly record struct LeakDetectItem(WeakReference wr, string debugInfo);
}
