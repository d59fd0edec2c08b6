using System.Numerics;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Shrinks an object a little while it is pressed.</summary>
public sealed class UIButtonScale : Component, IPointerDown, IPointerUp
{
    /// <summary>What is scaled; null means its own object.</summary>
    public SceneObject? m_tween;

    /// <summary>As factors of the scale at rest.</summary>
    public Vector3 m_pressedScale = new(0.98f);
    public float m_duration = 0.1f;

    private Vector3 m_cacheScale;
    private bool m_started;
    private Tween? _running;

    public override void FirstFrame() => Init();

    public override void Disabled()
    {
        _running?.Kill();
        if (m_started && m_tween != null)
            m_tween.Transform.LocalScale = m_cacheScale;
    }

    public override void Destroying() => m_tween = null;

    /// <summary>Takes the present scale as the one at rest, the first time only.</summary>
    public void Init()
    {
        if (m_started)
            return;
        m_started = true;
        m_tween = m_tween != null ? m_tween : Owner;
        m_cacheScale = m_tween.Transform.LocalScale;
    }

    public void OnPress(bool pressed)
    {
        Init();
        if (IsEnabled)
            ScaleTo(pressed ? m_pressedScale * m_cacheScale : m_cacheScale);
    }

    /// <summary>Plays one press and release.</summary>
    public void ShowPressEffect()
    {
        Init();
        ScaleTo(m_pressedScale * m_cacheScale)?.OnComplete(() => ScaleTo(m_cacheScale));
    }

    public void SetDefaultScale(Vector3 scale)
    {
        Init();
        m_cacheScale = scale;
    }

    public void OnPointerDown(PointerEvent? eventData) => OnPress(true);

    public void OnPointerUp(PointerEvent? eventData) => OnPress(false);

    [ForScripts]
    public void OnPointerEnter(PointerEvent? eventData)
    {
    }

    [ForScripts]
    public void OnPointerExit(PointerEvent? eventData)
    {
    }

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IPointerUp.PointerUp(PointerEvent pointer) => OnPointerUp(pointer);

    private Tween? ScaleTo(Vector3 scale)
    {
        _running?.Kill();
        _running = m_tween != null ? m_tween.Transform.TweenScale(scale, m_duration) : null;
        return _running;
    }
}
