@shader "Custom/UIAdditiveMask"
@property _MainTex texture
@property _MaskTex texture
@property _MaskColor color 1 1 1 1
@property _AtlasUv vector 0 0 1 1
@property _ScaleOffset vector 1 1 0 0
@property _Rotation float 0
@property _Colorful float 1
@include ui

// Adds the light of a second picture, which is turned, scaled and moved in shares of the sprite, wherever the sprite is.
@fragment
void main()
{
    float turn = radians(_Rotation);
    vec2 at = mat2(cos(turn), -sin(turn), sin(turn), cos(turn)) * (shareOf(uv, _AtlasUv) - 0.5) * _ScaleOffset.xy + _ScaleOffset.zw + 0.5;
    vec4 light = texture(_MaskTex, clamp(at, 0.0, 1.0)) * _MaskColor;
    vec4 texel = mainTexel(uv) * tint;
    texel.rgb += light.rgb * light.a * float(at == clamp(at, 0.0, 1.0));
    finish(grey(texel, _Colorful));
}
