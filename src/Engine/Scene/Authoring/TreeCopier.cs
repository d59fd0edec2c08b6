/*
 * Copies in two passes: first every object and component of the tree is made and entered in a map
 * from source to copy, then the components are filled with values. Filling runs a method compiled
 * once for each type, which assigns simple members directly and calls back into CopyValue or
 * CopySignal for the others. Those look references up in the map and copy lists and records in
 * depth, coming back to Fill for each record. Copy reuses emptied copiers, while CopyValues makes
 * one with a single pair in its map.
 */
using System.Collections;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine.Scene;

/// <summary>Copies the authored members of one object to another of the same class.</summary>
internal delegate void MemberCopier(TreeCopier copier, object from, object to);

/// <summary>Copies a tree of objects with its authored values; references into the tree come to point into the copy.</summary>
internal sealed class TreeCopier
{
    public const string NameSuffix = "(Clone)";

    /// <summary>
    /// A copier in use is off this stack, so a copy begun from within another, as by a setter or
    /// AfterLoad, gets one of its own.
    /// </summary>
    private static readonly Stack<TreeCopier> Spare = new();

    private readonly Dictionary<EngineObject, EngineObject> _copies = [];
    /// <summary>
    /// Root first, and each parent before its children.
    /// </summary>
    private readonly List<SceneObject> _objects = [];
    private readonly List<(Component From, Component To)> _components = [];
    /// <summary>
    /// The records being copied at this moment, outermost to innermost. Compared by reference, so
    /// that two equal records are not taken for one.
    /// </summary>
    private readonly HashSet<object> _openRecords = new(ReferenceEqualityComparer.Instance);

    /// <summary>Copies the whole object that <paramref name="wanted"/> is or lies on, and answers its counterpart.</summary>
    public static EngineObject Copy(SceneObject root, EngineObject wanted, Transform? parent)
    {
        TreeCopier copier = Spare.TryPop(out TreeCopier? spare) ? spare : new();
        SceneObject copy = copier.CopyTree(root, Transform.Living(parent));
        // Asked before the map is cleared; with an empty map the answer would be the source
        // itself.
        EngineObject counterpart = copier.Counterpart(wanted)!;
        copier._copies.Clear();
        copier._objects.Clear();
        copier._components.Clear();
        Spare.Push(copier);
        copy.RefreshState();
        return counterpart;
    }

    /// <summary>Gives an asset the authored values of another.</summary>
    public static void CopyValues(EngineObject from, EngineObject to) => new TreeCopier { _copies = { [from] = to } }.Fill(from, to);

    public static MemberCopier Compile(AuthoredType type)
    {
        // The last argument skips visibility checks, so the method may touch private fields and
        // setters of any module.
        var method = new DynamicMethod(
            $"Copy{type.Type.Name}", null, [typeof(TreeCopier), typeof(object), typeof(object)], typeof(TreeCopier).Module, true);
        ILGenerator code = method.GetILGenerator();
        foreach (AuthoredMember member in type.Members)
            EmitCopy(code, type.Type, member);

        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<MemberCopier>();
    }

    /// <summary>Emits <c>to.Member = from.Member</c>, through <see cref="CopyValue"/> or <see cref="CopySignal"/> where needed.</summary>
    private static void EmitCopy(ILGenerator code, Type owner, AuthoredMember member)
    {
        // The target goes on the stack first, because a store expects the owner below the value.
        LoadOwner(OpCodes.Ldarg_2);
        if (member.Type.Kind == ValueKind.Simple)
        {
            LoadMember(OpCodes.Ldarg_1);
        }
        else
        {
            bool isSignal = member.Type.Kind == ValueKind.Signal;
            code.Emit(OpCodes.Ldarg_0);
            LoadMember(OpCodes.Ldarg_1);
            if (isSignal)
            {
                LoadMember(OpCodes.Ldarg_2);
            }
            else if (member.Type.Type.IsValueType)
            {
                // CopyValue takes an object, so a struct must be boxed; the unboxing below undoes
                // it.
                code.Emit(OpCodes.Box, member.Type.Type);
            }

            string helper = isSignal ? nameof(CopySignal) : nameof(CopyValue);
            code.Emit(OpCodes.Call, typeof(TreeCopier).GetMethod(helper, BindingFlags.Instance | BindingFlags.NonPublic)!);
            // For a class this acts as a cast and lets null through.
            code.Emit(OpCodes.Unbox_Any, member.Type.Type);
        }

        if (member.CanSet)
        {
            member.EmitSet(code);
        }
        else
        {
            // CopySignal has already changed the target's signal in place. Its result and the
            // target are still on the stack, which must be empty at the return.
            code.Emit(OpCodes.Pop);
            code.Emit(OpCodes.Pop);
        }

        void LoadOwner(OpCode argument)
        {
            code.Emit(argument);
            // Unbox gives an address inside the box, so that writes reach the very struct the
            // caller holds and not a copy of it.
            code.Emit(owner.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, owner);
        }

        void LoadMember(OpCode argument)
        {
            LoadOwner(argument);
            member.EmitGet(code);
        }
    }

