namespace glib;

/// <summary>A piece of work that is done inside one call.</summary>
public interface IExecutable
{
    void Execute(object? context);
}
