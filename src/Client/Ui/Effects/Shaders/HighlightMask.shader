@shader "Custom/HighlightMask"
@property _MaskOpacity float 0
@include ui

@fragment
void main() { finish(vec4(0.0, 0.0, 0.0, _MaskOpacity * tint.a)); }
