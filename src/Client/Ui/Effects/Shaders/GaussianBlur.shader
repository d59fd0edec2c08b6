@shader "Custom/UIGaussianBlur"
@property _MainTex texture
@property _WeightTotal float 1
@property _BlurRadius float 0
@property _TextureSize float 128
@include ui

// For opaque pictures. The weights are those that GaussFuzzyTexture sums up.
@fragment
void main()
{
    int radius = min(int(_BlurRadius), 32);
    if (radius <= 0 || _TextureSize <= 0.0)
    {
        finish(mainTexel(uv) * tint);
        return;
    }

    float space = 1.0 / _TextureSize, rho = space * _BlurRadius / 3.0;

    // The samples are read from a mipmap whose texels fill the gaps between them, or fine strokes would slip through. Textures are
    // biased by half a level, which not every driver counts here: with this half both ways lead to the same one.
    float level = ceil(log2(max(1.0, space * _MainTex_TexelSize.z))) + 0.5;
    vec3 sum = vec3(0.0);
    for (int i = -radius; i <= radius; i++)
    {
        for (int j = -radius; j <= radius; j++)
        {
            vec2 offset = vec2(i, j) * space;
            sum += textureLod(_MainTex, uv + offset, level).rgb * exp(-dot(offset, offset) / (2.0 * rho * rho));
        }
    }
    finish(vec4(sum / sqrt(6.28 * rho * rho) / _WeightTotal, 1.0) * tint);
}
