using System.Globalization;
using Engine.Animation;
using Engine.Scene;

/// <summary>
/// Sets animator parameters from authored text: commands "target/Animator/child/kind/name/value", joined by "||".
/// The child "[Default]" is the target itself. What cannot be understood or found is passed over.
/// </summary>
internal static class AnimatorScript
{
    /// <param name="targetOf">What the first word of a command stands for.</param>
    public static void Run(string? script, Func<string, Component?> targetOf)
    {
        foreach (string command in script?.Split("||") ?? [])
        {
            if (command.Split('/') is [var target, "Animator", var child, var kind, var name, var value, ..]
                && Find(targetOf(target), child) is { } animator)
            {
                Set(animator, kind, name, value);
            }
        }
    }

    private static Animator? Find(Component? target, string child)
    {
        if (target == null)
            return null;
        Transform? root = child == "[Default]" ? target.Transform : target.Transform.FindChild(child);
        return root?.GetBelow<Animator>(inactive: true);
    }

    private static void Set(Animator animator, string kind, string name, string value)
    {
        switch (kind)
        {
            case "Trigger":
                animator.SetTrigger(name);
                break;
            case "Bool":
                animator.SetBool(name, value == "true");
                break;
            case "Float" when float.TryParse(value, CultureInfo.InvariantCulture, out float real):
                animator.SetFloat(name, real);
                break;
            case "Integer" when int.TryParse(value, CultureInfo.InvariantCulture, out int whole):
                animator.SetInt(name, whole);
                break;
        }
    }
}
