@shader "UI/Grey"
@property _MainTex texture
@property _Color color 1 1 1 1
@property _Colorful float 1
@keyword GRAY_ON
@state textures many
@include ui

@fragment
void main()
{
#ifdef GRAY_ON
    finish(grey(mainTexel(uv) * tint * _Color, 0.0));
#else
    finish(grey(mainTexel(uv) * tint * _Color, _Colorful));
#endif
}
