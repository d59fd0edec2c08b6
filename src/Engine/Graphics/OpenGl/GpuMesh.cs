using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>The buffers that hold <see cref="VertexStreams"/> in graphics memory, laid out as inputs.glsl declares.</summary>
internal sealed unsafe class GpuMesh
{
    private const uint FirstExtra = 4;

    private static readonly int[] ExtraSizes = [2, 2, 2, 3, 4];

    private readonly GL _gl;
    private readonly VertexStreams _streams;
    private readonly uint _layout, _positions, _uvs, _extras, _indices;
    private readonly Dictionary<uint, long> _capacities = [];

    public GpuMesh(GL gl, VertexStreams streams)
    {
        _gl = gl;
        _streams = streams;
        _layout = gl.GenVertexArray();
        _positions = gl.GenBuffer();
        _uvs = gl.GenBuffer();
        _extras = gl.GenBuffer();
        _indices = gl.GenBuffer();
        streams.Unsent = Streams.All;
        gl.BindVertexArray(_layout);
        gl.BindBuffer(GLEnum.ArrayBuffer, _positions);
        gl.VertexAttribPointer(0, 3, GLEnum.Float, false, (uint)sizeof(VertexPosition), (void*)0);
        gl.VertexAttribPointer(1, 4, GLEnum.UnsignedByte, true, (uint)sizeof(VertexPosition), (void*)(3 * sizeof(float)));
        gl.BindBuffer(GLEnum.ArrayBuffer, _uvs);
        gl.VertexAttribPointer(2, 2, GLEnum.Float, false, (uint)sizeof(VertexUv), (void*)0);
        gl.VertexAttribIPointer(3, 1, GLEnum.Int, (uint)sizeof(VertexUv), (void*)(2 * sizeof(float)));
        for (uint input = 0; input < FirstExtra; input++)
            gl.EnableVertexAttribArray(input);

        gl.BindBuffer(GLEnum.ArrayBuffer, _extras);
        int offset = 0;
        for (uint extra = 0; extra < ExtraSizes.Length; extra++)
        {
            int size = ExtraSizes[(int)extra];
            gl.VertexAttribPointer(FirstExtra + extra, size, GLEnum.Float, false, (uint)sizeof(VertexExtras), (void*)offset);
            offset += size * sizeof(float);
        }
    }

    /// <summary>Bytes handed to the driver by all meshes so far, for those who measure.</summary>
    public static long BytesSent { get; private set; }

    /// <summary>On only while a shader reads them, since their buffer does not reach to the last vertex.</summary>
    public bool SendsExtras
    {
        get;
        set
        {
            for (uint input = FirstExtra; value != field && input < FirstExtra + ExtraSizes.Length; input++)
            {
                if (value)
                    _gl.EnableVertexAttribArray(input);
                else
                    _gl.DisableVertexAttribArray(input);
            }
            field = value;
        }
    }

    /// <summary>Makes this the mesh that is drawn, and sends the streams that have changed, each whole.</summary>
    public void Bind()
    {
        _gl.BindVertexArray(_layout);
        Send(Streams.Positions, GLEnum.ArrayBuffer, _positions, _streams.Positions);
        Send(Streams.Uvs, GLEnum.ArrayBuffer, _uvs, _streams.Uvs);
        Send(Streams.Uvs, GLEnum.ArrayBuffer, _extras, _streams.Extras);
        Send(Streams.Indices, GLEnum.ElementArrayBuffer, _indices, _streams.Indices);
        _streams.Unsent = Streams.None;
    }

    public void Draw(int firstIndex, int count) =>
        _gl.DrawElements(GLEnum.Triangles, (uint)count, GLEnum.UnsignedInt, (void*)(firstIndex * (long)sizeof(int)));

    private void Send<T>(Streams stream, GLEnum kind, uint buffer, ReadOnlySpan<T> values)
        where T : unmanaged
    {
        if ((_streams.Unsent & stream) == 0 || values.IsEmpty)
            return;
        long bytes = (long)values.Length * sizeof(T);
        BytesSent += bytes;
        _gl.BindBuffer(kind, buffer);

        // Buffers only grow: a driver makes one anew, slowly, whenever it is asked for another size.
        if (bytes > _capacities.GetValueOrDefault(buffer))
        {
            _capacities[buffer] = bytes + bytes / 2;
            _gl.BufferData(kind, (nuint)_capacities[buffer], null, GLEnum.StreamDraw);
        }
        fixed (T* first = values)
            _gl.BufferSubData(kind, 0, (nuint)bytes, first);
    }
}
