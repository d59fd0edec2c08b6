@shader "Custom/UIVectorCircleImage"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _Radius float 1
@property _Colorful float 1
@include ui

// A radius of 1 touches the edges of the sprite. The rim fades over one pixel.
@fragment
void main()
{
    float reach = length((uv - _AtlasUv.xy) / (_AtlasUv.zw - _AtlasUv.xy) * 2.0 - 1.0);
    float inside = clamp((_Radius - reach) / max(fwidth(reach), 0.00001), 0.0, 1.0);
    finish(grey(mainTexel(uv) * tint * vec4(1.0, 1.0, 1.0, inside), _Colorful));
}
