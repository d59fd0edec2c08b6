@shader "AlphaSplit/UI/AlphaCombinedImageVertical"
@property _MainTex texture
@property _MarginPixels float 0
@property _Colorful float 1
@include ui

// Colour above, alpha below, the margin between them. Half a pixel is left out at the seam, where filtering mixes the two.
@fragment
void main()
{
    float part = 0.5 - 0.5 * _MarginPixels * _MainTex_TexelSize.y, seam = 0.5 * _MainTex_TexelSize.y;
    float along = clamp(uv.y * part, seam, part - seam);
    vec4 texel = vec4(mainTexel(vec2(uv.x, 1.0 - part + along)).rgb, mainTexel(vec2(uv.x, along)).r);
    finish(grey(texel * tint, _Colorful));
}
