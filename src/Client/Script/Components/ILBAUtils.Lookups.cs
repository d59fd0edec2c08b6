/*
 * Wraps the engine's component lookups in static calls that accept a null object and hand null on.
 * The generic methods and ILBA_FindChild at the top do the work; the typed members below fix the
 * type argument and forward, so a change to null handling belongs at the top. The
 * ILBA_GetRefObjectAs forms take another route: they start from a script object and read the
 * reference table of the adapter that hosts it. No state is kept here.
 */
using Engine;
using Engine.Scene;
using Engine.UI;

// Finding and adding components. A missing or destroyed object answers null. The typed forms follow by family and name.
public static partial class ILBAUtils
{
    /// <summary>
    /// The constraint is class and not Component, so the compiler lets a caller ask for an
    /// interface too. The null test comes first because Get is an instance call on obj.
    /// </summary>
    public static T? ILBA_GetComponent<T>(SceneObject? obj)
        where T : class => obj == null ? null : obj.Get<T>();

    /// <summary>
    /// GetAbove does the search, so it also decides whether obj itself counts and which match wins
    /// where several fit.
    /// </summary>
    public static T? ILBA_GetComponentInParent<T>(SceneObject? obj)
        where T : class => obj == null ? null : obj.GetAbove<T>();

    /// <summary>
    /// As with the upward search, the choice among several matches is left to the engine call, here
    /// GetBelow. Do not rely on one particular child unless only one can match.
    /// </summary>
    public static T? ILBA_GetComponentInChildren<T>(SceneObject? obj)
        where T : class => obj == null ? null : obj.GetBelow<T>();

    /// <summary>Adds none where the object has one already.</summary>
    public static T? ILBA_AddComponent<T>(SceneObject? obj)
        where T : Component => obj == null ? null : obj.GetOrAdd<T>();

    /// <summary>
    /// Returns the child's Transform, not its scene object; callers that need the object go on
    /// through Owner, as ILBA_FindChildComponentByPath does.
    /// </summary>
    public static Transform? ILBA_FindChild(Transform? transform, string path) => transform == null ? null : transform.FindChild(path);

    /// <summary>
    /// A path that finds nothing and a child that lacks the component both give null, so the result
    /// does not tell which happened. Owner is read only when a child was found.
    /// </summary>
    public static T? ILBA_FindChildComponentByPath<T>(Transform? transform, string path)
        where T : class => ILBA_GetComponent<T>(ILBA_FindChild(transform, path)?.Owner);

    /// <summary>
    /// Casts the stored reference and searches no further. If the entry holds the SceneObject that
    /// carries the button, this gives null, although ScriptFields.Fill would find the button for a
    /// field of type Button.
    /// </summary>
    public static Button? ILBA_GetRefObjectAsButton(object? hvmObj, string fieldName) => ILBA_GetRefObjectAs<Button>(hvmObj, fieldName);

    public static Image? ILBA_GetRefObjectAsImage(object? hvmObj, string fieldName) => ILBA_GetRefObjectAs<Image>(hvmObj, fieldName);

    /// <summary>
    /// Table values are EngineObjects already, so this cast cannot fail on type. Null means no
    /// adapter, no table, no such key, or an entry that names nothing.
    /// </summary>
    public static EngineObject? ILBA_GetRefObjectAsObject(object? hvmObj, string fieldName) =>
        ILBA_GetRefObjectAs<EngineObject>(hvmObj, fieldName);

    public static OImage? ILBA_GetRefObjectAsOImage(object? hvmObj, string fieldName) => ILBA_GetRefObjectAs<OImage>(hvmObj, fieldName);

    public static ORawImage? ILBA_GetRefObjectAsORawImage(object? hvmObj, string fieldName) =>
        ILBA_GetRefObjectAs<ORawImage>(hvmObj, fieldName);

