using System.Text;
using System.Text.Json;
using Engine.Assets;
using Engine.Graphics;

namespace Velquin.Content;

/// <summary>What the client's images ask for by path: the grey materials, the icon atlases and the list of runtime atlases.</summary>
internal static class CommonAssets
{
    /// <summary>The sprites of these sheets can be shown by name alone, so no name may occur in two of them.</summary>
    private static readonly string[] IconSheets = ["ArtRes/Icons/icons", "ArtRes/Heads/portraits"];

    [Assets]
    private static void AddGreyMaterials()
    {
        Catalog.Add("Preload/Common/UIGrey", UiShaders.NewMaterial(UiShaders.Grey).WithGrey(true));
        Catalog.Add("Preload/Common/UIGreyWithAlpha", UiShaders.NewMaterial(UiShaders.DefaultAlpha).WithGrey(true));
    }

    [Assets]
    private static void AddIconAtlases()
    {
        var material = Catalog.Add(AtlasPath("material"), UiShaders.NewMaterial(UiShaders.Grey));
        var atlasOfIcon = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (Sprite[] icons in IconSheets.Select(Catalog.SpritesOf))
        {
            // A grey icon finds its atlas by the name of its texture.
            string atlas = icons[0].Texture.Name;
            Catalog.AddTemplate(AtlasPath(atlas),
                root => root.Add<AtlasSaveInfo>().With(info => (info.m_sprites, info.m_mat) = (icons, material)));
            if (icons.FirstOrDefault(icon => !atlasOfIcon.TryAdd(icon.Name, atlas)) is { } twice)
                throw new ContentException($"there is an icon \"{twice.Name}\" in two sheets");
        }

        AddText(UISpriteHelper.m_filesPath, string.Join('|', atlasOfIcon.Values.Distinct()));
        Catalog.AddFile(UISpriteHelper.IconConfigPath, JsonSerializer.SerializeToUtf8Bytes(atlasOfIcon));
    }

    [Assets]
    private static void AddRuntimeAtlases() =>
        AddText(DynamicAtlasImageManager.CONF_PATH, $"""
            # NAME:width,height,true,true for the PNGs of each folder Art/DynAtlases/NAME
            {Gallery.AtlasesPage.Family}:{Gallery.AtlasesPage.Side},{Gallery.AtlasesPage.Side}
            """);

    private static string AtlasPath(string name) => string.Format(UISpriteHelper.TemplateLoadPath, name);

    private static void AddText(string path, string text) => Catalog.Add(path, new TextFile(Encoding.UTF8.GetBytes(text)));
}
