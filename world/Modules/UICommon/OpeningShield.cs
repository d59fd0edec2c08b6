using Engine.Tweening;

/// <summary>
/// Keeps clicks from a window in its first moments. The second half of a double click on an entry would meet the backdrop, and close what
/// the first has opened.
/// </summary>
public sealed class OpeningShield : ScriptComponent
{
    private const float DoubleClickSeconds = 0.3f;

    public override void OnCreate() => this.Get<UIWin>()!.onOpen += Raise;

    public override void OnDestroyed() => Tween.KillAllOn(this);

    private void Raise()
    {
        UIWin window = this.Get<UIWin>()!;
        CanvasGroup content = this.GetOrAdd<CanvasGroup>();
        content.TakesPointers = false;
        SceneObject? cover = window.modalType == ModalType.NoneType ? null : NewCover();
        InputField? field = null;
        Hold();

        void Hold() => Tween.After(DoubleClickSeconds, Lower).OnUpdate(KeepKeyboard).Id(this);

        void Lower()
        {
            // Whoever does not see the window yet clicks on the entry once more.
            if (window.IsOpened && content.Alpha == 0)
            {
                Hold();
                return;
            }

            content.TakesPointers = true;
            Destroy(cover);
        }

        // A swallowed click counts as one beside all controls, and takes the keyboard from the field to which the window has given it.
        void KeepKeyboard()
        {
            if (Selectable.Selected is null)
                field?.BeginEditing();
            else
                field = Selectable.Selected as InputField;
        }
    }

    /// <summary>Swallows the clicks that a modal window does not take yet, or they would reach the screen below it.</summary>
    private SceneObject NewCover()
    {
        var cover = new SceneObject("Shield", typeof(RectTransform)) { Layer = Owner.Layer };
        var area = (RectTransform)cover.Transform;
        area.SetParent(Transform, keepWorld: false);
        area.AnchorMin = Vector2.Zero;
        area.AnchorMax = Vector2.One;
        area.SizeDelta = Vector2.Zero;
        cover.Add<EmptyForRaycast>();
        cover.Add<CanvasGroup>().IgnoresParents = true;
        return cover;
    }
}
