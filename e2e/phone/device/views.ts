// What the system does with views: layout, loading of pictures, and drawing. One point has two pixels.
import type { Component, ReactNode } from 'react';
import type { Disk } from './disk';
import type { Pictures } from './pictures';

interface Props {
  style?: unknown;
  source?: { uri?: string };
  children?: ReactNode;
  onLayout?: (event: object) => void;
  onLoad?: (event: object) => void;
  onError?: (event: object) => void;
}

type Style = { width?: number; height?: number };
type View = new (props: Props) => Component<Props>;

const PIXELS = 2;
const SCREEN = { width: 390, height: 844 };

/**
 * Flattens nested style lists and skips false or null entries. Later entries win: [{ width: 10 },
 * [false, { width: 20 }]] gives width 20.
 */
const styleOf = (style: unknown): Style => Object.assign({}, ...[style].flat(9).filter(Boolean));

/**
 * There is no real layout. A side that is missing or given as a string such as '50%' counts as the
 * full side of the screen.
 */
const sizeOf = ({ style }: Props) => {
  const { width, height } = styleOf(style);
  return {
    width: typeof width === 'number' ? width : SCREEN.width,
    height: typeof height === 'number' ? height : SCREEN.height,
  };
};

/** The addresses of all pictures in a view. */
const picturesIn = (node: unknown): string[] => {
  // Walks the elements as they were passed as children. A picture that a component creates in its
  // own render is not found.
  if (Array.isArray(node)) return node.flatMap(picturesIn);
  const { props } = (node ?? {}) as { props?: Props };
  if (!props) return [];
  return [...(props.source?.uri ? [props.source.uri] : []), ...picturesIn(props.children)];
};

export const makeViews = (platform: 'android' | 'ios', disk: Disk, pictures: Pictures) => {
  // A handle is the position in this list plus one, so 0 is never given out.
  const handles: Component<Props>[] = [];

  // Takes the real preset even where a test replaces that module.
  const preset = (name: string): View => jest.requireActual(`@react-native/jest-preset/jest/mocks/${name}`).default;

  // A function, so the preset is loaded when the class is asked for and not when `makeViews` runs.
  const laidOut = () =>
    class extends preset('View') {
      componentDidMount() {
        const { onLayout } = this.props;
        const layout = { x: 0, y: 0, ...sizeOf(this.props) };
        // Layout is reported once, after mounting; later changes of the style report nothing.
        // `persist` exists for handlers that call it on the event.
        if (onLayout) setImmediate(() => onLayout({ nativeEvent: { layout }, persist: () => undefined }));
      }

      measureInWindow(tell: (x: number, y: number, width: number, height: number) => void) {
        const { width, height } = sizeOf(this.props);
        setImmediate(() => tell(0, 0, width, height));
      }
    };

  const loaded = () =>
    class extends preset('Image') {
      componentDidMount() {
        const { source, onLoad, onError } = this.props;
        const uri = source?.uri;
        // Addresses that are not local files get neither event, and without a handler the file is
        // not read.
        if (!uri?.startsWith('file:') || !(onLoad || onError)) return;
        setImmediate(() => {
          try {
            // `sizeOf` throws for a missing file or one that is no picture, which leads to
            // `onError`.
            const source = { uri, ...pictures.sizeOf(uri) };
            onLoad?.({ nativeEvent: { source } });
          } catch (error) {
            onError?.({ nativeEvent: { error: (error as Error).message } });
          }
        });
      }
    };

  return {
    laidOut,
    loaded,
    // `push` returns the new length, which is the handle. Asking twice for one view gives two
    // handles, and both lead to it.
    findNodeHandle: (view: Component<Props> | null) => (view ? handles.push(view) : null),
    /** On iOS the given size is in points, and the picture has twice as many pixels. On Android it is in pixels. */
    RNViewShot: {
      captureRef: async (handle: number, { width, height }: Style) => {
        const { props } = handles[handle - 1]!;
        const own = sizeOf(props);
        const given = platform === 'ios' ? PIXELS : 1;
        // A width of 100 gives 200 pixels on iOS and 100 on Android. Without a width, a view as
        // wide as the screen gives 390 * 2 = 780 on both.
        const size = {
          width: width ? width * given : own.width * PIXELS,
          height: height ? height * given : own.height * PIXELS,
        };
        // The snapshot's description includes the text of each picture found inside the view, so a
        // test can tell what was captured.
        const drawn = picturesIn(props.children).map(disk.read);
        return pictures.draw(size, 'ReactNative-snapshot', `of ${drawn.map((one) => `(${one})`).join('')}`);
      },
      releaseCapture: () => undefined,
    },
  };
};
