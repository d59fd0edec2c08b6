using Engine.Scene;

namespace Engine.UI;

/// <summary>Keeps at most one of the toggles that name it on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether a click can turn off the toggle that is on. Code always can.</summary>
    [Authored]
    public bool AllowsNone { get; set; }

    /// <summary>The toggle that is on.</summary>
    public Toggle? Chosen { get; private set; }

    /// <summary>Takes note of a member's state.</summary>
    internal void Note(Toggle toggle)
    {
        if (!toggle.IsOn)
        {
            Forget(toggle);
        }
        else if (!ReferenceEquals(toggle, Chosen))
        {
            Toggle? before = Chosen ?? AsleepAndOn(besides: toggle);
            Chosen = toggle;
            before?.IsOn = false;
        }
    }

    internal void Forget(Toggle toggle) => Chosen = ReferenceEquals(toggle, Chosen) ? null : Chosen;

    // A script of a parent may choose before the members have woken and said which of them was saved as on.
    private Toggle? AsleepAndOn(Toggle besides) => Array.Find(
        this.GetAllBelow<Toggle>(inactive: true), other => other.IsOn && other != besides && other.Group == this);
}
