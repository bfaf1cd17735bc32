const farthest = 9;
const longest = 600;

/** Calls `tapped` with the position of each tap inside the element. Ignores drags, pinches and long presses. */
export function onTap(element: HTMLElement, tapped: (x: number, y: number) => void): void {
  let start: PointerEvent | undefined;
  let fingers = 0;
  const end = (event: PointerEvent) => {
    fingers = Math.max(0, fingers - 1);
    const begun = start;
    start = undefined;
    if (!begun || event.type === 'pointercancel') return;
    const distance = Math.hypot(event.clientX - begun.clientX, event.clientY - begun.clientY);
    if (distance > farthest || event.timeStamp - begun.timeStamp > longest) return;
    const { left, top } = element.getBoundingClientRect();
    tapped(event.clientX - left, event.clientY - top);
  };
  element.addEventListener('pointerdown', (event) => {
    fingers++;
    start = fingers === 1 && event.button === 0 ? event : undefined;
  });
  element.addEventListener('pointerup', end);
  element.addEventListener('pointercancel', end);
}
