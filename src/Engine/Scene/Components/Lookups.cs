/*
 * Searches component lists and the transform tree, testing with a type pattern in the generic
 * forms and with IsInstanceOfType in those that take a Type. The extensions on SceneObject do the
 * work, with Collect and CollectBelow gathering the lists. Those on Component, GetEnabled apart,
 * forward to the same search on the Owner, so they can also return the component they were called
 * on.
 */
namespace Engine.Scene;

/// <summary>
/// Finds components by class, base class or interface. "Below" and "above" include the object itself, go depth first, and pass over
/// inactive objects unless asked not to. They are extensions so that members of derived classes hide none of them.
/// </summary>
public static class Lookups
{
    public static T? Get<T>(this SceneObject target)
        where T : class
    {
        // The object's own order decides between several matches, and T may be an interface, since
        // the constraint asks only for a reference type.
        foreach (Component component in target.Components)
        {
            if (component is T found)
                return found;
        }

        return null;
    }

    public static Component? Get(this SceneObject target, Type type) => target.GetAll(type).FirstOrDefault();

    public static T[] GetAll<T>(this SceneObject target)
        where T : class => [.. Collect(target, new List<T>())];

    /// <summary>Replaces the content of the list.</summary>
    public static void GetAll<T>(this SceneObject target, List<T> results)
        where T : class
    {
        results.Clear();
        Collect(target, results);
    }

    public static Component[] GetAll(this SceneObject target, Type type) =>
        Array.FindAll(target.Components.ToArray(), type.IsInstanceOfType);

    public static void GetAll(this SceneObject target, Type type, List<Component> results)
    {
        // T is inferred as Component here, so the list is first refilled with every component and
        // then thinned out in place.
        target.GetAll(results);
        results.RemoveAll(component => !type.IsInstanceOfType(component));
    }

    /// <summary>
    /// A component of a derived class satisfies the search, so nothing is added beside it.
    /// </summary>
    public static T GetOrAdd<T>(this SceneObject target)
        where T : Component => target.Get<T>() ?? target.Add<T>();

    public static Component GetOrAdd(this SceneObject target, Type type) => target.Get(type) ?? target.Add(type);

    public static T? GetBelow<T>(this SceneObject target, bool inactive = false)
        where T : class
    {
        // An inactive object closes off its whole subtree, because the search does not go on to
        // its children.
        if (!inactive && !target.ActiveInTree)
            return null;

        T? found = target.Get<T>();
        // Each child's whole subtree is searched before the next child: with children A and B, a
        // match on a child of A wins over one on B. The loop ends at the first match.
        for (int i = 0; found is null && i < target.Transform.ChildCount; i++)
            found = target.Transform.Child(i).Owner.GetBelow<T>(inactive);

        return found;
    }

    /// <summary>
    /// Gathers the whole subtree before taking its first entry, where the generic form stops at the
    /// first match.
    /// </summary>
    public static Component? GetBelow(this SceneObject target, Type type, bool inactive = false) =>
        target.GetAllBelow(type, inactive).FirstOrDefault();

    public static T[] GetAllBelow<T>(this SceneObject target, bool inactive = false)
        where T : class => [.. CollectBelow(target, inactive, new List<T>())];

    /// <summary>Replaces the content of the list.</summary>
    public static void GetAllBelow<T>(this SceneObject target, List<T> results, bool inactive = false)
        where T : class
    {
        // Cleared here and not in CollectBelow, which calls itself with the same list.
        results.Clear();
        CollectBelow(target, inactive, results);
    }

    public static Component[] GetAllBelow(this SceneObject target, Type type, bool inactive = false) =>
        Array.FindAll(target.GetAllBelow<Component>(inactive), type.IsInstanceOfType);

    public static T? GetAbove<T>(this SceneObject target, bool inactive = false)
        where T : class
    {
        // Unlike in the search below, an inactive object loses only its own components and the
        // climb goes on: from an inactive child under an active parent, the parent's component is
        // found.
        T? found = inactive || target.ActiveInTree ? target.Get<T>() : null;
        return found ?? target.Transform.Parent?.Owner.GetAbove<T>(inactive);
    }

    public static Component? GetAbove(this SceneObject target, Type type, bool inactive = false)
    {
        Component? found = inactive || target.ActiveInTree ? target.Get(type) : null;
        return found ?? target.Transform.Parent?.Owner.GetAbove(type, inactive);
    }

    /// <summary>
    /// Owner is null until AttachTo has run, so a call from a component's constructor throws.
    /// </summary>
    public static T? Get<T>(this Component beside)
        where T : class => beside.Owner.Get<T>();

    public static Component? Get(this Component beside, Type type) => beside.Owner.Get(type);

    public static T[] GetAll<T>(this Component beside)
        where T : class => beside.Owner.GetAll<T>();

    public static void GetAll<T>(this Component beside, List<T> results)
        where T : class => beside.Owner.GetAll(results);

    public static Component[] GetAll(this Component beside, Type type) => beside.Owner.GetAll(type);

    public static void GetAll(this Component beside, Type type, List<Component> results) => beside.Owner.GetAll(type, results);

    public static T GetOrAdd<T>(this Component beside)
        where T : Component => beside.Owner.GetOrAdd<T>();

    public static Component GetOrAdd(this Component beside, Type type) => beside.Owner.GetOrAdd(type);

    public static T? GetBelow<T>(this Component beside, bool inactive = false)
        where T : class => beside.Owner.GetBelow<T>(inactive);

    public static Component? GetBelow(this Component beside, Type type, bool inactive = false) => beside.Owner.GetBelow(type, inactive);

    public static T[] GetAllBelow<T>(this Component beside, bool inactive = false)
        where T : class => beside.Owner.GetAllBelow<T>(inactive);

    public static void GetAllBelow<T>(this Component beside, List<T> results, bool inactive = false)
        where T : class => beside.Owner.GetAllBelow(results, inactive);

    public static Component[] GetAllBelow(this Component beside, Type type, bool inactive = false) =>
        beside.Owner.GetAllBelow(type, inactive);

    public static T? GetAbove<T>(this Component beside, bool inactive = false)
        where T : class => beside.Owner.GetAbove<T>(inactive);

    public static Component? GetAbove(this Component beside, Type type, bool inactive = false) => beside.Owner.GetAbove(type, inactive);

    /// <summary>The first one that is enabled and stays with its object; its object need not be active.</summary>
    internal static T? GetEnabled<T>(this Component beside)
        where T : class
    {
        foreach (Component component in beside.Owner.Components)
        {
            // IsLeaving is false while the whole object is ending, so its components are still
            // found then; one destroyed alone is passed over once its EndLife has begun.
            if (component is { IsEnabled: true, IsLeaving: false } and T found)
                return found;
        }

        return null;
    }

    /// <summary>
    /// Appends without clearing, so that CollectBelow can gather many objects into one list, and
    /// hands the list back for the callers to copy into an array.
    /// </summary>
    private static List<T> Collect<T>(SceneObject target, List<T> results)
        where T : class
    {
        foreach (Component component in target.Components)
        {
            if (component is T found)
                results.Add(found);
        }

        return results;
    }

    private static List<T> CollectBelow<T>(SceneObject target, bool inactive, List<T> results)
        where T : class
    {
        // Visits objects in the same order as GetBelow, so the first entry of a fresh list is the
        // component that GetBelow returns.
        if (inactive || target.ActiveInTree)
        {
            Collect(target, results);
            foreach (Transform child in target.Transform.Children)
                CollectBelow(child.Owner, inactive, results);
        }

        return results;
    }
}
