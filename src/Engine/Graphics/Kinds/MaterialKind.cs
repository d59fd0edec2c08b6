/*
 * Turns a material into a record of named values and back. Write copies the material into a
 * Content, with property ids replaced by their names; Read fills a new Material through its
 * setters, where the names become ids again. The shader goes by name, and a reference goes along
 * only when the shader has an asset address.
 */
using System.Numerics;
using System.Text.Json;
using Engine.Assets;

namespace Engine.Graphics;

/// <summary>A material: the name of its shader, its values by kind, keywords and queue.</summary>
internal sealed class MaterialKind() : JsonKind("material", typeof(Material))
{
    internal override byte[] Write(EngineObject asset, FieldWriter writer)
    {
        var material = (Material)asset;
        // Keywords come from a hash set, so they are sorted: the same set then gives the same list
        // on each save.
        var content = new Content
        {
            Shader = material.Shader?.Name ?? "",
            ShaderAsset = material.Shader is { } shader && AssetAddress.Of(shader) is not null ? shader : null,
            Queue = material.Queue,
            Keywords = [.. material.Keywords.Order(StringComparer.Ordinal)],
            Numbers = Named(material.Numbers),
            Vectors = Named(material.Vectors),
            Textures = Named(material.Textures),
            Arrays = Named(material.Arrays),
        };
        return writer.File(() => writer.WriteFields("fields", content));
    }

    protected override EngineObject Read(AssetFile file, JsonElement json)
    {
        // Must come before the lookup by name: reading ShaderAsset loads a bundled shader, and
        // loading registers it.
        Content content = file.ReadRecord<Content>(json.Member("fields"));
        if (content.Shader != "" && Shader.Registered(content.Shader) is null)
            file.Report($"there is no shader \"{content.Shader}\"");

        // Find also gives null for a registered shader that does not compile; the material then
        // keeps its values without a shader.
        var material = new Material(Shader.Find(content.Shader)) { Name = file.AssetName, Queue = content.Queue };
        content.Keywords.ForEach(material.EnableKeyword);
        content.Numbers.ForEach(number => material.SetNumber(number.Name, number.Value));
        content.Vectors.ForEach(vector => material.SetVector(vector.Name, vector.Value));
        content.Textures.ForEach(texture => material.SetTexture(texture.Name, texture.Value));
        content.Arrays.ForEach(array => material.SetFloats(array.Name, array.Value));
        return material;
    }

    /// <summary>
    /// An id is only a hash, so the file needs the name; NameOf throws for an id that has none.
    /// </summary>
    private static List<Property<T>> Named<T>(IReadOnlyDictionary<PropertyId, T> values) =>
        [.. values.Select(pair => new Property<T> { Name = Shader.NameOf(pair.Key), Value = pair.Value })];

    [Authored]
    private sealed class Content
    {
        public string Shader = "";

        /// <summary>For a shader that lies in a bundle: reading the reference loads it.</summary>
        public Shader? ShaderAsset;

        public int Queue = -1;
        public List<string> Keywords = [];
        /// <summary>
        /// A double holds floats and ints exactly.
        /// </summary>
        public List<Property<double>> Numbers = [];
        public List<Property<Vector4>> Vectors = [];
        public List<Property<Texture?>> Textures = [];
        public List<Property<float[]>> Arrays = [];
    }

    [Authored]
    private sealed class Property<T>
    {
        public string Name = "";
        public T? Value;
    }
}
