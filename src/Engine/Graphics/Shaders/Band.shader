@shader "UI/Band"
@include ui

// For lines and trails, whose edges would otherwise show steps wherever nothing else smooths them. The mesh is wider than the band, and
// its texture coordinates are lengths: from the middle to this point, and half the band's width.
@fragment
void main()
{
    float away = uv.x, halfWidth = uv.y, halfPixel = 0.5 * max(length(vec2(dFdx(away), dFdy(away))), 0.000001);
    float covered = min(away + halfPixel, halfWidth) - max(away - halfPixel, -halfWidth);
    finish(vec4(tint.rgb, tint.a * clamp(covered / (2.0 * halfPixel), 0.0, 1.0)));
}
