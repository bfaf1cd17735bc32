import type { ReactNode } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { color, space } from '#/core/tokens';
import { DocCheckBoxView } from './DocCheckBoxView';
import { DocFileItemView, DocFolderItemView } from './DocItemView';
import { DocMoreView } from './DocMoreView';

interface Props {
  /** Name of the file, for the accessible names of the buttons. */
  name?: string;
  /** Shows the check box. */
  onSelect?: (event: GestureResponderEvent, selected: boolean) => void;
  selected?: boolean;
  /** Shows the button for more actions. */
  onMore?: (event: GestureResponderEvent) => void;
  children?: ReactNode;
}

/** The layout of a row in a list of documents, drawings or models. */
function DocRow({ name, onSelect, selected = false, onMore, children }: Props) {
  return (
    <View style={styles.row}>
      {onSelect ? (
        <View style={styles.box}>
          <DocCheckBoxView selected={selected} onSelect={onSelect} label={name} />
        </View>
      ) : (
        <View style={styles.spacer} />
      )}
      <View style={styles.content}>{children}</View>
      {onMore && <DocMoreView name={name} onMore={onMore} />}
    </View>
  );
}

export const DocView = Object.assign(DocRow, { DocFileItemView, DocFolderItemView, DocCheckBoxView, DocMoreView });

const styles = StyleSheet.create({
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 1,
    borderColor: color.page,
    backgroundColor: color.row,
  },
  /** Above its neighbours, so that the whole area around the check box reacts to taps. */
  box: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', zIndex: 1 },
  spacer: { width: space.row },
  content: { flex: 1 },
});
