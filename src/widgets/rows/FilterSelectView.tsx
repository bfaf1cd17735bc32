import { useState } from 'react';
import { Image, Keyboard, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { Toast } from '../overlay/Toast';
import { SelectActionSheet } from '../sheets/SelectActionSheet';
import type { FilterSelectItem } from './filterItems';

interface Props {
  item: FilterSelectItem;
  onItemChange: (item: FilterSelectItem) => void;
}

/** A drop-down in a filter pane with multiple choices. */
export function FilterSelectView({ item, onItemChange }: Props) {
  // The record is changed in place, so the view has to be rendered explicitly.
  const [, setChanges] = useState(0);
  if (item.hide) return null;

  const choose = () => {
    Keyboard.dismiss();
    // Copy the choices, so that a cancelled selection does not change the record.
    const choices = (item.dataList ?? []).map((choice) => ({ ...choice }));
    if (choices.length === 0) return Toast.info(t('暂无数据'), 1.5);
    SelectActionSheet.showMultiSelect(
      '',
      choices,
      choices.filter(({ selected }) => selected),
      (ticked) => {
        item.dataList = choices;
        item.value = (ticked ?? []).map(({ value }) => value);
        item.selected = false;
        setChanges((count) => count + 1);
        onItemChange(item);
      },
      (a, b) => sameId(a.id, b.id),
      ({ name }) => name,
      true,
    );
  };
  const chosen = item.dataList?.find(({ selected }) => selected);
  return (
    <Pressable role="button" style={styles.target} onPress={choose}>
      <View style={styles.box}>
        <AppText style={[styles.text, !chosen && styles.placeholder]} numberOfLines={1}>
          {chosen?.name ?? item.placeholder ?? t('请选择')}
        </AppText>
        <Image source={loadIcon('icon_drawer_arrow_down')} style={styles.arrow} resizeMode="contain" />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  target: { minHeight: size.target, justifyContent: 'center' },
  box: {
    minHeight: 30,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: 4,
  },
  text: { flex: 1, fontSize: font.body },
  placeholder: { color: color.hint, textAlign: 'right' },
  arrow: { width: 14, height: 8, marginLeft: 8 },
});
