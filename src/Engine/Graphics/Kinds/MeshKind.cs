/*
 * Copies the vertex channels and indices of a mesh into a record of arrays that is written as
 * JSON, and builds a new mesh from such a record on reading. Both ways go through Content, so a
 * new channel must be added there, in Write and in Read; missing from one of them, it is lost
 * between saving and loading.
 */
using System.Numerics;
using System.Text.Json;
using Engine.Assets;

namespace Engine.Graphics;

/// <summary>A mesh, one list for each channel.</summary>
internal sealed class MeshKind() : JsonKind("mesh", typeof(Mesh))
{
    internal override byte[] Write(EngineObject asset, FieldWriter writer)
    {
        var mesh = (Mesh)asset;
        // The spreads make new arrays, so the record does not share its lists with the mesh.
        var content = new Content
        {
            Positions = [.. mesh.Positions],
            Normals = [.. mesh.Normals],
            Tangents = [.. mesh.Tangents],
            Colors = [.. mesh.Colors],
            Uv0 = [.. mesh.Uv0],
            Uv1 = [.. mesh.Uv1],
            Uv2 = [.. mesh.Uv2],
            Uv3 = [.. mesh.Uv3],
            Indices = [.. mesh.Indices],
        };
        return writer.File(() => writer.WriteFields("fields", content));
    }

    protected override EngineObject Read(AssetFile file, JsonElement json)
    {
        Content content = file.ReadRecord<Content>(json.Member("fields"));
        return new Mesh
        {
            Positions = content.Positions,
            Normals = content.Normals,
            Tangents = content.Tangents,
            Colors = content.Colors,
            Uv0 = content.Uv0,
            Uv1 = content.Uv1,
            Uv2 = content.Uv2,
            Uv3 = content.Uv3,
            Indices = content.Indices,
        };
    }

    [Authored]
    private sealed class Content
    {
        public Vector3[] Positions = [], Normals = [];
        public Vector4[] Tangents = [];
        public Color32[] Colors = [];
        public Vector2[] Uv0 = [], Uv1 = [], Uv2 = [], Uv3 = [];
        public int[] Indices = [];
    }
}