    public static RawImage? ILBA_GetRefObjectAsRawImage(object? hvmObj, string fieldName) =>
        ILBA_GetRefObjectAs<RawImage>(hvmObj, fieldName);

    public static RoleWarrior? ILBA_GetRefObjectAsRoleWarrior(object? hvmObj, string fieldName) =>
        ILBA_GetRefObjectAs<RoleWarrior>(hvmObj, fieldName);

    /// <summary>
    /// An entry that holds a component gives null here, because the cast does not go on to the
    /// component's Owner.
    /// </summary>
    public static SceneObject? ILBA_GetRefObjectAsSceneObject(object? hvmObj, string fieldName) =>
        ILBA_GetRefObjectAs<SceneObject>(hvmObj, fieldName);

    /// <summary>
    /// ILBA_SetTextSafe and ILBA_SetTextColorSafe find their target through this method, so they
    /// skip an entry that is not itself a Text.
    /// </summary>
    public static Text? ILBA_GetRefObjectAsText(object? hvmObj, string fieldName) => ILBA_GetRefObjectAs<Text>(hvmObj, fieldName);

    public static Button? ILBA_GetComponent_Button(SceneObject? obj) => ILBA_GetComponent<Button>(obj);

    public static Canvas? ILBA_GetComponent_Canvas(SceneObject? obj) => ILBA_GetComponent<Canvas>(obj);

    public static CanvasGroup? ILBA_GetComponent_CanvasGroup(SceneObject? obj) => ILBA_GetComponent<CanvasGroup>(obj);

    public static CanvasScaler? ILBA_GetComponent_CanvasScaler(SceneObject? obj) => ILBA_GetComponent<CanvasScaler>(obj);

    public static CircleImage? ILBA_GetComponent_CircleImage(SceneObject? obj) => ILBA_GetComponent<CircleImage>(obj);

    public static DynamicCanvasSortOrder? ILBA_GetComponent_DynamicCanvasSortOrder(SceneObject? obj) =>
        ILBA_GetComponent<DynamicCanvasSortOrder>(obj);

    public static EmptyForRaycast? ILBA_GetComponent_EmptyForRaycast(SceneObject? obj) => ILBA_GetComponent<EmptyForRaycast>(obj);

    /// <summary>
    /// Asks for the general type, so whichever kind of graphic the object carries can be the
    /// answer. The scene object form of ILBA_PlayDefaultImageSwitchAnimation uses it to find what
    /// to fade.
    /// </summary>
    public static Graphic? ILBA_GetComponent_Graphic(SceneObject? obj) => ILBA_GetComponent<Graphic>(obj);

    /// <summary>
    /// The name and the type differ: what is looked up is a CanvasInput.
    /// ILBA_AddComponent_GraphicRaycaster uses the same type, so change the two together.
    /// </summary>
    public static CanvasInput? ILBA_GetComponent_GraphicRaycaster(SceneObject? obj) => ILBA_GetComponent<CanvasInput>(obj);

    /// <summary>
    /// The lookup is for GridLayout, whatever the name of the method suggests.
    /// </summary>
    public static GridLayout? ILBA_GetComponent_GridLayoutGroup(SceneObject? obj) => ILBA_GetComponent<GridLayout>(obj);

    public static GuideTriggerItem? ILBA_GetComponent_GuideTriggerItem(SceneObject? obj) => ILBA_GetComponent<GuideTriggerItem>(obj);

    /// <summary>
    /// Looks for RowLayout; its counterpart ILBA_GetComponent_VerticalLayoutGroup looks for
    /// ColumnLayout.
    /// </summary>
    public static RowLayout? ILBA_GetComponent_HorizontalLayoutGroup(SceneObject? obj) => ILBA_GetComponent<RowLayout>(obj);

