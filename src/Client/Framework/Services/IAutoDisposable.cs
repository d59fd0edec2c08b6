namespace glib;

/// <summary>A record that can be reset for reuse.</summary>
public interface IAutoDisposable
{
    void AutoDispose();
}
