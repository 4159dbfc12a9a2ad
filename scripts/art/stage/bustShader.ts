/**
 * A person as a signed distance field. 1 unit is about 10 cm, the eyes are at y = 0, and the face looks along +z.
 * `place` converts to picture coordinates, in which the directions of the lights are given.
 */
export const placeSource = `
uniform vec4 turn;      // yaw, pitch, roll of the whole person, yaw of the head alone
uniform vec4 at;        // x, y in the picture, size, tilt of the head alone
uniform vec3 camera;    // x, y, half width
uniform vec2 resolution;
mat3 turned(vec3 a) {
  float cy = cos(a.x), sy = sin(a.x), cp = cos(a.y), sp = sin(a.y), cr = cos(a.z), sr = sin(a.z);
  return mat3(cr, sr, 0, -sr, cr, 0, 0, 0, 1) * mat3(1, 0, 0, 0, cp, sp, 0, -sp, cp) * mat3(cy, 0, -sy, 0, 1, 0, sy, 0, cy);
}
float neckBend(float y) { return smoothstep(-1.85, -1.1, y); }
const vec3 pivot = vec3(0., -1.15, -.2);
// Raises the shoulders of the distance field below.
float raised(float y) { return .30 * smoothstep(-1.0, -1.75, y); }
`

/**
 * `map` returns the distance to the nearest surface in x and its material in y. `closer` replaces
 * a part only if the new one is strictly nearer, so on a tie the earlier part wins. `smin` melts
 * two parts together over the range `k`: where both are equally far, the result is `k / 4` less,
 * such as 0.075 for a `k` of 0.3. Most parts are written for one side and mirrored through `b`
 * (body) and `q` (head). These use `sqrt(x * x + .0004)` in place of `abs`, which rounds the
 * crease in the middle.
 */
