using System.Numerics;

namespace Engine.Scene;

/// <summary>Is told when the world matrix of a transform goes out of date; the slot is its own number for the transform.</summary>
internal interface IMoveWatcher
{
    /// <summary>Comes once, and not again until that matrix has been read.</summary>
    void Moved(int slot);

    /// <summary>
    /// Comes instead for the commonest move, in which nothing changes but the shift of <see cref="Transform.Basis"/>.
    /// It brings the new value along, since fetching it later from thousands of scattered objects costs more than drawing them.
    /// </summary>
    void Shifted(int slot, Vector3 shift) => Moved(slot);
}
