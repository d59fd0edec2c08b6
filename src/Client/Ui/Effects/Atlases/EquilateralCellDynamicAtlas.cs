using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using glib;

/// <summary>
/// A texture cut into equal cells, into which the sprites of one bundle are copied as they are asked for. When all are taken it uses
/// again the one that nobody shows and that was asked for longest ago, or grows.
/// </summary>
public sealed class EquilateralCellDynamicAtlas
{
    /// <summary>The most pixels that a sprite may be wide or high.</summary>
    public const int LargestSprite = (Texture.MaxSize - CELL_SPACE) / FirstCells - CELL_SPACE;

    /// <summary>Clear pixels around every cell, which keep filtering from mixing neighbours. Nothing is ever written there.</summary>
    private const int CELL_SPACE = 1;
    private const int FirstCells = 4;
    private const int FastGrowthBelow = 6;
    private const int EnlargementUnit = 2;
    private const int MostAttempts = 8;

    /// <summary>With no more unused cells than this it grows, so that a scrolling list does not load the same few over and over.</summary>
    private const int SpareCells = 4;

    public static readonly Int2 INVALID_OFFSET = new(-1, -1);

    private readonly Dictionary<string, SpriteCell> _spriteMap = [];
    private readonly Dictionary<Int2, string> _validOffsetList = [];
    private readonly string _bundleName;
    private readonly int _originalCellWidth, _originalCellHeight, _cellWidth, _cellHeight;
    private Texture? _mainTexture;
    private int _textureVersion;
    private AssetBundleOperation? _assetBundleOperation;

    public EquilateralCellDynamicAtlas(string bundleName, int cellWidth, int cellHeight)
    {
        _bundleName = bundleName;
        _originalCellWidth = cellWidth;
        _originalCellHeight = cellHeight;
        (_cellWidth, _cellHeight) = (cellWidth + CELL_SPACE, cellHeight + CELL_SPACE);
        EnlargeTexture();
    }

    /// <summary>Off takes the sprites from loose files of the package.</summary>
    public bool BundleMode { get; set; } = true;

    internal bool HasAskedForBundle => _assetBundleOperation is not null;

    public IEnumerator PreloadBundle()
    {
        if (BundleMode)
        {
            _assetBundleOperation = AssetBundleManager.Load("dynatlases/" + _bundleName.ToLowerInvariant());
            yield return _assetBundleOperation;
        }
    }

    /// <summary>Until the bundle has been preloaded, or that has failed.</summary>
    public IEnumerator WaitForBundleLoaded()
    {
        while (_assetBundleOperation is not { isDone: true })
            yield return null;
    }

    /// <summary>Makes the holder a user of the sprite, which the first one loads. One that has failed is not tried again.</summary>
    public IEnumerator LoadSprite(int width, int height, string bundleName, string spriteName, int version, IDynamicAtlasSprite? holder)
    {
        if (EngineObject.Missing(holder) || bundleName != _bundleName)
            yield break;

        bool isNew = !_spriteMap.TryGetValue(spriteName, out SpriteCell? cell);
        _spriteMap[spriteName] = cell ??= new SpriteCell(bundleName, spriteName);
        cell.AddImage(holder, version);
        if (isNew)
            yield return BundleMode ? LoadFromBundle(spriteName) : LoadFromPackage(spriteName);
    }

    public void ReturnBackSprite(IDynamicAtlasSprite? image)
    {
        if (image?.GetBundleName() == _bundleName)
            _spriteMap.GetValueOrDefault(image.GetSpriteName() ?? "")?.RemoveImage(image);
    }

    public Sprite? GetSprite(string spriteName) => _spriteMap.GetValueOrDefault(spriteName)?.sprite;

    /// <summary>Places the pixels of a sprite that has been asked for, and hands it to its users.</summary>
    public void PutBitmapData(string? spriteName, Color32[]? pixels)
    {
        if (pixels is null || spriteName is null || !_spriteMap.TryGetValue(spriteName, out SpriteCell? cell))
            return;

        Int2 offset = cell.Loaded ? cell.offset : TakeCell();
        if (offset == INVALID_OFFSET)
        {
            Debug.LogError("Dynamic Atlas:Can not find any valid space");
            return;
        }

        Int2 corner = CornerOf(offset);
        _mainTexture!.SetBlock(corner.X, corner.Y, _originalCellWidth, _originalCellHeight, pixels);
        ApplyTexture();
        cell.Loaded = true;
        _validOffsetList[offset] = spriteName;
        HandOut(spriteName, cell, offset);
    }