export const bustSource = `#version 300 es
precision highp float;
out vec4 color;
${placeSource}
uniform float male, lids, outfit, crown;
uniform vec3 metal, skin, lipColor, eyeColor, hairColor, cloth, cloth2, tieColor;
uniform vec3 keyDirection, rimDirection, keyLight, rimLight, fillLight;

float smin(float a, float b, float k) { float h = max(k - abs(a - b), 0.) / k; return min(a, b) - h * h * k * .25; }
float smax(float a, float b, float k) { return -smin(-a, -b, k); }
float ell(vec3 p, vec3 r) { float a = length(p / r), b = length(p / (r * r)); return a * (a - 1.) / b; }
float cap(vec3 p, vec3 a, vec3 b, float ra, float rb) {
  vec3 pa = p - a, ba = b - a; float h = clamp(dot(pa, ba) / dot(ba, ba), 0., 1.);
  return length(pa - ba * h) - mix(ra, rb, h);
}
#define eyeAt vec3(.300, -.005, .560 + .020 * male)
#define eyeSize (1.24 - .18 * male)
float lidTop(float x) { return lids * (.100 - .018 * male - .90 * (x + .012) * (x + .012)) - (1. - lids) * (.060 - .80 * x * x); }
float lift(float x) { return .03 * x + .375 * x * x; }
float mouthLine(vec3 q) { return q.y + .724 - .05 * q.x - lift(q.x) + .014 * cos(q.x * 24.) * smoothstep(.16, .0, q.x); }
float lips(vec3 q) {
  float bow = .016 * cos(q.x * 24.) * smoothstep(.16, .0, q.x), up = lift(q.x);
  float depth = q.z - .868 + .80 * q.x * q.x;
  float upper = ell(vec3(q.x, q.y + .673 + bow * .6 - .05 * q.x - up, depth), vec3(.215, .046 - .012 * male, .046));
  float lower = ell(vec3(q.x, q.y + .773 - .10 * q.x * q.x - up, depth + .006), vec3(.188, .058 - .012 * male, .048));
  return min(upper, lower);
}
float head(vec3 p, vec3 q) {
  float m = male;
  float d = ell(p - vec3(0, .33, -.12), vec3(.75, .79, .93));
  d = smin(d, ell(p - vec3(0, -.20, .16), vec3(.63 + .02 * m, .82, .65)), .3);
  d = smin(d, ell(p - vec3(0, -.62, .27), vec3(.40 + .07 * m, .45, .49)), .25);
  d = smin(d, ell(p - vec3(0, -1.0, .64), vec3(.12 + .08 * m, .125 + .02 * m, .14)), .22);
  d = smin(d, length(q - vec3(.35 + .09 * m, -.50 - .07 * m, .06)) - .12 - .01 * m, .34);
  d = smin(d, ell(q - vec3(.37, -.17, .54), vec3(.18, .12, .17)), .24);
  d = smin(d, cap(q, vec3(.10, .14, .77), vec3(.46, .17, .55), .055 + .022 * m, .05), .14);
  d = smax(d, -ell(q - vec3(.30, .0, .88), vec3(.21, .115, .14)), .13);
  float nose = cap(p, vec3(0, .12, .77), vec3(0, -.36, .935 + .04 * m), .045 + .017 * m, .054 + .020 * m);
  nose = smin(nose, ell(p - vec3(0, -.27, .80), vec3(.082 + .018 * m, .26, .135)), .08);
  d = smin(d, nose, .10);
  d = smin(d, length(p - vec3(0, -.385, .950 + .042 * m)) - .064 - .018 * m, .06);
  d = smin(d, ell(q - vec3(.078 + .022 * m, -.430, .872 + .008 * m), vec3(.054, .053, .085)), .06);
  d = smax(d, -ell(q - vec3(.047, -.495, .93), vec3(.025, .027, .045)), .03);
  d = smin(d, ell(p - vec3(0, -.72, .73), vec3(.25, .20, .15)), .18);
  d = smax(d, -cap(p, vec3(0, -.54, .955), vec3(0, -.62, .955), .018, .02), .05);
  d = smin(d, lips(q), .05);
  d = smax(d, -max(abs(mouthLine(q)) + .001, max(q.x - .215, .70 - p.z)), .014);
  d = smax(d, -(length(q - vec3(.235, -.6925, .835)) - .006), .07);
  vec3 e = q - eyeAt;
  float opening = max(e.y - lidTop(e.x), -.062 + .80 * e.x * e.x - e.y);
  float lid = max(smax(length(e) - .181 * eyeSize, -opening, .012), .02 - e.z);
  d = smin(d, lid, .03);
  d = smax(d, -max(abs(length(e.xy * vec2(.72, 1.) - vec2(0, -.02)) - .135) - .004, max(-e.y, .08 - e.z)), .02);
  vec3 w = q - vec3(.745, -.10, -.10); w.xz = mat2(.9, .43, -.43, .9) * w.xz;
  float ear = smax(ell(w, vec3(.045, .20, .115)), -ell(w - vec3(.05, .02, .01), vec3(.05, .13, .07)), .03);
  return smin(d, ear, .05);
}
float neck(vec3 p, vec3 q) {
  float d = cap(p, vec3(0, -.55, -.20), vec3(0, -1.75, -.36), .355 + .085 * male, .37 + .12 * male);
  d = smin(d, cap(q, vec3(.33, -.5, -.15), vec3(.07, -1.68, .06), .06, .06), .12);
  return male > .5 ? smin(d, length(p - vec3(0, -1.22, .13)) - .07, .12) : d;
}
float torso(vec3 p, vec3 q) {
  float m = male;
  float d = cap(q, vec3(.2, -1.80, -.40), vec3(1.42 + .16 * m, -2.18 - .04 * m, -.42), .24 + .05 * m, .31 + .08 * m);
  d = smin(d, cap(q, vec3(1.44 + .16 * m, -2.24, -.42), vec3(1.60 + .12 * m, -5., -.3), .30 + .08 * m, .27 + .08 * m), .25);
  d = smin(d, ell(p - vec3(0, -3.1, -.28), vec3(1.12 + .45 * m, 1.55, .55 + .12 * m)), .35);
  if (m < .5) d = smin(d, ell(q - vec3(.44, -3.05, .02), vec3(.42, .46, .32)), .5);
  else d = smin(d, ell(q - vec3(.60, -2.75, .06), vec3(.70, .50, .30)), .45);
  return smin(d, cap(q, vec3(.1, -1.76, .10), vec3(1.15, -1.92, -.16), .045, .05), .12);
}
// Materials: 0 skin, 1 eye, 2 cloth, 3 second cloth, 4 metal, 5 tie and hat, 6 shoes and trousers.
vec2 closer(vec2 a, float d, float material) { return d < a.x ? vec2(d, material) : a; }
float lower(float y) { return y < 0. ? y * mix(1.075, 1., male) : y; }
vec3 bent(vec3 p) {
  float k = neckBend(p.y); p -= pivot;
  float a = -turn.w * k, b = -at.w * k;
  p.xy = mat2(cos(b), sin(b), -sin(b), cos(b)) * p.xy;
  p.xz = mat2(cos(a), -sin(a), sin(a), cos(a)) * p.xz;
  p += pivot;
  p.y = mix(lower(p.y), p.y, smoothstep(-1.0, -1.7, p.y));
  return p;
}
float tall(vec3 q) { // crown
  float around = atan(q.x, q.z + .12), ring = abs(length(vec2(q.x / .80, (q.z + .12) / .97)) - 1.) * .85 - .022;
  float spike = abs(fract(around * 2.5465 * 1.5) - .5) * 2.; // twelve of them
  float top = .70 + .34 * pow(spike, 1.6) * (.75 + .25 * cos(around)) ;
  return max(ring, max(q.y - top, .56 - q.y)) * .6;
}
// Forearms and skirt or legs, which are only visible on distant people.
vec2 below(vec3 raw, vec3 b, vec2 r) {
  float m = male, y = raw.y, side = 1.60 + .12 * m;
  bool isCloak = outfit > 5.5, isGown = isCloak || outfit < 1.5 || (outfit > 3.5 && outfit < 4.5 && m < .5);
  float sleeve = cap(b, vec3(side, -4.9, -.3), vec3(side - .04, -7.5, .15), .30 + .17 * m, .17 + .09 * m);
  r = closer(r, sleeve, outfit < 1.5 ? 0. : 2.);
  r = closer(r, ell(b - vec3(side - .05, -8., .22), vec3(.14, .46, .25)), 0.);
  float hips = smin(ell(raw - vec3(0, -4.9, -.27), vec3(.84 + .26 * m, 2., .58 + .1 * m)), ell(raw - vec3(0, -6.9, -.30), vec3(1.12 - .02 * m, 1.6, .80)), .7);
  if (!isGown && outfit > 4.5) r = closer(r, max(hips - .06, -6.6 - y), 2.);
  else r = closer(r, hips, 2.);
  if (isGown) {
    float k = clamp((-y - (isCloak ? 1.6 : 4.9)) / 11., 0., 1.), wide = isCloak ? mix(1.78, 2.7, k) : mix(.80, 2.35, k * (.62 + .38 * k));
    vec2 at = raw.xz + vec2(0, .3 + 1.3 * k * k);
    float folds = .10 * k * sin(atan(at.x, at.y) * 11.);
    // A cloak hangs from the shoulders.
    float top = isCloak ? y + 1.75 + .35 * at.x * at.x / 3. : y + 4.9, deep = isCloak ? mix(1.75, .95, smoothstep(.0, .6, k)) : .92;
    float skirt = (length(at * vec2(1., deep)) - wide - folds) * (isCloak ? .5 : .8);
    return closer(r, max(isCloak ? smax(skirt, top * .7, .5) : max(skirt, top), -15.9 - y), 2.);
  }
  vec3 knee = vec3(.56, -11.7, -.05), foot = vec3(.60, -15.6, -.45);
  float leg = min(cap(b, vec3(.54, -7.6, -.28), knee, .62, .45), cap(b, knee, foot, .45, .30));
  r = closer(r, smin(leg, hips, .25), outfit > 4.5 ? 6. : 2.);
  r = closer(r, ell(b - foot - vec3(.03, -.25, .35), vec3(.26, .19, .66)), 6.);
  return m > .5 ? closer(r, max(ell(raw - vec3(0, -6.2, -.28), vec3(1.28, 4.2, .88)), -8.4 - y), 2.) : r;
}
vec2 map(vec3 raw) {
  raw.y -= raised(raw.y);
  vec3 b = vec3(sqrt(raw.x * raw.x + .0004), raw.yz), p = bent(raw), q = vec3(sqrt(p.x * p.x + .0004), p.yz);
  // Head and body are expensive to compute. Far away from them, use a simple shape around them.
  float around = length(p + vec3(0, 0, .05)) - 1.42, above = raw.y + 1.05;
  bool isFar = above > .5;
  float body = isFar ? above : torso(raw, b), nk = neck(p, q);
  vec2 r = vec2(smin(around > .4 ? around : head(p, q), smin(nk, body, .3), .10), 0.);
  if (around < .4) r = closer(r, length(q - eyeAt) - .163 * eyeSize, 1.);
  if (crown > 1.5) { // a wide hat, tipped over one eye
    vec3 w = p - vec3(0, .66, -.10); w.xy = mat2(.985, .174, -.174, .985) * w.xy; w.yz = mat2(.985, -.174, .174, .985) * w.yz;
    float brim = ell(w + vec3(0, .10 * dot(w.xz, w.xz) * .35, 0), vec3(1.62, .045, 1.55));
    r = closer(r, smin(brim, max(ell(w, vec3(.86, .78, .98)), -w.y), .06) * .8, 5.);
  } else if (crown > .5) r = closer(r, tall(p), 4.);
  if (isFar) return r;
  if (raw.y < (outfit > 5.5 ? -1.4 : -4.2)) r = below(raw, b, r);
  float x = b.x, y = raw.y, front = step(0., raw.z);
  if (outfit < .5) return r;
  if (outfit < 1.5) { // evening dress: bare shoulders, heart-shaped neckline
    float line = -2.62 + .10 * cos(min(x, 1.2) * 4.2) * front;
    r = closer(r, max(body - .03, max(max(y - line, x - 1.16), -y - 6.)), 2.);
  } else if (outfit < 3.5) { // jacket over a shirt, which is open or has a tie
    bool tie = outfit < 2.5;
    float v = (tie ? .46 : .56) * smoothstep(-3.7, -1.62, y), edge = x - v, open = tie ? 0. : .30 * smoothstep(-2.9, -1.5, y);
    float shirt = smin(body - .05, nk - .05, .10);
    r = closer(r, max(shirt, max(y + 1.40 + .16 * front * smoothstep(.4, .0, x), (open - x) * front)), 3.);
    float collar = abs(nk - .06 - .13 * smoothstep(-1.38, -1.78, y)) - .018, leaf = open * 1.05 + .02 + .62 * max(-1.46 - y, 0.);
    r = closer(r, max(collar, max(max(y + 1.32 + .14 * front * smoothstep(.35, .0, x), -1.80 - y + .25 * max(.3 - x, 0.)), (leaf - x) * front)), 3.);
    float lapel = .035 * smoothstep(.34, .31, edge) * front * smoothstep(-1.96, -2.02, y + x * .30);
    float jacket = max(smin(body - .11, nk - .13, .2) - lapel, max(y + 1.46 + .9 * max(.55 - x, 0.) * front, -edge * front));
    r = closer(r, jacket, 2.);
    if (tie) {
      r = closer(r, max(body - .085, max(x - .075 - .07 * smoothstep(-1.9, -3.4, y), max(y + 1.66, -raw.z))), 5.);
      r = closer(r, ell(raw - vec3(0, -1.63, .19), vec3(.085, .10, .08)), 5.);
    }
  } else if (outfit < 4.5) { // high collar and cravat
    r = closer(r, max(smin(body - .10, nk - .13, .15), max(y + 1.20 + .25 * smoothstep(.35, .0, x) * front, -(x - .26 * smoothstep(-3.6, -1.3, y)) * front - (1. - front))), 2.);
    r = closer(r, max(smin(body - .07, nk - .08, .2) + .018 * sin(y * 26. + x * 9.), max(y + 1.30, -raw.z)), 3.);
  } else if (outfit < 5.5) { // pullover
    r = closer(r, max(smin(body - .08, nk - .07, .2) - .006 * sin(atan(raw.x, raw.z) * 90.) * step(-1.78, y), y + 1.52 + .12 * front * smoothstep(.4, 0., x)), 2.);
  } else { // cloak, closed by a clasp
    float fold = .035 * sin(atan(raw.x, raw.z + .4) * 17.) * smoothstep(-1.9, -3., y);
    r = closer(r, max(smin(body - .17, nk - .16, .35) + fold, max(y + 1.35 + .35 * front * smoothstep(.5, .0, x), -(x - .16 * smoothstep(-2.0, -4.2, y)) * front - (1. - front))), 2.);
    r = closer(r, max(body - .05, y + 1.95), 3.);
    r = closer(r, ell(raw - vec3(0, -1.98, .42), vec3(.13, .13, .06)), 4.);
  }
  return r;
}
vec3 normalAt(vec3 p) {
  vec2 e = vec2(.0015, -.0015);
  return normalize(e.xyy * map(p + e.xyy).x + e.yyx * map(p + e.yyx).x + e.yxy * map(p + e.yxy).x + e.xxx * map(p + e.xxx).x);
}
float shadow(vec3 p, vec3 l, float k) {
  float r = 1., t = .03;
  for (int i = 0; i < 56; i++) { float h = map(p + l * t).x; r = min(r, k * h / t); t += clamp(h * .7, .015, .14); if (r < .01 || t > 2.6) break; }
  r = clamp(r, 0., 1.); return r * r * (3. - 2. * r);
}
float occlusion(vec3 p, vec3 n) {
  float s = 0., w = 1.;
  for (int i = 1; i < 6; i++) { float h = .05 * float(i); s += (h - map(p + n * h).x) * w; w *= .75; }
  return clamp(1. - 1.6 * s, 0., 1.);
}
float shine(vec3 n, vec3 l, vec3 v, float g) { return pow(max(dot(n, normalize(l + v)), 0.), g) * (g + 8.) / 25.; }
float hairline(float a) {
  float y = mix(.76, .73, smoothstep(0., .45, a)); y = mix(y, .56, smoothstep(.45, .8, a)); y = mix(y, .32, smoothstep(.8, 1.02, a));
  y = mix(y, -.16 * male, smoothstep(1.02, 1.2, a)); y = mix(y, .14, smoothstep(1.42, 1.62, a));
  return mix(mix(y, -.1, smoothstep(1.62, 1.95, a)), -.5, smoothstep(1.95, 2.4, a));
}
void main() {
  vec2 uv = (gl_FragCoord.xy / resolution - .5) * 2. * camera.z * vec2(1., resolution.y / resolution.x) + camera.xy;
  uv = (uv - at.xy) / at.z;
  if (abs(uv.x) > 5. || abs(uv.y) > 18. || (turn.z == 0. && uv.y > 3.)) { color = vec4(0); gl_FragDepth = 1.; return; }
  mat3 R = transpose(turned(turn.xyz));
  vec3 ro = R * vec3(uv * .86, 9.), rd = R * normalize(vec3(uv * .14, -9.)), v = -rd;
  vec3 K = R * normalize(keyDirection), M = R * normalize(rimDirection);
  // The precision depends on the size of a pixel.
  float close = max(.0009, .5 * camera.z / resolution.x / at.z), t = 4.4; vec2 h; bool hit = false;
  for (int i = 0; i < 130; i++) { h = map(ro + rd * t); if (h.x < close) { hit = true; break; } t += h.x * .78; if (t > 13.) break; }
  if (!hit && h.x > 6. * close) { color = vec4(0); gl_FragDepth = 1.; return; }
  vec3 found = ro + rd * t, raw = found, n = normalAt(found);
  gl_FragDepth = clamp((4. - (transpose(R) * raw).z) / 8., 0., 1.);
  raw.y -= raised(raw.y);
  vec3 p = bent(raw), q = vec3(abs(p.x), p.yz), e = q - eyeAt, base = skin;
  float gloss = 24., strength = .10, soft = 1., wet = 0., dull = 1.;
  if (h.y > 5.5) { base = vec3(.02, .022, .03); soft = 0.; }
  else if (h.y > 4.5) { base = tieColor; gloss = 12.; strength = .12; soft = 0.;  }
  else if (h.y > 3.5) { base = metal; gloss = 60.; strength = 1.1; soft = 0.; }
  else if (h.y > 2.5) { base = cloth2; gloss = 10.; strength = .03; soft = 0.; }
  else if (h.y > 1.5) { base = cloth; gloss = outfit < 1.5 ? 18. : 8.; strength = outfit < 1.5 ? .35 : .04; soft = 0.; }
  else if (h.y > .5) {
    vec3 g = normalize(e); float r = length(g.xy - vec2(0., .03));
    base = mix(vec3(.015), mix(eyeColor * (1.2 - 1.6 * abs(r - .33)), vec3(.30, .28, .27), smoothstep(.50, .56, r)), smoothstep(.20, .24, r));
    base *= smoothstep(.0, .05, lidTop(e.x) - e.y + .012);
    gloss = 260.; strength = .8; soft = 0.; wet = 1.;
  } else {
    float lip = smoothstep(.020, .004, lips(q)) * step(.6, p.z);
    base = mix(base, male > .5 ? skin * vec3(.83, .66, .60) : lipColor, lip * (male > .5 ? .7 : .8));
    strength = mix(strength, .16, lip); gloss = mix(gloss, 60., lip);
    base = mix(base, base * vec3(1.02, .72, .68), (1. - male) * .8 * smoothstep(.26, .05, length(q - vec3(.42, -.24, .62))));
    float line = hairline(atan(q.x, p.z)), under = smoothstep(line - .04, line + .04, p.y) * step(-1., p.y);
    base = mix(base * mix(1., .70, smoothstep(line - .25, line, p.y) * step(-.6, p.y)), hairColor * .5, under);
    dull = 1. - under;
    float bx = clamp((q.x - .12) / .40, 0., 1.), by = .186 + .050 * sin(bx * 2.4) - .035 * male - .02 * bx;
    float thick = (.042 + .014 * male) * (1. - .70 * bx) * mix(.62, 1., smoothstep(.0, .35, bx)) * smoothstep(.10, .16, q.x) * smoothstep(.55, .48, q.x);
    float brow = smoothstep(thick + .012, thick - .012, abs(q.y - by)) * step(.3, q.z) * step(.002, thick);
    base = mix(base, hairColor * .25, brow * .92);
    float top = lidTop(e.x), onLid = smoothstep(.25, .23, length(e)) * step(abs(e.x), .20);
    base = mix(base, vec3(.012), smoothstep(.040, .008, abs(e.y - top - .010)) * onLid * (male > .5 ? .55 : 1.));
    if (male < .5) base = mix(base, base * vec3(.55, .42, .40), smoothstep(.13, .02, e.y - top) * step(top, e.y) * smoothstep(.25, .19, length(e)) * .9);
  }
  float a = occlusion(found, n), dk = dot(n, K), s = dk > -.18 ? shadow(found + n * .01, K, 9.) : 0.;
  float wrap = clamp((dk + .18) / 1.18, 0., 1.);
  vec3 light = keyLight * mix(vec3(max(dk, 0.)), mix(wrap * vec3(1., .45, .30), vec3(max(dk, 0.)), .72), soft) * mix(s, 1., .04);
  float dm = max(dot(n, M), 0.), sm = dm > 0. ? shadow(found + n * .01, M, 7.) : 0., edge = pow(1. - max(dot(n, v), 0.), 3.);
  vec3 c = base * (light + rimLight * dm * sm + fillLight * a * (.65 + .35 * n.y));
  c += dull * (keyLight * s * step(0., dk) * strength * shine(n, K, v, gloss) + rimLight * sm * (strength * shine(n, M, v, gloss) + .5 * edge * dm));
  // In close-ups, the light fades below the chest.
  if (at.z > .2) c *= mix(.02, 1., smoothstep(-3.2, -1.5, raw.y));
  c *= mix(.5, 1., a);
  if (wet > .5) { vec3 g = normalize(e * vec3(sign(p.x), 1., 1.)); c += (keyLight * .5 + fillLight) * smoothstep(.085, .05, length(g.xy - vec2(-.16, .20))) * lids; }
  c = c * (2.51 * c + .03) / (c * (2.43 * c + .59) + .14);
  color = vec4(pow(c, vec3(1. / 2.2)), 1.);
}`

