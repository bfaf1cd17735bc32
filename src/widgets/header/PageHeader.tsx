import { type ReactNode, use, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppTheme } from '#/core/theme';
import { color, inColumn, size, column as widths } from '#/core/tokens';
import { BarTint } from './BarItem';
import { BarItems } from './BarItems';
import { HeaderContext } from './headerAction';
import { BelowHeader } from './WayBack';

interface Props {
  /** A text, or an element in its place. */
  title?: ReactNode;
  left?: ReactNode;
  right?: ReactNode;
  /** How many items each side has, where it may be more than one: the title leaves them their place. */
  items?: { left?: number; right?: number };
  /** The sides hold as much as they like: the title takes what they leave. */
  hasLongSides?: boolean;
  /** Adds the back item when `left` is not given. */
  onBack?: () => void;
  /** As wide as what the page shows, so that what stands at the right is above it. Lists of cards say so by themselves. */
  column?: keyof typeof widths | 'full';
  style?: StyleProp<ViewStyle>;
  /** A ground of its own, such as the colour of a record's state. What stands there is white, whatever the theme says. */
  ground?: string;
}

interface SideProps {
  /** How many buttons may stand there. */
  count?: number;
  isLong?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** One end of the header: never narrower than what stands there. */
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

/** What a page has for its header beside its name, as a line of its own below the header of another one. */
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

/** The frame of every page header. */
export const PageHeader = (props: Props) => (use(BelowHeader) ? <LineBelow {...props} /> : <FullHeader {...props} />);

/** The title stands in the middle as long as both sides leave it room there. */
function FullHeader({ title, left, right, items = {}, hasLongSides, onBack, ...look }: Props) {
  const { column, style, ground } = look;
  const insets = useSafeAreaInsets();
  const { action, isFull } = use(HeaderContext);
  const width = column ?? (isFull ? 'full' : 'form');
  const { width: room } = useWindowDimensions();
  /** The way back is looked for at the edge of the window, wherever the column begins. */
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
