using Engine.Graphics;

/// <summary>Takes a world out of the canvas that it was authored in, shows it and its depth, and sets its effects going.</summary>
public sealed class SceneEffectsDemo : ScriptComponent
{
    public Transform World = null!;
    public Camera[] Cameras = [];
    public DepthCameraSettings Depth = null!;
    public Highlighting3D Highlight = null!;
    public AttachSpriteToSpine Hero = null!;
    public SetTime Hours = null!;
    public LineMask Line = null!;
    public FillCenter Panel = null!;
    public RawImage View = null!, DepthView = null!;

    private SceneObject? _centers;

    public override void OnStart()
    {
        World.SetParent(null, false);
        World.LocalPosition = Vector3.Zero;
        Cameras[1].Target = Cameras[0].Target;
        View.Texture = Cameras[0].Target;
        Depth.OnCameraStart(null);
        DepthView.Texture = Shader.GetGlobalTexture("_CustomDepthTexture");
        Hero.PlayAnimation("idle", loop: true);
        ShowCenter();
    }

    public override void OnDestroyed()
    {
        FillCenter.fillCenterEnable = false;
        Destroy(World.Owner);
        Destroy(_centers);
    }

    public void HighlightHero()
    {
        Highlight.ResetObjectLayerToHighlighting3D([Hero.Owner]);
        Highlight.StartHighlight(timeoutTime: 2, Highlighting3D.FadeInTime, Highlighting3D.FadeOutTime);
    }

    public void Perform() => Hero.PlayAnimationList(["attack", "skill_2", "idle"], loopAtEnd: true);

    public void PassHours()
    {
        Hours.EndRoutines();
        Hours.RunRoutine(Hours.Start_Debug());
    }

    // The release of this very click would disarm it.
    public void ArmLine() => Tween.After(0.1f, () => Line.isok = true);

    /// <summary>The mesh is placed in the units of the game's canvas, so its container must lie like that.</summary>
    private void ShowCenter()
    {
        _centers = new SceneObject(nameof(FillCenter));
        _centers.Transform.SetParent(Global.canvas!.Scene!.Transform, keepWorld: false);
        var group = _centers.Add<SortingGroup>();
        group.SortingLayer = Global.canvas.Scene.SortingLayer;
        group.SortingOrder = Global.canvas.Scene.SortingOrder + 1;
        FillCenter.fillCenterEnable = true;
        Panel.Owner.Active = true;
    }
}
