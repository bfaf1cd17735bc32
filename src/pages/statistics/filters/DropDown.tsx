import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { color, inColumn } from '#/core/tokens';
import { FilterCell } from '#/widgets/filter/FilterCell';
import { closeOverlay, openOverlay, updateOverlay } from '#/widgets/overlay';

interface Props {
  /** What is chosen. */
  label: string;
  /** What there is to choose from, drawn when the panel opens. */
  renderPanel: (close: () => void) => ReactNode;
}

/** A filter above charts; a press opens its choices below it. */
export function DropDown({ label, renderPanel }: Props) {
  const cell = useRef<View>(null);
  const [panel, setPanel] = useState<{ key: string; top: number }>();
  const draw = (top: number, close: () => void) => (
    <View style={[styles.panel, { marginTop: top }]}>
      <ScrollView contentContainerStyle={inColumn.form}>{renderPanel(close)}</ScrollView>
    </View>
  );
  // Choices may come late, and change with each other.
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
  return <FilterCell ref={cell} text={label} isOpen={!!panel} onPress={open} />;
}

const styles = StyleSheet.create({ panel: { flexShrink: 1, backgroundColor: color.white } });
