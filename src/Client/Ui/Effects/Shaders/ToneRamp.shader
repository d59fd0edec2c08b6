@shader "Custom/UIToneRamp"
@property _MainTex texture
@property _Dark color 0 0 0 1
@property _Middle color 0.5 0.5 0.5 1
@property _Light color 1 1 1 1
@property _Colorful float 0
@property _Opacity float 1
@include ui

@fragment
void main()
{
    vec4 texel = mainTexel(uv);
    float level = 2.0 * pow(grey(texel, 0.0).r, 0.8);
    vec3 toned = level < 1.0 ? mix(_Dark.rgb, _Middle.rgb, level) : mix(_Middle.rgb, _Light.rgb, level - 1.0);
    finish(vec4(mix(toned, texel.rgb, _Colorful), texel.a * min(tint.a * _Opacity, 1.0)));
}