    private SceneObject CopyTree(SceneObject root, Transform? parent)
    {
        // Listed before anything is made, because the parent may lie inside the tree.
        List(root);
        // A copy follows its parent; without one, the current authoring state decides.
        bool isTemplate = parent?.Owner.IsTemplate ?? SceneObject.IsAuthoring;
        // Only the root's name gets the suffix: "Crate" becomes "Crate(Clone)", while its children
        // keep theirs.
        SceneObject copy = CopyObject(root, root.Name + NameSuffix, parent, isTemplate);
        // Starts after the root. The parent's copy is found because parents are listed earlier.
        for (int i = 1; i < _objects.Count; i++)
            CopyObject(_objects[i], _objects[i].Name, (Transform)_copies[_objects[i].Transform.Parent!], isTemplate);

        // Waits until all counterparts exist. A reference to a component not yet made would find
        // no entry and stay on the source.
        foreach ((Component from, Component to) in _components)
            Fill(from, to);

        return copy;
    }

    /// <summary>
    /// Depth first: a root A with children B and D, where B holds C, gives A, B, C, D.
    /// </summary>
    private void List(SceneObject source)
    {
        _objects.Add(source);
        foreach (Transform child in source.Transform.Children)
            List(child.Owner);
    }

    private SceneObject CopyObject(SceneObject source, string name, Transform? parent, bool isTemplate)
    {
        var copy = new SceneObject(name, isTemplate, source.Transform is RectTransform, parent) { Layer = source.Layer, Tag = source.Tag };
        copy.SetActiveSilently(source.Active);
        copy.Transform.CopyPlacement(source.Transform);
        _copies[source] = copy;
        _copies[source.Transform] = copy.Transform;
        // Skips the first component: the new object already has its transform, placed and entered
        // above.
        foreach (Component component in source.Components[1..])
        {
            Component counterpart = copy.AddSilently(component.GetType());
            counterpart.IsEnabled = component.IsEnabled;
            _copies[component] = counterpart;
            _components.Add((component, counterpart));
        }

        return copy;
    }

    /// <summary>
    /// Both must be of the same class, as the compiled method casts them to it. After a failure the
    /// members already copied stay, AfterLoad is left out, and the caller goes on with the next
    /// object.
    /// </summary>
    private void Fill(object from, object to)
    {
        try
        {
            (from as ISavedObject)?.BeforeSave();
            AuthoredType.Of(from.GetType()).CopyMembers(this, from, to);
            (to as ISavedObject)?.AfterLoad();
        }
        catch (Exception exception)
        {
            GameConsole.Exception(exception, from);
        }
    }

    /// <summary>
    /// Whatever lies outside the tree is answered unchanged, so copies share assets and outer
    /// objects with their source. A transform is looked up by the one its owner has now, for only
    /// that one is entered.
    /// </summary>
    private EngineObject? Counterpart(EngineObject? source) =>
        source is null ? null : _copies.GetValueOrDefault(source is Transform transform ? transform.Owner.Transform : source, source);

    private object? CopyValue(object? value)
    {
        if (value is null or EngineObject)
            return Counterpart((EngineObject?)value);

        // Goes by the value's own class, not the declared one, so a derived record keeps its
        // derived members.
        var type = AuthoredType.Of(value.GetType());
        return type.Kind switch
        {
            ValueKind.Simple => value,
            ValueKind.Signal => CopySignal((SignalBase)value, null),
            ValueKind.List => CopyList((IList)value, type),
            ValueKind.Record => CopyRecord(value, type),
            _ => null,
        };
    }

    private SignalBase? CopySignal(SignalBase? from, SignalBase? to)
    {
        if (from is not null)
        {
            // Without a target, as for a signal in a list, a new one of the source's class is
            // made. A null source leaves the target as it was.
            to ??= (SignalBase)AuthoredType.Of(from.GetType()).Construct();
            to.SetAuthored(from.AuthoredCount == 0 ? [] : Redirect(from.AuthoredListeners));
        }

        return to;
    }

    /// <summary>
    /// Listeners aimed into the tree come to aim at the copy; others keep their target.
    /// </summary>
    private AuthoredListener[] Redirect(IEnumerable<AuthoredListener> listeners) =>
        [.. listeners.Select(listener => listener.Target is EngineObject target ? listener.On(Counterpart(target)) : listener)];

    private IList CopyList(IList from, AuthoredType type)
    {
        // Made at full length, so that places can be set by index; even an empty list gets a new
        // one.
        IList to = type.ConstructList(from.Count);
        for (int i = 0; i < from.Count; i++)
            to[i] = CopyValue(from[i]);

        return to;
    }

    private object? CopyRecord(object from, AuthoredType type)
    {
        // If A holds B and B holds A, copying A opens both, meets A again, and the copy of B gets
        // null there.
        if (!_openRecords.Add(from))
        {
            GameConsole.Error($"A {type.Type.Name} holds itself; its copy holds none there.");
            return null;
        }

        object to = type.Construct();
        Fill(from, to);
        // Closed again, so a record held in two places without a circle is copied twice. Fill logs
        // exceptions instead of throwing them, so they do not keep this from running.
        _openRecords.Remove(from);
        return to;
    }
}
