using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Flies an icon to a target, such as a reward to its counter, and then returns to its resting place.</summary>
public sealed class UIFlutterEffect : Component
{
    /// <summary>The ease of every move.</summary>
    public Curve? posCirve;

    /// <summary>The scale over the seconds of a bent flight.</summary>
    public Curve scaleCirve = Curve.Constant(1);

    /// <summary>A straight flight scales from its value at 0 to its value at 1.</summary>
    public Curve itemScalCurve = Curve.Constant(1);

    /// <summary>How far from the start the bend may lie, in x and in y.</summary>
    public int offSetParamMin = -10, offSetParamMax = 10;
    public float animaTimeMin = 1, animaTimeMax = 1.31f, animaTime = 1;

    /// <summary>End, start and last bend, in the parent's space.</summary>
    public Vector3 targetPos, currentPos, point1;
    public Image? commonIcon, commonDown, commonUp;

    private GraphicSetter? m_commonUpSetter, m_commonDownSetter;
    private Vector3 normalPos;
    private Action? endCallBack, triggerCallBack;
    private Tween? _bentFlight;

    /// <summary>From the anchors where there are any, so that it holds in a window of another shape.</summary>
    private Vector3 AnchoredPosition
    {
        get => Transform is RectTransform area ? area.AnchoredPosition3D : Transform.Position;
        set
        {
            if (Transform is RectTransform area)
                area.AnchoredPosition3D = value;
            else
                Transform.Position = value;
        }
    }

    public override void Created()
    {
        m_commonUpSetter = commonUp != null ? commonUp.Get<GraphicSetter>() : null;
        m_commonDownSetter = commonDown != null ? commonDown.Get<GraphicSetter>() : null;
        normalPos = AnchoredPosition;
    }

    public override void Destroying()
    {
        m_commonUpSetter = m_commonDownSetter = null;
        commonIcon = commonDown = commonUp = null;
    }

    public void SetStartPos(Transform startPos) => currentPos = startPos.LocalPosition;

    public void SetTargetPos(Transform? targetVec3) => targetPos = targetVec3 != null ? targetVec3.LocalPosition : targetPos;

    /// <summary>Sets the resting place, in the world, and goes there.</summary>
    public void SetNormalPos(Vector3 norPos)
    {
        Transform.Position = norPos;
        normalPos = AnchoredPosition;
    }

    public void SetEndEventCallBack(Action? endCallBack) => this.endCallBack = endCallBack ?? this.endCallBack;

    public void SetTriggerEventCallBack(Action? triggerCallBack) => this.triggerCallBack = triggerCallBack ?? this.triggerCallBack;

    /// <summary>Flies by way of a random bend, unless it is doing so already.</summary>
    public void PlayAnima()
    {
        if (GetPlayingState())
            return;

        float startScale = scaleCirve.Evaluate(0);
        TakeOff(startScale);
        point1 = new Vector3(currentPos.X + RandomOffset(), currentPos.Y + RandomOffset(), 0);
        Tween flight = Transform.TweenLocalPath([point1, targetPos], animaTime).Ease(posCirve).OnComplete(Arrive);
        _bentFlight = flight;
        flight.OnUpdate(() => Transform.LocalScale = new Vector3(startScale * scaleCirve.Evaluate(flight.Elapsed)));
    }

    /// <summary>Flies straight, and destroys the children that have flown along.</summary>
    public void PlayDirectAnima()
    {
        float startScale = itemScalCurve.Evaluate(0);
        TakeOff(startScale);
        Transform[] flown = [];
        Transform.TweenLocalPosition(targetPos, animaTime).Ease(posCirve).OnComplete(() =>
        {
            // The callbacks may put on what flies next.
            flown = [.. Enumerable.Range(0, Transform.ChildCount).Select(Transform.Child)];
            Arrive();
        });
        Transform.TweenScale(itemScalCurve.Evaluate(1), animaTime).Ease(posCirve).OnComplete(() =>
        {
            foreach (Transform child in flown.Where(child => child != null && child.Parent == Transform))
                Destroy(child.Owner);
            Transform.LocalScale = new Vector3(startScale);
        });
    }

    public void HideImage()
    {
        foreach (Image? layer in (Image?[])[commonIcon, commonDown, commonUp])
        {
            if (layer != null)
                layer.IsEnabled = false;
        }
    }

    /// <summary>A point at a random distance from the first point towards the second.</summary>
    public Vector3 GetPos(Vector3 post1, Vector3 post2, float min, float max) =>
        post1 + (post2 - post1).Unit() * RandomSource.Shared.Range(min, max);

    /// <summary>Whether a bent flight runs.</summary>
    public bool GetPlayingState() => _bentFlight is { IsDone: false };

    public GraphicSetter? GetCommonUpSetter() => m_commonUpSetter;

    public GraphicSetter? GetCommonDownSetter() => m_commonDownSetter;

    public Image? GetCommonUpImg() => commonUp;

    public Image? GetCommonDownImg() => commonDown;

    public Image? GetCommonIconImg() => commonIcon;

    private float RandomOffset() => RandomSource.Shared.Range((float)offSetParamMin, offSetParamMax);

    private void TakeOff(float scale)
    {
        Transform.LocalPosition = currentPos;
        Transform.LocalScale = new Vector3(scale);
        animaTime = RandomSource.Shared.Range(animaTimeMin, animaTimeMax);
    }

    private void Arrive()
    {
        AnchoredPosition = normalPos;
        Guarded.Run(endCallBack, this);
        Guarded.Run(triggerCallBack, this);
    }
}
