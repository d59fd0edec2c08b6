using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Gives the Gaussian blur in the material of the raw image beside it its radius and the sum of its weights.</summary>
public sealed class GaussFuzzyTexture : Component
{
    /// <summary>Samples on each side of the middle one.</summary>
    public int _BlurRadius = 5;

    /// <summary>Samples lie one pixel apart in a texture of this size.</summary>
    [Authored]
    internal int _TextureSize = 128;

    private Material? mat;
    private float space, rho;

    public float SetRidius
    {
        get => _BlurRadius;
        set
        {
            _BlurRadius = (int)value;
            SetMatProperty();
        }
    }

    private float GetTotal
    {
        get
        {
            if (_BlurRadius <= 0 || _TextureSize <= 0)
                return 1;

            float total = 0;
            for (int i = -_BlurRadius; i <= _BlurRadius; i++)
            {
                for (int j = -_BlurRadius; j <= _BlurRadius; j++)
                    total += GetGaussianDistribution(space * i, space * j, rho);
            }
            return total;
        }
    }

    // Not only at the first frame: below the blur's manager it is shown and hidden within one frame, and never has one.
    public override void Created()
    {
        mat = this.Get<RawImage>()?.Material;
        SetMatProperty();
    }

    public override void FirstFrame() => SetMatProperty();

    /// <summary>The shader weighs by the same formula, its rough 6.28 included.</summary>
    private static float GetGaussianDistribution(float x, float y, float rho) =>
        MathF.Exp(-(x * x + y * y) / (2 * rho * rho)) / MathF.Sqrt(6.28f * rho * rho);

    private void SetMatProperty()
    {
        space = 1f / _TextureSize;
        rho = space * _BlurRadius / 3;
        mat?.SetFloat("_WeightTotal", GetTotal);
        mat?.SetFloat(nameof(_BlurRadius), _BlurRadius);
        mat?.SetFloat(nameof(_TextureSize), _TextureSize);
    }
}
