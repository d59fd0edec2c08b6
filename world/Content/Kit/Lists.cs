using Engine.Graphics;

namespace Velquin.Content;

/// <summary>Long lists, and what stands in for an empty one.</summary>
[Helper]
public static class Lists
{
    private const float PictureSize = 170;

    /// <summary>Lets a scroller recycle the view's rows. Feed it with one of the list controls.</summary>
    public static TidalScroller Recycling(this ScrollView view, float spacing = 8, int padding = 2)
    {
        var scroller = view.Add<TidalScroller>();
        scroller.spacing = spacing;
        scroller.padding = new Insets(padding);
        return scroller;
    }

    /// <summary>Lets a virtual list fill the view with copies of the template.</summary>
    public static VirtualList Virtual(this ScrollView view, Component template, float spacing = 8, int padding = 2)
    {
        view.Content!.InColumn(spacing, padding).Growing();
        var list = view.Add<VirtualList>();
        list.RequestInterval = 0;
        list.SetItemTemplates([template.Shown(false).Owner]);
        return list;
    }

    /// <summary>A picture over the text of that key, in the parent's middle. It begins hidden.</summary>
    public static NoMessageWrapper Placeholder(this Component parent, string name, NoMessageWrapper.PictureType picture, string key)
    {
        float rise = FootOf(picture) + PictureSize / 2 - 32;
        var placeholder = parent.EmptyChild(name).On(Anchor.MiddleCenter, 0, rise).Shown(false).Add<NoMessageWrapper>();
        placeholder.pictureType = picture;
        placeholder.textBgType = NoMessageWrapper.TextBgType.Dark;
        placeholder.languageKey = Require.Text(key);
        return placeholder;
    }

    /// <summary>How far above the placeholder's origin the picture stands: just over the bubble.</summary>
    private static float FootOf(NoMessageWrapper.PictureType picture) => picture == NoMessageWrapper.PictureType.MailBox ? -200 : -110;

    [Template(NoMessageWrapper.BubblePath)]
    private static void Bubble(RectTransform root)
    {
        var bubble = root.Sized(0, 0).Fading((0, 0), (0.3f, 1)).Add<NoMessage>();
        bubble.spine = root.Child("Picture");
        bubble.textFrame = root.Child("Frame").Sized(258, 44);
        bubble.darkBg = bubble.textFrame.Plate("Dark", brass: false).Owner;
        bubble.lightBg = bubble.textFrame.Skin("Light", "row-chosen").Owner;
        bubble.text = bubble.textFrame.Label("Text", "", TextStyle.Body with { Size = 17 }).Centered();
    }

    [Assets]
    private static void AddPictures()
    {
        Add(NoMessageWrapper.PictureType.MailBox, "empty-letters");
        Add(NoMessageWrapper.PictureType.Fish, "empty-bowl");

        static void Add(NoMessageWrapper.PictureType picture, string id) =>
            Catalog.AddTemplate(NoMessageWrapper.PicturePath + picture, root => root.Sized(0, 0)
                .Picture("Picture", Catalog.Get<Sprite>($"ArtRes/Empty/{id}")).Sized(PictureSize, PictureSize)
                .Around(0, -FootOf(picture) - PictureSize / 2).Hinged(Anchor.LowerCenter).Swaying(1.5f, 3.2f));
    }
}
