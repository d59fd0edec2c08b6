/*
 * Lets a script object work on its scene object without holding its adapter. Calls with an hvmObj
 * go through ILBA_GetAdapter, which reads the link that IlBehaviourAdapter.Init stores in the
 * script domain, and then forward to that adapter. The link exists from just after the script's
 * construction until its teardown, so these calls have no effect in the script's constructor or
 * after its end. The image animation and the calls into the host app need no adapter.
 */
using System.Collections;
using Engine;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;
using glib;

/// <summary>
/// What a script object does with the scene object that hosts it: it passes itself as <c>hvmObj</c>. For an object that no
/// <see cref="IlBehaviourAdapter"/> hosts, these operations do nothing and answer null.
/// </summary>
public static partial class ILBAUtils
{
    /// <summary>
    /// The as cast also turns user data of another type into null, and a domain that is not loaded
    /// gives null as well.
    /// </summary>
    public static IlBehaviourAdapter? ILBA_GetAdapter(object? hvmObj) =>
        hvmObj == null ? null : G.HvmManager.IlDomain?.GetUserData(hvmObj) as IlBehaviourAdapter;

    public static SceneObject? ILBA_GetSceneObject(object? hvmObj) => ILBA_GetAdapter(hvmObj)?.Owner;

    public static Transform? ILBA_GetTransform(object? hvmObj) => ILBA_GetAdapter(hvmObj)?.Transform;

    /// <summary>
    /// Null too when the host's Transform is not a RectTransform.
    /// </summary>
    public static RectTransform? ILBA_GetRectTransform(object? hvmObj) => ILBA_GetTransform(hvmObj) as RectTransform;

    public static void ILBA_WatchCollectionOnDestroy(object? hvmObj, object? collection) =>
        ILBA_GetAdapter(hvmObj)?.WatchCollectionOnDestroy(collection);

    public static void ILBA_WatchButtonListenerOnDestroy(object? hvmObj, Button? button) =>
        ILBA_GetAdapter(hvmObj)?.WatchButtonClearListenerOnDestroy(button);

    /// <summary>
    /// Replaces both choices at once, so pass the wanted value for each. They are read only at
    /// teardown, and collections and buttons watched explicitly are cleared whatever the flags say.
    /// </summary>
    public static void ILBA_SetAdapterGcFlag(object? hvmObj, bool autoClearButtonListener, bool autoClearListAndDictionary) =>
        ILBA_GetAdapter(hvmObj)?.SetGcFlag(autoClearButtonListener, autoClearListAndDictionary);

    public static void ILBA_DelayedCall(object? hvmObj, float seconds, string methodName) =>
        ILBA_GetAdapter(hvmObj)?.DelayCallIlMethod(seconds, methodName);

    public static void ILBA_NextFrameCall(object? hvmObj, string methodName) => ILBA_GetAdapter(hvmObj)?.NextFrameCall(methodName);

    /// <summary>
    /// With a frameCount of 3 the routine yields three times before the call. With zero or less it
    /// does not yield at all.
    /// </summary>
    public static void ILBA_NextXFrameCall(object? hvmObj, int frameCount, string methodName) =>
        ILBA_GetAdapter(hvmObj)?.NextXFrameCall(frameCount, methodName);

    public static RoutineHandle? ILBA_StartRoutineOnTarget(object? hvmObj, IEnumerator routine) =>
        ILBA_GetAdapter(hvmObj)?.RunRoutine(routine);

    public static SerializableDictionary? ILBA_GetRefDic(object? hvmObj) => ILBA_GetAdapter(hvmObj)?.RefDic;

    public static EngineObject? ILBA_GetRefObject(object? hvmObj, string fieldName) => ILBA_GetRefDic(hvmObj)?[fieldName];

    public static T? ILBA_GetRefObjectAs<T>(object? hvmObj, string fieldName)
        where T : class => ILBA_GetRefObject(hvmObj, fieldName) as T;

