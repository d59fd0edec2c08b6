/// <summary>The windows in the layers below a full screen. They stay open and listen, but are not drawn; the lobby's fight rests.</summary>
public sealed class CoveredWindows(string coverId, BaseLayout.Layer coverLayer)
{
    private readonly Dictionary<Transform, Vector3> _scales = [];

    public void Hide()
    {
        BattleDataSystemUtils.SetMainLobbyDataSystem(coverId, isFreeze: true);
        foreach (UIWin window in SceneObject.FindAll<UIWin>().Where(IsBelow))
        {
            if (_scales.TryAdd(window.Transform, window.Transform.LocalScale))
                Scale(window.Transform, Vector3.Zero);
        }
    }

    public void Reveal()
    {
        foreach (var (window, scale) in _scales.Where(covered => covered.Key != null))
            Scale(window, scale);
        _scales.Clear();
        BattleDataSystemUtils.SetMainLobbyDataSystem(coverId, isFreeze: false);
    }

    // What another screen has hidden is for that one to reveal.
    private bool IsBelow(UIWin window) => window.IsOpened && window.ID != coverId && window.Transform.LocalScale != Vector3.Zero
        && window.Get<CanvasLayout>()?.layer < coverLayer;

    /// <summary>What has no size would still be laid out and asked for hits, unless its canvas is off.</summary>
    private static void Scale(Transform window, Vector3 scale)
    {
        window.LocalScale = scale;
        window.Get<Canvas>()?.IsEnabled = scale != Vector3.Zero;
    }
}
