import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { color, inColumn } from '#/core/tokens';
import { FilterCell } from '#/widgets/filter/FilterCell';
import { closeOverlay, openOverlay, updateOverlay } from '#/widgets/overlay';

interface Props {
  /** The current choice. */
  label: string;
  /** Renders the choices when the panel opens. */
  renderPanel: (close: () => void) => ReactNode;
}

interface Filter {
  cell: RefObject<View | null>;
  open: () => void;
}

/** The filters on the screen. An open panel covers the other filters, so a tap at their place has to open them. */
const filters = new Set<Filter>();

const openAt = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent, own: Filter['cell']) => {
  for (const { cell, open } of filters) {
    if (cell === own) continue;
    cell.current?.measureInWindow((x, y, width, height) => {
      if (pageX >= x && pageX < x + width && pageY >= y && pageY < y + height) open();
    });
  }
};

/** A filter above charts. A tap opens its choices below it. */
export function DropDown({ label, renderPanel }: Props) {
  const cell = useRef<View>(null);
  const [panel, setPanel] = useState<{ key: string; top: number }>();
  const draw = (top: number, close: () => void) => (
    <View style={styles.whole}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        style={{ height: top }}
        onPress={(event) => {
          close();
          openAt(event, cell);
        }}
      />
      <View style={styles.panel}>
        <ScrollView contentContainerStyle={inColumn.form}>{renderPanel(close)}</ScrollView>
      </View>
    </View>
  );
  // Update the open panel, because its choices can load late or depend on each other.
  useEffect(() => {
    if (panel)
      updateOverlay(
        panel.key,
        draw(panel.top, () => closeOverlay(panel.key)),
      );
  });

  const open = () =>
    cell.current?.measureInWindow((_x, y, _width, height) => {
      const top = y + height;
      const key = openOverlay(
        draw(top, () => closeOverlay(key)),
        { position: 'top', label, closeOnResize: true, onClose: () => setPanel(undefined) },
      );
      setPanel({ key, top });
    });
  useEffect(() => {
    const filter = { cell, open };
    filters.add(filter);
    return () => void filters.delete(filter);
  });
  return <FilterCell ref={cell} text={label} isOpen={!!panel} onPress={open} />;
}

const styles = StyleSheet.create({
  whole: { flexShrink: 1 },
  panel: { flexShrink: 1, backgroundColor: color.white },
});
