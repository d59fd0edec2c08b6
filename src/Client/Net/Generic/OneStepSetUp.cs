using System.Collections;

namespace glib;

/// <summary>The set-up routine of a piece that has nothing to wait for.</summary>
internal static class OneStepSetUp
{
    /// <summary>Initializes the piece at the first advance, and ends with it.</summary>
    public static IEnumerator InitializeInOneStep(this IInitializable piece, object? context)
    {
        piece.Initialize(context);
        yield break;
    }
}
