// What moves in the kiln: each part of the fire for itself, the hot air before it, and a few sparks.
const float turn = 6.28318;
/** Sparks rise and sway, and are gone before they reach the top. After one round of `time` all is where it began. */
vec3 sparks(vec2 at) {
  float sum = 0.0;
  for (int i = 0; i < 26; i++) {
    float n = float(i), way = fract(time * (1.0 + step(0.6, fract(n * 0.37))) + fract(n * 0.618));
    vec2 place = vec2(0.2 + 0.6 * fract(n * 0.7548) + 0.03 * sin(turn * (way * 1.5 + n * 0.21)), 0.1 + way * (0.45 + 0.5 * fract(n * 0.41)));
    vec2 gap = (at - place) * vec2(size.x / size.y, 1) * 800.0;
    sum += sin(3.14159 * way) * exp(-dot(gap * vec2(1, 0.45), gap * vec2(1, 0.45)) / (1.2 + 1.6 * fract(n * 0.29)));
  }
  return vec3(3.4, 1.15, 0.22) * sum;
}
vec3 filmed(vec2 at) {
  float heat = smoothstep(0.02, 0.5, lightAt(at).g);
  vec2 air = vec2(
    sin(turn * (at.y * 9.0 - time * 8.0)) + sin(turn * (at.y * 17.0 + at.x * 5.0 - time * 13.0)),
    sin(turn * (at.x * 11.0 + at.y * 6.0 - time * 7.0))
  );
  return lightAt(at + air * heat * 0.0011) + sparks(at);
}
