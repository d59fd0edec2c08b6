/// <summary>The windows below the battle. They stay open and keep listening, but are not drawn, and the lobby's fight rests.</summary>
internal sealed class CoveredWindows
{
    private readonly Dictionary<Transform, Vector3> _scales = [];

    public void Hide()
    {
        BattleDataSystemUtils.SetMainLobbyDataSystem(Battles.WindowId, isFreeze: true);
        foreach (UIWin window in SceneObject.FindAll<UIWin>().Where(IsBelow))
        {
            if (_scales.TryAdd(window.Transform, window.Transform.LocalScale))
                window.Transform.LocalScale = Vector3.Zero;
        }
    }

    public void Reveal()
    {
        foreach (var (window, scale) in _scales.Where(covered => covered.Key != null))
            window.LocalScale = scale;
        _scales.Clear();
        BattleDataSystemUtils.SetMainLobbyDataSystem(Battles.WindowId, isFreeze: false);
    }

    private static bool IsBelow(UIWin window) => window.IsOpened && window.Get<CanvasLayout>()?.layer < BaseLayout.Layer.Popup;
}
