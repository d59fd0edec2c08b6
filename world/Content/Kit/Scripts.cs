namespace Velquin.Content;

/// <summary>Joins templates to the classes of script modules.</summary>
public static class Scripts
{
    /// <summary>Has a script of that class drive the object. Its fields get the references that they have in the one given here.</summary>
    public static T DrivenBy<T>(this T item, object script) where T : Component
    {
        var host = item.Add<IlBehaviourAdapter>();
        host.BehaviourClass = script.GetType().FullName;
        foreach (var field in script.GetType().GetFields().Where(field => !field.IsStatic))
        {
            if (field.GetValue(script) is EngineObject reference)
                host.RefDic!.Add(field.Name, reference);
        }
        return item;
    }
}
