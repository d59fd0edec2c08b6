@shader "Custom/UIGaussianBlur"
@property _MainTex texture
@property _WeightTotal float 1
@property _BlurRadius float 0
@property _TextureSize float 128
@include ui

// For opaque pictures. The weights are those that GaussFuzzyTexture sums up.
@fragment
float weightOf(int place) { return exp(-4.5 * float(place * place) / (_BlurRadius * _BlurRadius)); }

// Two neighbours are read at once, at the place between them that blends both by their weights: (place, weight).
vec2 pairFrom(int place, int radius)
{
    float own = weightOf(place), next = place < radius ? weightOf(place + 1) : 0.0;
    return vec2(float(place) + next / (own + next), own + next);
}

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
    for (int i = -radius; i <= radius; i += 2)
    {
        vec2 column = pairFrom(i, radius);
        for (int j = -radius; j <= radius; j += 2)
        {
            vec2 row = pairFrom(j, radius);
            sum += textureLod(_MainTex, uv + vec2(column.x, row.x) * space, level).rgb * column.y * row.y;
        }
    }
    finish(vec4(sum / sqrt(6.28 * rho * rho) / _WeightTotal, 1.0) * tint);
}
