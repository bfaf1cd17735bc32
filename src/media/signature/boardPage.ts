/**
 * The page to sign on. It stores the strokes, because a canvas that is resized, as when the device turns, loses its
 * content and its pen settings.
 */
export const boardPage = `<!doctype html>
<html><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1,maximum-scale=1,user-scalable=no">
<meta name="format-detection" content="telephone=no">
<style>html, body { margin: 0; height: 100%; overflow: hidden; background: #fff; }
canvas { display: block; width: 100%; height: 100%; touch-action: none; }</style></head>
<body><canvas></canvas><script>
var canvas = document.querySelector('canvas');
var pen = canvas.getContext('2d');
var strokes = [];
var stroke = null;
function line(from, to) {
  pen.beginPath();
  pen.moveTo(from.x, from.y);
  pen.lineTo(to.x, to.y);
  pen.stroke();
}
function fit() {
  var scale = window.devicePixelRatio || 1;
  canvas.width = canvas.clientWidth * scale;
  canvas.height = canvas.clientHeight * scale;
  pen.scale(scale, scale);
  pen.lineWidth = 3;
  pen.strokeStyle = '#f00';
  pen.lineJoin = pen.lineCap = 'round';
  strokes.forEach(function (points) {
    for (var i = 1; i < points.length; i += 1) line(points[i - 1], points[i]);
  });
}
// The page may have begun before it had a size, and not every system tells when it gets one.
function follow() {
  if (canvas.width !== Math.floor(canvas.clientWidth * (window.devicePixelRatio || 1))) fit();
}
function down(event) {
  follow();
  stroke = [];
  strokes.push(stroke);
  move(event);
}
function move(event) {
  if (!stroke) return;
  event.preventDefault();
  var touch = event.touches ? event.touches[0] : event;
  var point = { x: touch.pageX, y: touch.pageY };
  if (stroke.length) line(stroke[stroke.length - 1], point);
  stroke.push(point);
}
function up() { stroke = null; }
canvas.addEventListener('touchstart', down, { passive: false });
canvas.addEventListener('touchmove', move, { passive: false });
canvas.addEventListener('touchend', up);
canvas.addEventListener('touchcancel', up);
canvas.addEventListener('mousedown', down);
canvas.addEventListener('mousemove', move);
window.addEventListener('mouseup', up);
window.addEventListener('resize', fit);
fit();
function save() {
  follow();
  window.ReactNativeWebView.postMessage(JSON.stringify({ action: 'save', data: canvas.toDataURL('image/png') }));
}
function clean() {
  strokes = [];
  fit();
}
</script></body></html>`;