/**
 * Places hair on the body that the other shader finds by rays, so both must agree. The ray crosses
 * depth z at `1 - 0.14 / 9 * z` of its picture position; dividing by `1 - .01556 * p.z` is the
 * inverse of that. The clip depth `(4 - z) / 8 * 2 - 1` becomes `(4 - z) / 8` in the depth buffer:
 * z = 1 gives -0.25 here and 0.375 there, as in the body. The last component stays 1, because the
 * perspective is already in `seen`.
 */
export const hairVertexSource = `#version 300 es
precision highp float;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 along;
layout(location = 2) in vec2 tone;
${placeSource}
uniform vec3 hairColor, keyDirection, rimDirection, keyLight, rimLight, fillLight;
out vec3 shade;
vec3 bend(vec3 p, vec3 origin, float k) {
  float a = turn.w * k, b = at.w * k; p -= origin;
  p.xz = mat2(cos(a), -sin(a), sin(a), cos(a)) * p.xz;
  p.xy = mat2(cos(b), sin(b), -sin(b), cos(b)) * p.xy;
  return p + origin;
}
void main() {
  mat3 R = turned(turn.xyz); float k = neckBend(position.y);
  vec3 place = position + vec3(0., raised(position.y), 0.);
  vec3 bentAt = bend(place, pivot, k), p = R * bentAt, T = normalize(R * bend(along, vec3(0), k));
  vec2 seen = p.xy / (1. - .01556 * p.z) * at.z + at.xy;
  vec2 clip = (seen - camera.xy) / camera.z * vec2(1., resolution.x / resolution.y);
  gl_Position = vec4(clip, (4. - p.z) / 8. * 2. - 1., 1.);
  vec3 core = vec3(0., clamp(place.y, -1.6, .34), -.15), N = normalize(R * bend(place - core, vec3(0), k)), V = vec3(0, 0, 1), c = fillLight * hairColor;
  for (int i = 0; i < 2; i++) {
    vec3 L = normalize(i == 0 ? keyDirection : rimDirection), light = i == 0 ? keyLight : rimLight;
    float tl = dot(T, L), th = dot(T, normalize(L + V)), w = clamp((dot(N, L) + .35) / 1.35, 0., 1.);
    float first = pow(sqrt(max(0., 1. - th * th)), 70.), second = pow(sqrt(max(0., 1. - (th + .12) * (th + .12))), 18.);
    float through = i == 1 ? .35 * pow(1. - abs(N.z), 3.) : 0.;
    c += light * w * w * (hairColor * sqrt(max(0., 1. - tl * tl)) * 1.1 + first * (i == 0 ? .02 + .3 * min(hairColor.g, .2) : .02) + second * .55 * hairColor + through * (hairColor + .08));
  }
  c *= tone.x * (at.z > .2 ? mix(.15, 1., smoothstep(-3.2, -1.5, place.y)) : 1.);
  c = c * (2.51 * c + .03) / (c * (2.43 * c + .59) + .14);
  shade = pow(c, vec3(1. / 2.2));
}`

/**
 * Only passes on the colour that the vertex shader computed, blended between the vertices, so the
 * cost of the lighting depends on the number of vertices and not of pixels. It is opaque and
 * writes no depth of its own; the depth from `gl_Position` already fits the body. `shade` must
 * keep the name and type it has in the vertex shader, or the two do not link.
 */
export const hairFragmentSource = `#version 300 es
precision highp float;
in vec3 shade;
out vec4 color;
void main() { color = vec4(shade, 1.); }`