    /// <summary>
    /// Gives the adapter and not the script object that it hosts. That one is in ILInstance, which
    /// is null before Init, after teardown, and where the named class was not found.
    /// </summary>
    public static IlBehaviourAdapter? ILBA_GetComponent_IlBehaviourAdapter(SceneObject? obj) => ILBA_GetComponent<IlBehaviourAdapter>(obj);

    public static Image? ILBA_GetComponent_Image(SceneObject? obj) => ILBA_GetComponent<Image>(obj);

    public static LayoutGroup? ILBA_GetComponent_LayoutGroup(SceneObject? obj) => ILBA_GetComponent<LayoutGroup>(obj);

    /// <summary>Every graphic can be masked.</summary>
    public static Graphic? ILBA_GetComponent_MaskableGraphic(SceneObject? obj) => ILBA_GetComponent<Graphic>(obj);

    public static NormalCanvasLayerProperty? ILBA_GetComponent_NormalCanvasLayerProperty(SceneObject? obj) =>
        ILBA_GetComponent<NormalCanvasLayerProperty>(obj);

    public static OCanvasGroup? ILBA_GetComponent_OCanvasGroup(SceneObject? obj) => ILBA_GetComponent<OCanvasGroup>(obj);

    public static OImage? ILBA_GetComponent_OImage(SceneObject? obj) => ILBA_GetComponent<OImage>(obj);

    public static ORawImage? ILBA_GetComponent_ORawImage(SceneObject? obj) => ILBA_GetComponent<ORawImage>(obj);

    public static OText? ILBA_GetComponent_OText(SceneObject? obj) => ILBA_GetComponent<OText>(obj);

    /// <summary>
    /// The type behind this name is OutlineEffect, which is a different lookup from the one for
    /// UITextOutline.
    /// </summary>
    public static OutlineEffect? ILBA_GetComponent_Outline(SceneObject? obj) => ILBA_GetComponent<OutlineEffect>(obj);

    public static PanelDragControl? ILBA_GetComponent_PanelDragControl(SceneObject? obj) => ILBA_GetComponent<PanelDragControl>(obj);

    public static ParticleProperty? ILBA_GetComponent_ParticleProperty(SceneObject? obj) => ILBA_GetComponent<ParticleProperty>(obj);

    public static RawImage? ILBA_GetComponent_RawImage(SceneObject? obj) => ILBA_GetComponent<RawImage>(obj);

    /// <summary>
    /// Searches the components of a given scene object. ILBA_GetRectTransform instead starts from a
    /// script object and casts its adapter's Transform.
    /// </summary>
    public static RectTransform? ILBA_GetComponent_RectTransform(SceneObject? obj) => ILBA_GetComponent<RectTransform>(obj);

    public static SceneObjectSetter? ILBA_GetComponent_SceneObjectSetter(SceneObject? obj) => ILBA_GetComponent<SceneObjectSetter>(obj);

    public static SortingGroup? ILBA_GetComponent_SortingGroup(SceneObject? obj) => ILBA_GetComponent<SortingGroup>(obj);

    public static Text? ILBA_GetComponent_Text(SceneObject? obj) => ILBA_GetComponent<Text>(obj);

    public static Transform? ILBA_GetComponent_Transform(SceneObject? obj) => ILBA_GetComponent<Transform>(obj);

    public static UIButtonScale? ILBA_GetComponent_UIButtonScale(SceneObject? obj) => ILBA_GetComponent<UIButtonScale>(obj);

    public static UIClickSound? ILBA_GetComponent_UIClickSound(SceneObject? obj) => ILBA_GetComponent<UIClickSound>(obj);

    public static UICommonWindow? ILBA_GetComponent_UICommonWindow(SceneObject? obj) => ILBA_GetComponent<UICommonWindow>(obj);

    public static UIDragCollisionDetectGroup? ILBA_GetComponent_UIDragCollisionDetectGroup(SceneObject? obj) =>
        ILBA_GetComponent<UIDragCollisionDetectGroup>(obj);

