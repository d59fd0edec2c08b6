using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;

/// <summary>Once armed, a sudden rise of the device's acceleration disarms it. A desktop is shaken with <see cref="ShakeKey"/>.</summary>
public sealed class Mobilephoneshake : Component
{
    public const Key ShakeKey = Key.Space;

    /// <summary>The rise that counts, in units of gravity.</summary>
    public float m_checkValue = 0.8f;

    /// <summary>Whether it is armed.</summary>
    public bool isok;

    private Vector3? m_oldAcceleration;

    public override void EachFrame()
    {
        if (!isok)
        {
            m_oldAcceleration = null;
            return;
        }

        Vector3 reading = Device.Acceleration;
        Vector3 rise = reading - (m_oldAcceleration ?? reading);
        m_oldAcceleration = reading;
        if (rise.X > m_checkValue || rise.Y > m_checkValue || rise.Z > m_checkValue || Keys.WentDown(ShakeKey))
            Maynotstart();
    }

    public void Canstart()
    {
        Debug.Log("------------------可以开始摇手机------------------");
        isok = true;
    }

    public void Maynotstart()
    {
        Debug.Log("------------------不可以摇手机------------------");
        isok = false;
        m_oldAcceleration = null;
    }
}
