@shader "UI/DefaultAlpha"
@property _MainTex texture
@property _AlphaTex texture
@property _Colorful float 1
@include ui

@fragment
void main() { finish(grey(mainTexel(uv) * vec4(1.0, 1.0, 1.0, texture(_AlphaTex, uv).r) * tint, _Colorful)); }
