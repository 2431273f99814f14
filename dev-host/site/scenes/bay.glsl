// The bay below the workshop, shortly before the sun is gone.
const vec3 eye = vec3(0.0, 1.15, 0.0), sun = normalize(vec3(0.36, 0.085, 1.0));

float height(vec2 p) {
  float sum = 0.0, part = 0.55;
  vec2 q = p * 0.22 + 3.7;
  for (int i = 0; i < 8; i++) {
    float ridge = 1.0 - abs(2.0 * noise(q) - 1.0);
    sum += part * mix(noise(q), ridge * ridge, 0.45);
    q = mat2(1.6, 1.2, -1.2, 1.6) * q;
    part *= 0.46;
  }
  // Land on the left and far away, water between.
  float shore = smoothstep(0.4, -3.2, p.x + 0.35 * p.y - 4.0 + 0.8 * sin(p.y * 0.7)) + smoothstep(13.0, 22.0, p.y + 0.5 * p.x);
  return sum * 1.9 * min(shore, 1.4) - 0.42;
}
vec3 sky(vec3 d) {
  float up = max(d.y, 0.0), near = max(dot(d, sun), 0.0);
  vec3 color = mix(vec3(0.95, 0.5, 0.26), vec3(0.42, 0.44, 0.52), smoothstep(0.0, 0.2, up));
  color = mix(color, vec3(0.1, 0.2, 0.32), smoothstep(0.1, 0.62, up));
  color += vec3(1.0, 0.42, 0.13) * (0.5 * pow(near, 12.0) + 0.9 * pow(near, 90.0)) + vec3(9, 6, 3) * smoothstep(0.99965, 0.99985, near);
  float veil = smoothstep(0.42, 0.85, clouds(vec2(d.x * 1.6, d.y * 7.0) / (up + 0.18) + 5.0));
  return mix(color, vec3(1.15, 0.6, 0.42) * (0.75 + 0.8 * pow(near, 5.0)), veil * 0.6 * smoothstep(0.02, 0.12, up));
}
vec3 haze(vec3 color, float way, vec3 d) {
  vec3 air = mix(vec3(0.4, 0.36, 0.4), vec3(1.15, 0.6, 0.3), pow(max(dot(d, sun), 0.0), 5.0));
  return mix(color, air, 1.0 - exp(-way * way * 0.0032));
}
float reach(vec3 from, vec3 d, float far) {
  float way = 0.02;
  for (int i = 0; i < 190 && way < far; i++) {
    vec3 p = from + d * way;
    float gap = p.y - height(p.xz);
    if (gap < 0.0012 * way) return way;
    way += max(gap * 0.42, 0.002 * way);
    if (p.y > 2.6 && d.y > 0.0) break;
  }
  return -1.0;
}
vec3 land(vec3 p, vec3 d, float way) {
  vec2 e = vec2(0.0015 * way + 0.002, 0);
  vec3 n = normalize(vec3(height(p.xz - e.xy) - height(p.xz + e.xy), 2.0 * e.x, height(p.xz - e.yx) - height(p.xz + e.yx)));
  vec3 ground = mix(vec3(0.17, 0.15, 0.08), vec3(0.07, 0.1, 0.055), smoothstep(0.35, 0.65, clouds(p.xz * 5.0)));
  ground = mix(vec3(0.3, 0.2, 0.14), ground, smoothstep(0.55, 0.8, n.y));
  ground = mix(vec3(0.42, 0.33, 0.24), ground, smoothstep(0.0, 0.07, p.y));
  float lit = max(dot(n, sun), 0.0) * (reach(p + n * 0.02, sun, 9.0) < 0.0 ? 1.0 : 0.0);
  return ground * (lit * vec3(4.6, 2.5, 1.3) + (0.5 + 0.5 * n.y) * vec3(0.42, 0.46, 0.6));
}
vec3 view(vec2 at) {
  vec3 d = normalize(vec3(at.x * 0.62, at.y * 0.62 + 0.02, 1.0));
  float way = reach(eye, d, 60.0), toSea = d.y < 0.0 ? -eye.y / d.y : -1.0;
  if (toSea > 0.0 && (way < 0.0 || toSea < way)) {
    vec3 p = eye + d * toSea;
    vec2 swell = vec2(clouds(p.xz * vec2(5.0, 14.0)), clouds(p.xz * vec2(5.0, 14.0) + 9.0)) - 0.5;
    vec3 n = normalize(vec3(swell.x * 0.16, 1.0, swell.y * 0.3)), r = reflect(d, n);
    r.y = abs(r.y);
    float back = reach(p + vec3(0, 0.01, 0), r, 30.0);
    vec3 mirror = back > 0.0 ? haze(land(p + r * back, r, back + toSea), back + toSea, d) : sky(r);
    vec3 water = mix(vec3(0.02, 0.06, 0.08), min(mirror, vec3(4)), 0.08 + 0.9 * pow(1.0 - max(dot(-d, n), 0.0), 4.0));
    return haze(water, toSea * 0.85, d);
  }
  return way > 0.0 ? haze(land(eye + d * way, d, way), way, d) : sky(d);
}
vec3 look(vec2 at) {
  vec3 color = view(at);
  return pow(color * 0.62, vec3(1.18)) * vec3(1.04, 1.0, 0.98);
}