    /// <summary>The first empty cell, column by column; else the one to use again; else <see cref="INVALID_OFFSET"/>.</summary>
    public Int2 GetNextEmptyCellOffset()
    {
        var (columns, rows) = GetTextureWHCapacity();
        SpriteCell? oldest = null;
        int unused = 0;
        for (int index = 0; index < columns * rows; index++)
        {
            var offset = new Int2(index / rows, index % rows);
            if (!_validOffsetList.TryGetValue(offset, out string? spriteName))
                return offset;
            if (_spriteMap[spriteName] is var cell && cell.GetUsingCount() > 0)
                continue;
            unused++;
            oldest = oldest is null || cell.latestUseTime < oldest.latestUseTime ? cell : oldest;
        }
        return unused > SpareCells ? oldest!.offset : INVALID_OFFSET;
    }

    public (int Columns, int Rows) GetTextureWHCapacity() =>
        _mainTexture is null ? (-1, -1) : (_mainTexture.Width / _cellWidth, _mainTexture.Height / _cellHeight);

    /// <summary>From 4 by 4 cells to 6 by 6, then by one each way, as far as a texture goes. Every user gets a new sprite.</summary>
    public void EnlargeTexture()
    {
        var (columns, rows) = GetTextureWHCapacity();
        Int2 size = CornerOf(new Int2(Grown(columns), Grown(rows)));
        if (Math.Max(size.X, size.Y) > Texture.MaxSize)
            return;

        Texture? before = _mainTexture;
        _mainTexture = new Texture(size.X, size.Y) { Name = $"DynamicAtlas.{_bundleName}.{++_textureVersion}" };
        if (before is not null)
            _mainTexture.SetBlock(0, 0, before.Width, before.Height, before.GetPixels());
        EngineObject.Destroy(before);
        ApplyTexture();
        foreach (var (offset, spriteName) in _validOffsetList)
            HandOut(spriteName, _spriteMap[spriteName], offset);

        static int Grown(int cells) => Math.Max(FirstCells, cells + (cells < FastGrowthBelow ? EnlargementUnit : 1));
    }

    public void ApplyTexture() => _mainTexture?.Apply();

    public void CheckAtlasSpriteDestroy(float deltaTime)
    {
        foreach (SpriteCell cell in _spriteMap.Values)
            cell.ReduceDestroyDegree(deltaTime);
    }

    private IEnumerator LoadFromBundle(string spriteName)
    {
        yield return WaitForBundleLoaded();
        for (int attempt = 0; attempt < MostAttempts && _assetBundleOperation!.assetBundle is { } bundle; attempt++)
        {
            AssetOperation load = bundle.LoadAsync<Texture>(spriteName);
            yield return load;
            if (load.Asset is Texture picture)
            {
                Place(spriteName, picture);
                yield break;
            }
            Debug.LogError($"[DynAtlas]Load Error, Retry:{_bundleName}.{spriteName}");
            yield return null;
        }
        Place(spriteName, null);
    }

    private IEnumerator LoadFromPackage(string spriteName) => VersionedFile.Read($"DynAtlases/{_bundleName}/{spriteName}.png", file =>
    {
        if (file is not null)
            Place(spriteName, Texture.Decode(file));
    });

    private void Place(string spriteName, Texture? picture)
    {
        if (picture is null)
        {
            _spriteMap[spriteName].SetNullSprite();
            _spriteMap[spriteName].ResetAllTargetSprite();
        }
        else if (picture.Width != _originalCellWidth || picture.Height != _originalCellHeight)
        {
            Debug.LogError($"Dynamic atlas '{_bundleName}.{spriteName}' texture must be ({_originalCellWidth}*{_originalCellHeight})");
        }
        else
        {
            PutBitmapData(spriteName, picture.GetPixels());
        }
    }

    /// <summary>Finds room, growing if it must, and forgets the sprite that lay there.</summary>
    private Int2 TakeCell()
    {
        Int2 offset = GetNextEmptyCellOffset();
        if (offset == INVALID_OFFSET)
        {
            EnlargeTexture();
            offset = GetNextEmptyCellOffset();
        }
        if (_validOffsetList.Remove(offset, out string? evicted) && _spriteMap.Remove(evicted, out SpriteCell? cell))
            cell.Destroy();
        return offset;
    }

    private void HandOut(string spriteName, SpriteCell cell, Int2 offset)
    {
        Int2 corner = CornerOf(offset);
        cell.Update(_bundleName, spriteName, offset, corner.X, corner.Y, _originalCellWidth, _originalCellHeight, _mainTexture!);
        cell.ResetAllTargetSprite();
    }

    private Int2 CornerOf(Int2 offset) => new(offset.X * _cellWidth + CELL_SPACE, offset.Y * _cellHeight + CELL_SPACE);
}
