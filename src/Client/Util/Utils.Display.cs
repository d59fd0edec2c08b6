using System.Numerics;
using System.Text;
using Engine;
using Engine.Animation;
using Engine.Scene;

// Small helpers of the screens.
public static partial class Utils
{
    /// <summary>The names from the root down to the object, joined by "/".</summary>
    public static string? GetTransPath(SceneObject? trans) => trans == null ? null : GetTransformPath(trans.Transform, editorOnly: false);

    public static void DestroyAnimatorComponent(SceneObject? go) => EngineObject.Destroy(go?.Get<Animator>());

    /// <summary>A whole number that is not negative, with the platform's unit; anything else as it reads.</summary>
    public static string? ConvertNum(object? num) =>
        ulong.TryParse(num?.ToString(), out ulong amount) ? ShortenMoney(amount) : num?.ToString();

    public static string? GetStringByBytes(byte[]? bytes) => bytes is null ? null : Encoding.UTF8.GetString(bytes);

    public static byte[]? GetBytesByString(string? text) => string.IsNullOrEmpty(text) ? null : Encoding.UTF8.GetBytes(text);

    /// <summary>Shows a scrolling tip; the other arguments are not used.</summary>
    public static void SetInexactTip(string? msg, Transform? parent, float value, float duaration, float delayDestroy, Action? callback) =>
        GlobalScrollingTips.Instance.ShowTips(msg);

    /// <summary>Takes the target's local position as a point of its own space, and puts the other there, moved by the offset.</summary>
    public static void SetInversePoint(Transform target, Transform current, Vector3 targetVelocity) =>
        current.Position = target.PointToWorld(target.LocalPosition) + targetVelocity;
}
