@shader "UI/Effect/Reverse"
@property _MainTex texture
@include ui

@fragment
void main()
{
    vec4 texel = mainTexel(uv);
    finish(vec4(1.0 - texel.rgb, texel.a) * tint);
}
