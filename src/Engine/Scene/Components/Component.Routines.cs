using System.Collections;
using System.Reflection;
using Engine.Routines;

namespace Engine.Scene;

public abstract partial class Component
{
    private List<RoutineHandle>? _routines;

    /// <summary>
    /// Runs the routine up to its first wait. It ends when the object is deactivated or destroyed, not when the component is disabled.
    /// Answers null, with a log line, when it cannot start.
    /// </summary>
    public RoutineHandle? RunRoutine(IEnumerator? routine) => StartRoutine(routine, null);

    /// <summary>Runs the routine that the component's method of that name, public or not, returns.</summary>
    public RoutineHandle? RunRoutine(string name, object? argument = null)
    {
        MethodInfo? method = argument is null ? MethodByName(name, 0) ?? MethodByName(name, 1) : MethodByName(name, 1);
        if (method is null || !typeof(IEnumerator).IsAssignableFrom(method.ReturnType))
        {
            GameConsole.Error($"{GetType().Name} has no routine named \"{name}\".", this);
            return null;
        }

        object?[] arguments = method.GetParameters().Length == 0 ? [] : [argument];
        return StartRoutine((IEnumerator?)method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, arguments, null), name);
    }

    /// <summary>Ends the routine, whichever component runs it.</summary>
    public void EndRoutine(RoutineHandle? routine) => routine?.Stop();

    /// <summary>Ends every routine of this component that was started by that name.</summary>
    public void EndRoutine(string name) => _routines?.FindAll(routine => routine.MethodName == name).ForEach(EndRoutine);

    /// <summary>Ends every routine of this component, the calling one too.</summary>
    public void EndRoutines()
    {
        if (_routines is not { Count: > 0 } running)
            return;

        _routines = null;
        foreach (RoutineHandle routine in running)
            routine.Stop();
    }

    /// <summary>Calls the method after that much scaled time, even if the object is inactive by then.</summary>
    public void CallLater(Action method, float seconds, float repeatEvery = 0) => DelayedCalls.Add(this, method, seconds, repeatEvery);

    /// <summary>The same for the component's method of that name, public or not.</summary>
    public void CallLater(string name, float seconds, float repeatEvery = 0)
    {
        if (MethodByName(name, 0) is { } method && method.ReturnType == typeof(void))
        {
            CallLater(method.CreateDelegate<Action>(this), seconds, repeatEvery);
        }
        else
        {
            GameConsole.Error($"{GetType().Name} has no method named \"{name}\" to call later.", this);
        }
    }

    public void CancelCalls(Action method) => DelayedCalls.Cancel(this, pending => pending == method);

    public void CancelCalls(string name) => DelayedCalls.Cancel(this, pending => pending.Method.Name == name);

    public void CancelCalls() => DelayedCalls.Cancel(this, static _ => true);

    internal void RememberRoutine(RoutineHandle routine) => (_routines ??= []).Add(routine);

    internal void ForgetRoutine(RoutineHandle routine) => _routines?.Remove(routine);

    /// <summary>The nearest instance method of that name and number of parameters, private ones of base classes included.</summary>
    /// <remarks>With a <paramref name="mark"/>, methods that do not carry that attribute are passed over.</remarks>
    internal MethodInfo? MethodByName(string name, int parameterCount, Type? mark = null)
    {
        const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? type = GetType(); type is not null; type = type.BaseType)
        {
            foreach (MethodInfo method in type.GetMethods(Declared))
            {
                if (method.Name == name && !method.IsGenericMethod && method.GetParameters().Length == parameterCount
                    && (mark is null || method.IsDefined(mark)))
                {
                    return method;
                }
            }
        }

        return null;
    }

    private RoutineHandle? StartRoutine(IEnumerator? routine, string? name)
    {
        if (routine is null || !IsOnActiveObject)
        {
            string reason = routine is null ? "none was given" : "its object is inactive or destroyed";
            GameConsole.Warning($"{this} cannot start a routine: {reason}.", this);
            return null;
        }

        return RoutineHandle.Start(this, routine, name);
    }
}
