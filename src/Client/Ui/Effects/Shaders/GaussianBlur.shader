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
    vec3 sum = vec3(0.0);
    for (int i = -radius; i <= radius; i++)
    {
        for (int j = -radius; j <= radius; j++)
        {
            vec2 offset = vec2(i, j) * space;
            sum += textureLod(_MainTex, uv + offset, 0.0).rgb * exp(-dot(offset, offset) / (2.0 * rho * rho));
        }
    }
    finish(vec4(sum / sqrt(6.28 * rho * rho) / _WeightTotal, 1.0) * tint);
}
