/*
 * Connects a script object's fields with its template by name, through reflection. Fill runs at
 * the end of IlBehaviourAdapter.Init, after the adapters in the reference table have been
 * initialised, so that Assign can hand over their script objects. Empty runs at teardown, while
 * the domain is still at hand.
 */
using System.Collections;
using System.Reflection;
using Engine;
using Engine.Scene;
using Engine.UI;
using glib;

/// <summary>Fills the fields of a hosted script object from its template, and empties them at its end.</summary>
[EditorOnlyClass]
internal static class ScriptFields
{
    private const string OwnerField = "sceneObject";

    /// <summary>Only the field for the owner may be an inherited one.</summary>
    public static void Fill(ScriptDomain domain, object script, SceneObject owner, SerializableDictionary? references)
    {
        Type type = script.GetType();
        foreach (FieldInfo field in domain.Fields(type, inherited: true))
        {
            // The owner goes in first, so a table entry named sceneObject replaces it if the
            // script's own class declares that field.
            if (field.Name == OwnerField)
                Assign(script, field, owner, owner);
            if (field.DeclaringType == type && references?[field.Name] is { } value && !EngineObject.Missing(value))
                Assign(script, field, value, owner);
        }
    }

    public static void Empty(ScriptDomain domain, object script, bool clearButtons, bool clearCollections)
    {
        // Inherited fields are included, so values the script stored in them itself are dropped
        // too.
        IReadOnlyList<FieldInfo> fields = domain.Fields(script.GetType(), inherited: true);
        foreach (FieldInfo field in fields)
        {
            object? value = field.GetValue(script);
            if (clearButtons)
                (value as Button)?.Clicked.RemoveAll();
            if (clearCollections)
            {
                ClearCollection(value);
                (value as IAutoDisposable)?.AutoDispose();
            }
        }

        // Only now: what is disposed above may still call back into the script.
        foreach (FieldInfo field in fields)
            field.SetValue(script, null);
    }

    /// <summary>Arrays are left alone: clearing one would overwrite its elements for all who share it.</summary>
    public static void ClearCollection(object? collection)
    {
        // Arrays report IsFixedSize as true and so fail this test.
        if (collection is IList { IsFixedSize: false, IsReadOnly: false } list)
            list.Clear();
        else if (collection is IDictionary { IsReadOnly: false } dictionary)
            dictionary.Clear();
    }

    private static void Assign(object script, FieldInfo field, EngineObject value, SceneObject owner)
    {
        // An adapter without a script object has nothing to give, so the field keeps its value and
        // no error is logged.
        if (value is IlBehaviourAdapter { ILInstance: null })
            return;

        if (Fit(value, field.FieldType) is { } fitting)
        {
            field.SetValue(script, fitting);
            return;
        }

        string given = ((value as IlBehaviourAdapter)?.ILInstance ?? value).GetType().Name;
        GameConsole.Error($"{script.GetType()}.{field.Name} is a {field.FieldType.Name}, but {owner.Name} gives it a {given}.", owner);
    }

    private static object? Fit(EngineObject value, Type wanted)
    {
        // The hosted script object comes before the adapter, so a field of type object receives
        // the script.
        if (value is IlBehaviourAdapter adapter && wanted.IsInstanceOfType(adapter.ILInstance))
            return adapter.ILInstance;
        if (wanted.IsInstanceOfType(value))
            return value;

        // For a Button field whose entry holds a Transform, place is the Transform's owner, and
        // the button is looked up there.
        SceneObject? place = value as SceneObject ?? (value as Component)?.Owner;
        if (wanted == typeof(SceneObject))
            return place;
        return wanted.IsAssignableTo(typeof(Component)) ? place?.Get(wanted) : null;
    }
}