    public static UIFlutterEffect? ILBA_GetComponent_UIFlutterEffect(SceneObject? obj) => ILBA_GetComponent<UIFlutterEffect>(obj);

    public static UINewMsgHintListener? ILBA_GetComponent_UINewMsgHintListener(SceneObject? obj) =>
        ILBA_GetComponent<UINewMsgHintListener>(obj);

    public static UITextOutline? ILBA_GetComponent_UITextOutline(SceneObject? obj) => ILBA_GetComponent<UITextOutline>(obj);

    public static UIWin? ILBA_GetComponent_UIWin(SceneObject? obj) => ILBA_GetComponent<UIWin>(obj);

    /// <summary>
    /// Looks for ColumnLayout, not for a type with the name used in the method.
    /// </summary>
    public static ColumnLayout? ILBA_GetComponent_VerticalLayoutGroup(SceneObject? obj) => ILBA_GetComponent<ColumnLayout>(obj);

    public static Canvas? ILBA_GetComponentInParent_Canvas(SceneObject? obj) => ILBA_GetComponentInParent<Canvas>(obj);

    public static Button? ILBA_GetComponentInChildren_Button(SceneObject? obj) => ILBA_GetComponentInChildren<Button>(obj);

    public static Text? ILBA_GetComponentInChildren_Text(SceneObject? obj) => ILBA_GetComponentInChildren<Text>(obj);

    public static UINewMsgHintListener? ILBA_GetComponentInChildren_UINewMsgHintListener(SceneObject? obj) =>
        ILBA_GetComponentInChildren<UINewMsgHintListener>(obj);

    /// <summary>
    /// Because an existing component is reused, a second call on the same object can return a
    /// button that already has listeners. Code that subscribes after each call must allow for that.
    /// </summary>
    public static Button? ILBA_AddComponent_Button(SceneObject? obj) => ILBA_AddComponent<Button>(obj);

    public static Canvas? ILBA_AddComponent_Canvas(SceneObject? obj) => ILBA_AddComponent<Canvas>(obj);

    public static CircleImage? ILBA_AddComponent_CircleImage(SceneObject? obj) => ILBA_AddComponent<CircleImage>(obj);

    /// <summary>
    /// What is added is a PointerTrigger, although the name says EventTrigger.
    /// </summary>
    public static PointerTrigger? ILBA_AddComponent_EventTrigger(SceneObject? obj) => ILBA_AddComponent<PointerTrigger>(obj);

    /// <summary>
    /// Adds a CanvasInput, the same type that ILBA_GetComponent_GraphicRaycaster looks for.
    /// </summary>
    public static CanvasInput? ILBA_AddComponent_GraphicRaycaster(SceneObject? obj) => ILBA_AddComponent<CanvasInput>(obj);

    public static UIButtonScale? ILBA_AddComponent_UIButtonScale(SceneObject? obj) => ILBA_AddComponent<UIButtonScale>(obj);

    public static UIClickSound? ILBA_AddComponent_UIClickSound(SceneObject? obj) => ILBA_AddComponent<UIClickSound>(obj);

    /// <summary>
    /// The button must sit on the object at the end of the path; objects below that one are not
    /// searched.
    /// </summary>
    public static Button? ILBA_FindChildComponentByPath_Button(Transform? transform, string path) =>
        ILBA_FindChildComponentByPath<Button>(transform, path);

    public static Image? ILBA_FindChildComponentByPath_Image(Transform? transform, string path) =>
        ILBA_FindChildComponentByPath<Image>(transform, path);

    public static Text? ILBA_FindChildComponentByPath_Text(Transform? transform, string path) =>
        ILBA_FindChildComponentByPath<Text>(transform, path);

    public static UINewMsgHintListener? ILBA_FindChildComponentByPath_UINewMsgHintListener(Transform? transform, string path) =>
        ILBA_FindChildComponentByPath<UINewMsgHintListener>(transform, path);
}
