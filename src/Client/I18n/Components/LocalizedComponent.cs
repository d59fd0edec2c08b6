using Engine.Scene;

/// <summary>
/// A component that sets something by the language: before its first frame, and again whenever the language changes. What the language
/// lacked is set when it comes; all else stays as scripts may have changed it.
/// </summary>
public abstract class LocalizedComponent : Component
{
    // The edition of the language that it shows; null while a bundle that joins may bring something better.
    private int? _shownEdition;

    public override void FirstFrame()
    {
        Language.ResourcesChanged += Follow;
        Follow();
    }

    public override void Destroying() => Language.ResourcesChanged -= Follow;

    public override void Discarded() => Destroying();

    protected abstract void Localize();

    /// <summary>Notes whether what was set lasts until the language changes.</summary>
    protected void Settle(bool isFinal) => _shownEdition = isFinal ? Language.Edition : null;

    /// <summary>Notes what the localisation manager has answered.</summary>
    protected void Settle(object? answer, string type, string category)
    {
        // Until a language has loaded its pictures, say, those of the default language serve.
        Settle(answer != null && !I18NManager.Instance.Awaits(type, category));
    }

    private void Follow()
    {
        if (_shownEdition != Language.Edition)
            Localize();
    }
}
