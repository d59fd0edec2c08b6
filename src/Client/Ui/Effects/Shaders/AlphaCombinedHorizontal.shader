@shader "AlphaSplit/UI/AlphaCombinedImageHorizontal"
@property _MainTex texture
@property _MarginPixels float 0
@property _Colorful float 1
@include ui

// Colour on the left, alpha on the right, the margin between them. Half a pixel is left out at the seam, where filtering mixes the two.
@fragment
void main()
{
    float part = 0.5 - 0.5 * _MarginPixels * _MainTex_TexelSize.x, seam = 0.5 * _MainTex_TexelSize.x;
    float along = clamp(uv.x * part, seam, part - seam);
    vec4 texel = vec4(mainTexel(vec2(along, uv.y)).rgb, mainTexel(vec2(1.0 - part + along, uv.y)).r);
    finish(grey(texel * tint, _Colorful));
}
