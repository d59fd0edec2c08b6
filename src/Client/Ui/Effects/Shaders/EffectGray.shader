@shader "UI/Effect/Gray"
@property _MainTex texture
@property _MainColor float 0
@include ui

// Here "_MainColor" is how grey it is.
@fragment
void main() { finish(grey(mainTexel(uv) * tint, 1.0 - _MainColor)); }
