/*
 * Edits a list of garage areas as rows of two text inputs with a delete button, followed by a
 * button that adds a row. It holds no state: the inputs show what the areas prop contains, and a
 * change builds a new array and hands it to onChange. The parent must pass that array back as
 * areas, or the typed text won't be kept.
 */
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import type { GarageArea } from '#/services/dashboards/weeklyReports';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { LineInput } from '#/widgets/inputs/LineInput';
import { TouchTarget } from '#/widgets/TouchTarget';
import { boxedInput } from '../boxedInput';

/**
 * Applies to both inputs of a row, the name and the description.
 */
const MAX_LENGTH = 15;

interface Props {
  areas: readonly GarageArea[];
  /**
   * Receives the complete next list, not just the changed area. The list is empty after the last
   * row has been deleted.
   */
  onChange: (areas: GarageArea[]) => void;
}

const IconButton = ({ icon, label, onPress }: { icon: string; label: string; onPress: () => void }) => (
  <TouchTarget role="button" aria-label={label} reach={0} style={styles.button} onPress={onPress}>
    <Image source={loadIcon(icon)} style={styles.icon} tintColor={AppTheme.imageTintColor} />
  </TouchTarget>
);

/** The areas of a garage, each with the state of its construction. */
export function GarageAreas({ areas, onChange }: Props) {
  // Copies the list and merges the changes into the area at the index, leaving the prop untouched.
  // With areas [A, B], set(1, { name: 'C' }) passes on [A, { ...B, name: 'C' }], so B keeps its
  // description.
  const set = (index: number, changes: Partial<GarageArea>) =>
    onChange(areas.map((area, place) => (place === index ? { ...area, ...changes } : area)));
  // Builds one input for one property of an area; name picks both the value shown and the key that
  // set writes. A text that is nothing but a line break is dropped and doesn't reach onChange.
  const line = (index: number, name: keyof GarageArea, placeholder: string) => (
    <LineInput
      value={areas[index]?.[name]}
      placeholder={placeholder}
      maxLength={MAX_LENGTH}
      style={styles.input}
      onChangeText={(text) => text !== '\n' && set(index, { [name]: text })}
    />
  );
  return (
    <View style={styles.areas}>
      <AppText style={styles.title}>{t('施工进展')}</AppText>
      {areas.map((area, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the inputs have no state of their own
        <View key={index} style={styles.row}>
          {line(index, 'name', t('请输入车库区域'))}
          {line(index, 'description', t('请输入施工状态'))}
          <IconButton
            icon="icon_doc_close"
            label={`${t('删除')} ${area.name}`}
            onPress={() => onChange(areas.filter((_, place) => place !== index))}
          />
        </View>
      ))}
      <IconButton
        icon="icon_inspection_form_add"
        label={t('添加车库区域')}
        onPress={() => onChange([...areas, { name: '', description: '' }])}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  areas: { gap: 8, marginTop: 10, paddingHorizontal: space.row, paddingVertical: 12, backgroundColor: color.row },
  title: { color: color.text, fontSize: font.value },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  input: boxedInput,
  button: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: size.icon, height: size.icon },
});
