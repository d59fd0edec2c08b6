using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>Lets a light sweep over the text beside it again and again; the glyphs mask it.</summary>
public sealed class TextFlashEffect : Component
{
    private const string ChildName = "Flush";

    public Texture? FlashTexture;
    public Color FlashColor = Color.White;
    public Vector2 FlashSize = new(100);
    public float FlashRotation;

    /// <summary>Units a second.</summary>
    public float FlashSpeed = 100;

    /// <summary>The light sets out this far left of the middle, and ends as far right of it.</summary>
    public float FlashOffset;

    private SceneObject? Flash;

    private Vector3 Start => new(-FlashOffset, 0, 0);

    public override void Enabled()
    {
        this.GetOrAdd<StencilMask>().ShowsGraphic = true;
        Flash = Transform.FindChild(ChildName)?.Owner ?? CreateFlash();
    }

    public override void EachFrame()
    {
        if (Flash == null)
            return;

        Vector3 next = Flash.Transform.LocalPosition + Vector3.UnitX * (FlashSpeed * GameClock.Step);
        Flash.Transform.LocalPosition = next.X > FlashOffset ? Start : next;
    }

    private SceneObject CreateFlash()
    {
        var light = new SceneObject(ChildName).Add<RawImage>();
        light.Texture = FlashTexture;
        light.Color = FlashColor;
        light.TakesPointer = false;

        RectTransform area = light.RectTransform;
        area.SetParent(Transform, keepWorld: false);
        area.SizeDelta = FlashSize;
        area.LocalPosition = Start;
        area.LocalEulerAngles = new Vector3(0, 0, FlashRotation);
        return light.Owner;
    }
}
