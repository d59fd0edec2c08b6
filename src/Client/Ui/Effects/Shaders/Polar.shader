@shader "Custom/UIPolarImage"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _HOffset float 0
@property _VOffset float 0
@property _PolarFillRatio float 1
@property _TileAmount float 1
@property _ScaleOffset vector 1 1 0 0
@property _FillColor color 0 0 0 0
@property _Colorful float 1
@include ui

@fragment
void main()
{
    vec2 at = (shareOf(uv, _AtlasUv) * 2.0 - 1.0) * _ScaleOffset.xy + _ScaleOffset.zw;
    float around = fract(atan(at.x, at.y) / 6.2831853), outwards = length(at);

    // Without mipmaps: the jump of the angle would otherwise pick the smallest, and draw a seam.
    vec2 halfTexel = 0.5 * _MainTex_TexelSize.xy;
    vec2 source = mix(_AtlasUv.xy + halfTexel, _AtlasUv.zw - halfTexel, fract(vec2(around * _TileAmount + _HOffset, outwards + _VOffset)));
    vec4 texel = textureLod(_MainTex, source, 0.0);

    // Rim and cut fade over one pixel. The cut lies as far from the middle of what is filled on either side.
    float pixel = max(fwidth(outwards), 0.00001), middle = 0.5 * _PolarFillRatio;
    float toCut = (middle - abs(fract(around - middle + 0.5) - 0.5)) * 6.2831853 * outwards;
    float filled = _PolarFillRatio < 1.0 ? clamp(toCut / pixel, 0.0, 1.0) : 1.0;
    float alpha = mix(_FillColor.a, texel.a, filled);
    vec3 color = mix(_FillColor.rgb * _FillColor.a, texel.rgb * texel.a, filled) / max(alpha, 0.0001);
    finish(grey(vec4(color, alpha * clamp((1.0 - outwards) / pixel, 0.0, 1.0)) * tint, _Colorful));
}
