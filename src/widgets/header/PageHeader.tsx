import { type ReactNode, use, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppTheme } from '#/core/theme';
import { color, inColumn, size, column as widths } from '#/core/tokens';
import { BarTint } from './BarItem';
import { BarItems } from './BarItems';
import { HeaderContext } from './headerAction';
import { BelowHeader } from './headerContexts';

interface Props {
  /** A text, or an element instead. */
  title?: ReactNode;
  left?: ReactNode;
  right?: ReactNode;
  /** Number of buttons on each side, if there may be more than one. The title leaves room for them. */
  items?: { left?: number; right?: number };
  /** The sides may be of any width, and the title gets the rest. */
  hasLongSides?: boolean;
  /** Adds the back button if `left` is not given. */
  onBack?: () => void;
  /**
   * Width of the page's content, so that the buttons on the right are above it. Lists of cards set "full" themselves.
   */
  column?: keyof typeof widths | 'full';
  style?: StyleProp<ViewStyle>;
  /** A background colour for this header, for example that of a record's state. Its text is then always white. */
  ground?: string;
}

interface SideProps {
  /** Number of buttons to leave room for. */
  count?: number;
  isLong?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** One side of the header. It is never narrower than its content. */
function Side({ count = 1, isLong, style, children }: SideProps) {
  const [width, setWidth] = useState(0);
  const minWidth = Math.max(count * size.target, width);
  return (
    <View style={[styles.side, isLong ? styles.long : { minWidth }, style]}>
      <View style={styles.items} onLayout={({ nativeEvent }) => setWidth(Math.ceil(nativeEvent.layout.width))}>
        {children}
      </View>
    </View>
  );
}

/** The parts of a page's header except its name, shown in a line below the header of another page. */
function LineBelow({ title, left, right, style }: Props) {
  const ownTitle = typeof title !== 'string' && title;
  if (!left && !ownTitle && !right) return null;
  return (
    <BarTint value={color.text}>
      <View style={[styles.below, style]}>
        {left}
        <View style={styles.belowTitle}>{ownTitle}</View>
        {right}
      </View>
    </BarTint>
  );
}

/** The header of every page. */
export const PageHeader = (props: Props) => (use(BelowHeader) ? <LineBelow {...props} /> : <FullHeader {...props} />);

/** The title is centred as long as both sides leave room for that. */
function FullHeader({ title, left, right, items = {}, hasLongSides, onBack, ...look }: Props) {
  const { column, style, ground } = look;
  const insets = useSafeAreaInsets();
  const { action, isFull } = use(HeaderContext);
  const width = column ?? (isFull ? 'full' : 'form');
  const { width: room } = useWindowDimensions();
  /** Move the back button to the edge of the window, where users expect it, even if the column is narrower. */
  const outwards = width === 'full' ? 0 : Math.min(0, (widths[width] - room) / 2);
  const edges = { paddingTop: insets.top, paddingLeft: insets.left, paddingRight: insets.right };
  return (
    <BarTint value={ground && color.white}>
      <View style={[{ backgroundColor: ground ?? AppTheme.navBarColor }, edges, style]}>
        <View style={[styles.bar, width !== 'full' && { maxWidth: widths[width] }]}>
          <Side count={items.left} isLong={hasLongSides} style={{ transform: [{ translateX: outwards }] }}>
            {left ?? (onBack && <BarItems navigation={{ goBack: onBack }} />)}
          </Side>
          <View style={styles.title}>{typeof title === 'string' ? <BarItems.TitleBarItem text={title} /> : title}</View>
          <Side count={items.right} isLong={hasLongSides} style={styles.right}>
            {right}
            {action && <BarItems.RightBarItem {...action} />}
          </Side>
        </View>
      </View>
    </BarTint>
  );
}

const styles = StyleSheet.create({
  bar: {
    width: '100%',
    alignSelf: 'center',
    minHeight: size.header,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
  },
  side: { flexGrow: 1, flexBasis: 0, flexDirection: 'row', alignItems: 'center' },
  items: { flexDirection: 'row', alignItems: 'center' },
  right: { justifyContent: 'flex-end' },
  long: { flexBasis: 'auto', flexShrink: 0 },
  title: { flexShrink: 1, alignItems: 'center' },
  below: { ...inColumn.form, flexDirection: 'row', alignItems: 'center', backgroundColor: color.white },
  belowTitle: { flex: 1, alignItems: 'flex-start', justifyContent: 'center' },
});
