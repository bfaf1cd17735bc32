/*
 * Loads a drawing as an image and keeps the marks on it in place. The chosen point, the markup and
 * the dots are held in paper coordinates; `placeDots` converts them to screen positions through
 * the sheet and also serves as the sheet's callback. Taps and the Enter key lead to `choose`,
 * which reports the point to the client. `dispose` must end the use of a view, because the image
 * holds an object URL.
 */
import { callClient } from '../client';
import type { Frame } from '../frame/Frame';
import { loadBytes } from '../load';
import { onTap } from '../taps';
import type { FileView } from '../view';
import type { Dot, Markup } from '../viewerRecords';
import { Sheet, type Size } from './Sheet';
import { sizeOf } from './sizeOf';

/** Shows a drawing, on which places can be marked and selected. */
export class DrawingView implements FileView {
  private readonly sheet: Sheet;
  /**
   * The place chosen last, until a dot with the same coordinates arrives.
   */
  private point?: { x: number; y: number };
  private markup?: Markup;

  /**
   * Returns a function instead of a view, so the stage keeps its content until the caller runs it.
   */
  static async load(frame: Frame, folder: URL, url: string, name: string, placesPoints: boolean) {
    const content = await loadBytes(folder, url, (bytes) => frame.showProgress(bytes));
    frame.showOpening();
    const picture = new Image();
    // As an image, an SVG file cannot run scripts.
    picture.src = URL.createObjectURL(new Blob([content], { type: 'image/svg+xml' }));
    picture.alt = name;
    picture.draggable = false;
    await picture.decode();
    // Only the first 10,000 bytes are searched for a size. The fallback needs the decoded image,
    // whose natural size is known by now.
    const size = sizeOf(new TextDecoder().decode(content.slice(0, 10_000))) ?? {
      width: picture.naturalWidth,
      height: picture.naturalHeight,
    };
    return () => new DrawingView(frame, picture, size, placesPoints);
  }

  constructor(
    private readonly frame: Frame,
    private readonly picture: HTMLImageElement,
    size: Size,
    placesPoints: boolean,
  ) {
    const table = document.createElement('div');
    frame.stage.replaceChildren(table);
    this.sheet = new Sheet(table, picture, size, () => this.placeDots());
    if (!placesPoints) return;
    onTap(table, (x, y) => this.choose(x, y));
    // Enter chooses the middle of the visible area, so a point can be set without a pointer.
    table.addEventListener('keydown', ({ key }) => {
      if (key === 'Enter') this.choose(table.clientWidth / 2, table.clientHeight / 2);
    });
  }

  private choose(x: number, y: number): void {
    const point = this.sheet.onPaper(x, y);
    // Rounds to tenths, so 12.345 becomes 12.3. The rounded numbers are both kept and sent, which
    // lets `showDots` recognise them later.
    this.point = { x: Math.round(point.x * 10) / 10, y: Math.round(point.y * 10) / 10 };
    this.sheet.focus = this.point;
    this.placeDots();
    callClient('getPositionInfo', { drawingPositionX: this.point.x, drawingPositionY: this.point.y });
  }

  private placeDots(): void {
    // Dots without numeric coordinates get no position. Testing the type keeps 0 valid.
    const locate = ({ drawingPositionX: x, drawingPositionY: y }: Dot) =>
      typeof x === 'number' && typeof y === 'number' ? this.sheet.onScreen(x, y) : undefined;
    this.frame.dots.place(locate);
    this.frame.note.place(this.markup && locate(this.markup));
    this.frame.pin.place(this.point && this.sheet.onScreen(this.point.x, this.point.y));
  }

  showMarkup(markup: Markup): void {
    const { drawingPositionX: x, drawingPositionY: y, text } = markup;
    // A markup without a place is ignored, and the previous one stays.
    if (typeof x !== 'number' || typeof y !== 'number') return;
    this.markup = markup;
    this.frame.note.write(text);
    this.sheet.showPlace(x, y);
  }

  showDots(dots: Dot[]): void {
    this.frame.dots.show(dots, (crowd) =>
      this.sheet.comeNearer(crowd.map(({ drawingPositionX: x = 0, drawingPositionY: y = 0 }) => ({ x, y }))),
    );
    const { point } = this;
    // The comparison is exact, so it relies on the dot having the same rounded numbers that
    // `choose` sent.
    if (point && dots.some(({ drawingPositionX: x, drawingPositionY: y }) => x === point.x && y === point.y)) {
      // The new record now has its own mark at this place.
      this.point = undefined;
      // Without coordinates, this message tells the client that no point is chosen any more.
      callClient('getPositionInfo', {});
    }
    const wanted = dots.find(({ selected }) => selected);
    if (wanted) this.sheet.showPlace(wanted.drawingPositionX ?? 0, wanted.drawingPositionY ?? 0);
    this.placeDots();
  }

  goHome(): void {
    this.sheet.fit();
  }

  dispose(): void {
    this.sheet.dispose();
    // The browser keeps the image data in memory until its URL is revoked.
    URL.revokeObjectURL(this.picture.src);
  }
}
