using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>A pad beside a raw image that takes one stroke, paints it, and reports it a second later.</summary>
[NeedsRectTransform]
public sealed class GLBegin : Component
{
    private const int Accepted = 3;
    private const int DotsPerSegment = 100;

    private static readonly Color Yellow = Color.FromRgb(0xFFEB04);

    [ForScripts]
    public RawImage? raw;

    /// <summary>Whether it is locked, as it is from an accepted stroke until <see cref="Open"/>.</summary>
    public bool isok;

    [ForScripts]
    public bool isover;

    /// <summary>Holds the <see cref="LineMask"/> that shows the stroke while it is drawn.</summary>
    public SceneObject? go;

    // Shares of the screen.
    private readonly List<Vector2> allPoints = [];
    private bool _hasTouchedPad;
    private Texture? tmpTex;

    /// <summary>Raised with 3.</summary>
    public TestClickEvent Online { get; } = new();

    private static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    private LineMask? Line => go != null ? go.Get<LineMask>() : null;

    private Camera? Camera => this.GetAbove<Canvas>()?.PointerCamera;

    public override void FirstFrame() => Clear();

    public override void EachFrame()
    {
        if (isok)
            return;

        if (Pointer.IsDown)
        {
            allPoints.Add(Pointer.Position / ScreenSize);
            _hasTouchedPad |= ((RectTransform)Transform).ContainsScreenPoint(Pointer.Position, Camera, out _);
        }

        if (Pointer.WentUp)
            EndStroke();
    }

    public override void Destroying()
    {
        Destroy(tmpTex);
        Online.RemoveAll();
    }

    public void Clear() => Show(NewPicture());

    /// <summary>Paints the stroke.</summary>
    public void GenerateText()
    {
        Texture picture = NewPicture();
        foreach ((Vector2 from, Vector2 to) in allPoints.Zip(allPoints.Skip(1)))
        {
            for (int dot = 1; dot < DotsPerSegment; dot++)
            {
                if (Vector2.Lerp(from, to, (float)dot / DotsPerSegment) is { X: > 0 and < 1, Y: > 0 and < 1 } at)
                    picture.SetPixel((int)(at.X * picture.Width), (int)(at.Y * picture.Height), Yellow);
            }
        }

        Show(picture);
    }

    public void Test() => Online.Invoke(Accepted);

    /// <summary>Shrinks the line away and switches the pad off.</summary>
    public void Over()
    {
        go?.Transform.TweenScale(0, 0.5f);
        CallLater(over, 0.2f);
    }

    public void over()
    {
        Clear();
        Line?.IsEnabled = false;
        IsEnabled = false;
    }

    public void Open()
    {
        if (Line is { } line)
        {
            Tween.KillAllOn(line.Transform);
            line.Transform.LocalScale = Vector3.One;
            line.IsEnabled = true;
            line.isok = true;
        }

        CancelCalls(over);
        IsEnabled = true;
        isok = false;
    }

    private static Texture NewPicture() => new(Math.Max(1, Screen.Width / 2), Math.Max(1, Screen.Height / 2));

    private void EndStroke()
    {
        isok = _hasTouchedPad;
        if (_hasTouchedPad)
        {
            GenerateText();
            CallLater(Test, 1);
        }
        else
        {
            Debug.Log("!!!请重新画!!!!");

            // After this frame's hooks, in which the line takes the same release for its end.
            CallLater(Open, 0);
        }

        allPoints.Clear();
        _hasTouchedPad = false;
    }

    /// <summary>The picture covers the screen, so the pad shows the part of it that lies under itself.</summary>
    private void Show(Texture picture)
    {
        picture.Apply();
        Destroy(tmpTex);
        tmpTex = picture;
        if (this.Get<RawImage>() is not { } pad)
            return;

        Vector3[] corners = pad.RectTransform.WorldCorners;
        Vector2 ShareOf(Vector3 world) => (Camera?.WorldToScreen(world) ?? world).To2D() / ScreenSize;
        pad.Texture = picture;
        pad.UvRect = Rect.FromCorners(ShareOf(corners[0]), ShareOf(corners[2]));
    }
}
