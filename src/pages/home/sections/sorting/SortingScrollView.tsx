import { createContext, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { ScrollView, type ScrollViewProps, View } from 'react-native';

/** Lets a grid control the scroll view around it while one of its cells is dragged. */
interface Scroller {
  /** Stops normal scrolling. The view then scrolls in steps at its edges; `onStep` returns false to refuse a step. */
  hold(onStep: (distance: number) => boolean): void;
  /** Reports the position of the finger in the window. */
  follow(y: number): void;
  release(): void;
}

export const ScrollerContext = createContext<Scroller | undefined>(undefined);

/** The view scrolls while the finger is within this distance of an edge. */
const edge = 64;
const step = 8;
const interval = 16;

type Props = Pick<ScrollViewProps, 'style' | 'contentContainerStyle'> & { children: ReactNode };

/** A scroll view that scrolls while a cell is dragged near its upper or lower edge. */
export function SortingScrollView({ style, contentContainerStyle, children }: Props) {
  const [isHeld, setHeld] = useState(false);
  const frame = useRef<View>(null);
  const view = useRef<ScrollView>(null);
  const measured = useRef({ offset: 0, content: 0, top: 0, height: 0 });

  const scroller = useMemo((): Scroller => {
    let direction = 0;
    let timer: ReturnType<typeof setInterval> | undefined;
    return {
      hold(onStep) {
        setHeld(true);
        frame.current?.measureInWindow((_x, top, _width, height) => Object.assign(measured.current, { top, height }));
        timer = setInterval(() => {
          const { offset, content, height } = measured.current;
          const next = Math.min(Math.max(offset + direction * step, 0), Math.max(content - height, 0));
          if (next === offset || !onStep(next - offset)) return;
          measured.current.offset = next;
          view.current?.scrollTo({ y: next, animated: false });
        }, interval);
      },
      follow(y) {
        const { top, height } = measured.current;
        direction = y < top + edge ? -1 : y > top + height - edge ? 1 : 0;
      },
      release() {
        clearInterval(timer);
        direction = 0;
        setHeld(false);
      },
    };
  }, []);
  useEffect(() => scroller.release, [scroller]);

  return (
    <ScrollerContext value={scroller}>
      <View ref={frame} style={style}>
        <ScrollView
          ref={view}
          scrollEnabled={!isHeld}
          scrollEventThrottle={16}
          contentContainerStyle={contentContainerStyle}
          onScroll={({ nativeEvent }) => {
            measured.current.offset = nativeEvent.contentOffset.y;
          }}
          onContentSizeChange={(_width, content) => {
            measured.current.content = content;
          }}
        >
          {children}
        </ScrollView>
      </View>
    </ScrollerContext>
  );
}
