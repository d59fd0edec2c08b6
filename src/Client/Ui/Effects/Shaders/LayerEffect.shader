@shader "Custom/UILayerEffect"
@property _MainTex texture
@property _UvSrc vector 0 0 1 1
@property _UvSrcI vector 0 0 1 1
@property _UvTar vector 0 0 1 1
@property _UvTarI vector 0 0 1 1
@property _PosCenter vector 0 0 1 1
@include ui

// Stretches the nine cells of a sprite over one plain quad.
@fragment
vec2 through(vec2 at, vec2 from, vec2 to) { return clamp((at - from) / max(to - from, 0.00001), 0.0, 1.0); }

void main()
{
    vec2 at = mix(_UvTar.xy, _UvTar.zw, shareOf(uv, _UvSrc));
    vec2 source = _UvSrc.xy
        + through(at, _UvTar.xy, _UvTarI.xy) * (_UvSrcI.xy - _UvSrc.xy)
        + through(at, _UvTarI.xy, _UvTarI.zw) * (_UvSrcI.zw - _UvSrcI.xy)
        + through(at, _UvTarI.zw, _UvTar.zw) * (_UvSrc.zw - _UvSrcI.zw);
    finish(textureLod(_MainTex, source, 0.0) * tint);
}
