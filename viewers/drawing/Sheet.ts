import { t } from '../language/texts';

interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

const margin = 12;
/** Maximum zoom, relative to the size at which the whole drawing is visible. */
const nearest = 40;

// `Math.min(...values)` fails for very long lists.
const min = (values: readonly number[]) => values.reduce((least, value) => Math.min(least, value));
const max = (values: readonly number[]) => values.reduce((most, value) => Math.max(most, value));

/** A large picture that is moved by fingers, mouse or keys. It moves as a whole, which is fast for any content. */
export class Sheet {
  private scale = 1;
  private offset: Point = { x: 0, y: 0 };
  private readonly fingers = new Map<number, Point>();
  private readonly watcher = new ResizeObserver(() => this.resize());
  /** The user has not moved the picture yet, so it adapts to the window's size. */
  private isHome = true;
  /** Size of the stage at the last layout. */
  private window: Size = { width: 0, height: 0 };
  /** A place that the user has opened or touched. It stays visible when the device is rotated. */
  focus?: Point;

  constructor(
    /** Contains the picture. */
    private readonly stage: HTMLElement,
    private readonly picture: HTMLImageElement,
    /** In the units that records use for places. */
    private readonly size: Size,
    private readonly onMove: () => void,
  ) {
    picture.className = 'sheet';
    picture.style.width = `${size.width}px`;
    picture.style.height = `${size.height}px`;
    stage.replaceChildren(picture);
    stage.className = 'table';
    stage.tabIndex = 0;
    stage.setAttribute('role', 'application');
    stage.setAttribute('aria-label', t('{{name}}，方向键移动，加减键缩放', { name: picture.alt }));
    stage.addEventListener('pointerdown', (event) => this.touch(event));
    stage.addEventListener('pointermove', (event) => this.drag(event));
    for (const end of ['pointerup', 'pointercancel'] as const) {
      stage.addEventListener(end, (event) => this.release(event));
    }
    stage.addEventListener('wheel', (event) => this.turn(event), { passive: false });
    stage.addEventListener('keydown', (event) => this.press(event));
    this.watcher.observe(stage);
    this.window = { width: stage.clientWidth, height: stage.clientHeight };
    this.fit();
  }

  private get whole(): number {
    const { clientWidth, clientHeight } = this.stage;
    const { width, height } = this.size;
    return Math.min((clientWidth - 2 * margin) / width, (clientHeight - 2 * margin) / height);
  }

  private resize(): void {
    const { width, height } = this.window;
    const { clientWidth, clientHeight } = this.stage;
    // The page is hidden by another one.
    if (!clientWidth || !clientHeight) return;
    this.window = { width: clientWidth, height: clientHeight };
    if (this.isHome) this.fit();
    if (this.isHome || !width || !height) return;
    const middle = { x: width / 2, y: height / 2 };
    const focus = this.focus && this.onScreen(this.focus.x, this.focus.y);
    const isInSight = focus && focus.x > 0 && focus.y > 0 && focus.x < width && focus.y < height;
    const { x, y } = isInSight ? focus : middle;
    this.shift((x * clientWidth) / width - x, (y * clientHeight) / height - y);
  }

  fit(): void {
    this.isHome = true;
    this.center(this.size.width / 2, this.size.height / 2, this.whole);
  }

  private center(x: number, y: number, scale: number): void {
    this.scale = scale;
    this.offset = { x: this.stage.clientWidth / 2 - x * scale, y: this.stage.clientHeight / 2 - y * scale };
    this.move();
  }

  /** Zooms in on a place until its surroundings are readable. */
  showPlace(x: number, y: number): void {
    this.isHome = false;
    this.focus = { x, y };
    this.center(x, y, this.whole * 2.2);
  }

  /** Zooms in on several places as far as the window allows. Returns false if this would not separate them. */
  comeNearer(points: readonly Point[]): boolean {
    const [across, down] = [points.map(({ x }) => x), points.map(({ y }) => y)];
    const [left, right, top, bottom] = [min(across), max(across), min(down), max(down)];
    const { clientWidth, clientHeight } = this.stage;
    const wanted = 0.7 * Math.min(clientWidth / (right - left || 1), clientHeight / (bottom - top || 1));
    const scale = Math.min(wanted, this.whole * nearest);
    if ((right === left && bottom === top) || scale <= this.scale * 1.05) return false;
    this.isHome = false;
    this.center((left + right) / 2, (top + bottom) / 2, scale);
    return true;
  }

  private move(): void {
    this.picture.style.transform = `translate(${this.offset.x}px, ${this.offset.y}px) scale(${this.scale})`;
    this.onMove();
  }

  onScreen = (x: number, y: number): Point => ({
    x: this.offset.x + x * this.scale,
    y: this.offset.y + y * this.scale,
  });

  onPaper = (x: number, y: number): Point => ({
    x: (x - this.offset.x) / this.scale,
    y: (y - this.offset.y) / this.scale,
  });

  private zoom(factor: number, x: number, y: number): void {
    const scale = Math.min(Math.max(this.scale * factor, this.whole * 0.5), this.whole * nearest);
    const held = this.onPaper(x, y);
    this.scale = scale;
    this.offset = { x: x - held.x * scale, y: y - held.y * scale };
    this.isHome = false;
    this.move();
  }

  private shift(x: number, y: number): void {
    this.offset = { x: this.offset.x + x, y: this.offset.y + y };
    this.isHome = false;
    this.move();
  }

  private inStage({ clientX, clientY }: MouseEvent): Point {
    const { left, top } = this.stage.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  }

  private touch(event: PointerEvent): void {
    this.fingers.set(event.pointerId, this.inStage(event));
    this.stage.setPointerCapture(event.pointerId);
    this.picture.style.willChange = 'transform';
  }

  private drag(event: PointerEvent): void {
    const former = this.fingers.get(event.pointerId);
    if (!former) return;
    const now = this.inStage(event);
    const other = [...this.fingers].find(([id]) => id !== event.pointerId)?.[1];
    this.fingers.set(event.pointerId, now);
    if (!other) {
      this.shift(now.x - former.x, now.y - former.y);
      return;
    }
    const distance = (point: Point) => Math.max(1, Math.hypot(point.x - other.x, point.y - other.y));
    this.shift((now.x - former.x) / 2, (now.y - former.y) / 2);
    this.zoom(distance(now) / distance(former), (now.x + other.x) / 2, (now.y + other.y) / 2);
  }

  private release(event: PointerEvent): void {
    this.fingers.delete(event.pointerId);
    // Lets the browser render the picture again at its new size, so that small text is sharp.
    if (!this.fingers.size) this.picture.style.willChange = '';
  }

  private turn(event: WheelEvent): void {
    event.preventDefault();
    const { x, y } = this.inStage(event);
    this.zoom(Math.exp(-event.deltaY / 500), x, y);
  }

  private press(event: KeyboardEvent): void {
    const { clientWidth: width, clientHeight: height } = this.stage;
    const step = 60;
    const moves: Record<string, () => void> = {
      ArrowLeft: () => this.shift(step, 0),
      ArrowRight: () => this.shift(-step, 0),
      ArrowUp: () => this.shift(0, step),
      ArrowDown: () => this.shift(0, -step),
      '+': () => this.zoom(1.25, width / 2, height / 2),
      '=': () => this.zoom(1.25, width / 2, height / 2),
      '-': () => this.zoom(0.8, width / 2, height / 2),
      Home: () => this.fit(),
    };
    if (!moves[event.key]) return;
    event.preventDefault();
    moves[event.key]?.();
  }

  dispose(): void {
    this.watcher.disconnect();
  }
}
