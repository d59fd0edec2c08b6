/*
 * Holds one sample for each kind of call whose cost is compared. SlotsSubject finds the samples by
 * reflection and binds each to a delegate, so a public method added here becomes a sample and must
 * take nothing and return an int.
 */
using System.Runtime.CompilerServices;

namespace Velquin.Benchmarks;

/// <summary>Small operations, each called <see cref="Calls"/> times. <see cref="SlotsSubject"/> runs them as they are and woven.</summary>
internal sealed class SlotSamples
{
    public const int Calls = 10_000;

    private readonly Unit[] _units = [.. Enumerable.Range(0, Calls).Select(level => new Unit { Level = level })];
    private readonly Box<string> _box = new("text");
    private Unit? _newest;

    public int Getter()
    {
        int sum = 0;
        foreach (Unit unit in _units)
            sum += unit.Level;
        return sum;
    }

    public int Arithmetic()
    {
        int sum = 0;
        // Each result goes into the next call, so none can be skipped or reordered: level 4 makes
        // 0 into 1, and level 5 makes that (3 + 5) >> 2 = 2.
        foreach (Unit unit in _units)
            sum = unit.Damage(sum);
        return sum;
    }

    public int VirtualCall()
    {
        int sum = 0;
        foreach (Unit unit in _units)
            sum += unit.Weight();
        return sum;
    }

    public int NewObject()
    {
        // Keeping the object in a field makes it outlive the loop's turn, so it has to be
        // allocated.
        for (int call = 0; call < Calls; call++)
            _newest = new Unit();
        return _newest!.Level;
    }

    public int GenericClass()
    {
        int sum = 0;
        for (int call = 0; call < Calls; call++)
            sum += _box.Open().Length;
        return sum;
    }

    internal class Unit
    {
        private int _level;

        public int Level
        {
            get => _level;
            init => _level = value;
        }

        public int Damage(int attack) => (attack * 3 + _level) >> 2;

        public virtual int Weight() => _level;
    }

    internal sealed class Box<T>(T content)
    {
        /// <summary>
        /// Inlined, the call that is to be measured would vanish.
        /// </summary>
        [MethodImpl(MethodImplOptions.NoInlining)]
        public T Open() => content;
    }
}
