using Engine.Scene;
using Engine.Skeletons;

/// <summary>One play of the skeleton on an object, begun by making this, that can be asked whether it has ended.</summary>
public sealed class SpineObjProperty
{
    public bool isCompleted;

    /// <param name="_aniName">Empty for the graphic's starting animation, whose end goes unnoticed.</param>
    public SpineObjProperty(SceneObject? _obj, bool _loop, string? _aniName, bool playCompleteAutoDisactive, Action? _completeAction)
    {
        if (_obj == null)
            return;
        _obj.Active = true;
        if (_obj.Get<SkeletonGraphic>() is not { } graphic)
            return;

        graphic.Initialize(overwrite: true);
        graphic.Player?.Set(0, string.IsNullOrEmpty(_aniName) ? graphic.StartAnimation ?? "" : _aniName, _loop);
        SkeletonPlayer? player = graphic.Player;
        player?.Completed += entry =>
        {
            if (_loop || entry.AnimationName != _aniName)
                return;
            _completeAction?.Invoke();
            isCompleted = true;

            // The action may have begun the next play.
            if (playCompleteAutoDisactive && graphic.Player == player)
                _obj.Active = false;
        };
    }
}
