/*
 * Turns a clip's track into an action that takes a time in seconds and writes the track's value
 * for it. ClipRun asks FindTarget first and hands the result to Bind only when it differs from the
 * target it already holds, so an action lives on while the same object answers. Reflection is
 * spent in binding; after that, playing runs typed delegates, made directly for properties and
 * through shared compiled accessors for fields. Both steps give null when the track's names lead
 * nowhere, and ClipRun then skips the track.
 */
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.Animation;

/// <summary>Finds the value that a clip's track names and makes the action that sets it for a time, without boxing.</summary>
internal static class TrackBinder
{
    /// <summary>The object or component that the track names.</summary>
    public static object? FindTarget(Clip.Track track, SceneObject root)
    {
        SceneObject? owner = track.Path.Length == 0 ? root : root.Transform.FindChild(track.Path)?.Owner;
        if (owner == null || track.Type == typeof(SceneObject).FullName)
            return owner;

        // A loop, because clips start in the middle of a battle, where nothing should allocate.
        foreach (Component component in owner.Components)
        {
            // The first match in component order wins, and a derived class answers to the name of
            // its base.
            if (IsA(component.GetType(), track.Type))
                return component;
        }

        return null;
    }

    /// <summary>
    /// Null when the member is missing, cannot be set, or has a kind that does not fit the part,
    /// such as Z of a Vector2.
    /// </summary>
    public static Action<float>? Bind(Clip.Track track, object target)
    {
        string[] names = track.Member.Split('.', 2);
        // "LocalScale.X" gives 0 and "Color.A" gives max(-1, 3) = 3; -1 stands for the whole
        // value.
        int part = names.Length == 1 ? -1 : Math.Max("XYZW".IndexOf(names[1]), "RGBA".IndexOf(names[1]));
        // Captured once: another Curve put into the track later does not reach an action already
        // bound, whereas Sprites is read from the track at each call.
        Curve keys = track.Keys;
        return (FindMember(target.GetType(), names[0], out Type? kind), part) switch
        {
            ({ } member, < 0) when kind == typeof(float) => Whole(member, keys.Evaluate),
            ({ } member, < 0) when kind == typeof(bool) => Whole(member, time => StepAt(keys, time) > 0.5f),
            ({ } member, < 0) when kind == typeof(Sprite) =>
                Whole(member, time => track.Sprites.ElementAtOrDefault((int)StepAt(keys, time))),
            ({ } member, 0 or 1) when kind == typeof(Vector2) => Part<Vector2>(member, (v, x) => v.WithElement(part, x)),
            ({ } member, >= 0 and < 3) when kind == typeof(Vector3) => Part<Vector3>(member, (v, x) => v.WithElement(part, x)),
            ({ } member, >= 0) when kind == typeof(Vector4) => Part<Vector4>(member, (v, x) => v.WithElement(part, x)),
            ({ } member, >= 0) when kind == typeof(Color) => Part<Color>(member, (c, x) => ((Vector4)c).WithElement(part, x)),
            _ => null,
        };

        Action<float> Whole<T>(MemberInfo member, Func<float, T> valueAt)
        {
            Action<T> set = Setter<T>(target, member);
            return time => set(valueAt(time));
        }

        Action<float> Part<T>(MemberInfo member, Func<T, float, T> change)
        {
            Func<T> get = Getter<T>(target, member);
            // Reads the present value each time, so that tracks for X and Y of one vector keep
            // each other's part.
            return Whole(member, time => change(get(), keys.Evaluate(time)));
        }
    }

    private static bool IsA(Type? type, string fullName) => type != null && (type.FullName == fullName || IsA(type.BaseType, fullName));

    /// <summary>
    /// A member that may not be animated is still returned, but with a null kind, which no case in
    /// Bind accepts.
    /// </summary>
    private static MemberInfo? FindMember(Type type, string name, out Type? kind)
    {
        const BindingFlags Any = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;
        MemberInfo? member = type.GetMember(name, Any).FirstOrDefault();
        kind = member switch
        {
            PropertyInfo { GetMethod.IsPublic: true, SetMethod.IsPublic: true } property => property.PropertyType,
            FieldInfo { IsInitOnly: false } field when field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)) => field.FieldType,
            _ => null,
        };
        return member;
    }

    private static Func<T> Getter<T>(object target, MemberInfo member) => member is PropertyInfo property
        ? property.GetMethod!.CreateDelegate<Func<T>>(target)
        : FieldAccess<T>.Of((FieldInfo)member).GetterOn(target);

    private static Action<T> Setter<T>(object target, MemberInfo member) => member is PropertyInfo property
        ? property.SetMethod!.CreateDelegate<Action<T>>(target)
        : FieldAccess<T>.Of((FieldInfo)member).SetterOn(target);

    /// <summary>
    /// Holds a key's value until the next key, without blending. With keys 0, 1, 0 at 0 s, 0.5 s
    /// and 1 s, time 0.7 gives 1. Keys must be in order of time; before the first key its value
    /// already counts, and no keys give 0.
    /// </summary>
    private static float StepAt(Curve curve, float time)
    {
        int key = 0;
        while (key + 1 < curve.Keys.Count && curve.Keys[key + 1].Time <= time + ClipRun.Tolerance)
            key++;
        return curve.Keys.Count == 0 ? 0 : curve.Keys[key].Value;
    }

    /// <summary>Compiled once for a field, not for each object that has it.</summary>
    private sealed class FieldAccess<T>
    {
        // Weak, so that the class of a script module can go with its module.
        private static readonly ConditionalWeakTable<FieldInfo, FieldAccess<T>> Known = [];

        private readonly Func<object, T> _get;
        private readonly Action<object, T> _set;

        private FieldAccess(FieldInfo field)
        {
            ParameterExpression owner = Expression.Parameter(typeof(object));
            ParameterExpression value = Expression.Parameter(typeof(T));
            // The delegates take any object, so the cast to the declaring class is compiled in;
            // the value itself stays a T.
            MemberExpression stored = Expression.Field(Expression.Convert(owner, field.DeclaringType!), field);
            _get = Expression.Lambda<Func<object, T>>(stored, owner).Compile();
            _set = Expression.Lambda<Action<object, T>>(Expression.Assign(stored, value), owner, value).Compile();
        }

        public static FieldAccess<T> Of(FieldInfo field) => Known.GetValue(field, static field => new FieldAccess<T>(field));

        public Func<T> GetterOn(object target) => () => _get(target);

        public Action<T> SetterOn(object target) => value => _set(target, value);
    }
}