    /// <summary>
    /// Null becomes an empty string, so passing null clears the text and does not leave the old one
    /// standing.
    /// </summary>
    public static void ILBA_SetTextSafe(object? hvmObj, string fieldName, string? text) =>
        ILBA_GetRefObjectAsText(hvmObj, fieldName)?.Content = text ?? "";

    /// <summary>
    /// The language lookup runs even when the field names no Text, since it is an argument of the
    /// call.
    /// </summary>
    public static void ILBA_SetLanguageTextSafe(object? hvmObj, string fieldName, string? languageKey) =>
        ILBA_SetTextSafe(hvmObj, fieldName, Language.GetText(languageKey));

    /// <summary>
    /// The colour is parsed only if the Text exists, because a null target skips the right side of
    /// the assignment.
    /// </summary>
    public static void ILBA_SetTextColorSafe(object? hvmObj, string fieldName, string? colorText) =>
        ILBA_GetRefObjectAsText(hvmObj, fieldName)?.Color = Utils.GetColorByHex(colorText);

    public static void ILBA_PrewarmClass(params string[] classNames)
    {
        foreach (string name in classNames)
            G.HvmManager.IlDomain?.Prewarm(name);
    }

    /// <summary>Leaves the closure to the collector: other lambdas may share it, and it may be the script object itself.</summary>
    public static void ILBA_DestroyActionClosure(Delegate? callback)
    {
    }

    /// <inheritdoc cref="ILBA_DestroyActionClosure"/>
    public static void ILBA_DestroyDelegateAdapterClosure(object? closure)
    {
    }

    /// <summary>Fades one graphic out and the other in; either may be missing.</summary>
    /// <param name="setInactive">Whether the object that has faded out is then deactivated.</param>
    public static void ILBA_PlayDefaultImageSwitchAnimation(Graphic? toFadeOut, Graphic? toFadeIn, float transitionTime, bool setInactive)
    {
        if (toFadeOut != null)
        {
            // Running tweens on the graphic are stopped first, so that they do not compete with
            // the new one for its alpha.
            Tween.KillAllOn(toFadeOut);
            // The object must be active for the fade to be seen. The fade starts from the current
            // alpha, not from 1.
            toFadeOut.Owner.Active = true;
            Tween fade = toFadeOut.TweenAlpha(0, transitionTime);
            if (setInactive)
                fade.OnComplete(() => toFadeOut.Owner.Active = false);
        }

        if (toFadeIn != null)
        {
            Tween.KillAllOn(toFadeIn);
            toFadeIn.Owner.Active = true;
            // Alpha is set to 0 first, so this fade runs the whole way from 0 to 1 even if the
            // graphic was already visible.
            toFadeIn.Color = toFadeIn.Color with { A = 0 };
            toFadeIn.TweenAlpha(1, transitionTime);
        }
    }

    public static void ILBA_PlayDefaultImageSwitchAnimation(
        SceneObject? toFadeOut, SceneObject? toFadeIn, float transitionTime, bool setInactive) => ILBA_PlayDefaultImageSwitchAnimation(
        ILBA_GetComponent_Graphic(toFadeOut), ILBA_GetComponent_Graphic(toFadeIn), transitionTime, setInactive);

    /// <summary>Calls a static method of a class of the host app.</summary>
    public static T? ILBA_JavaClass_CallStatic<T>(HostObject? javaClass, string methodName, params object?[] args) =>
        javaClass == null ? default : App.Host.CallStatic<T>(javaClass.ClassName, methodName, args);

    /// <summary>
    /// A null javaClass gives 0, which the caller cannot tell from a 0 that the method returned.
    /// </summary>
    public static long ILBA_JavaClass_CallStatic_long(HostObject? javaClass, string methodName, params object?[] args) =>
        ILBA_JavaClass_CallStatic<long>(javaClass, methodName, args);
}
