/*
 * Shows the chosen days as a drop-down with presets above two date buttons. The filter belongs to
 * the caller: each pick passes a changed copy to `onChange`, and the new filter comes back through
 * the props to redraw the label and the panel.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { loadIcon } from '#/widgets/icons/icons';
import { Choices } from './Choices';
import { DropDown } from './DropDown';
import { type DateEnd, type DateFilter, labelOf, lastDays, shortDay } from './dates';

interface Props {
  filter: DateFilter;
  onChange: (filter: DateFilter) => void;
}

/**
 * Each `end` is both the key of its date in the filter and the `choice` stored once that date is
 * picked. Since it equals no preset, picking a date also unmarks the presets.
 */
const ends: { end: DateEnd; name: string }[] = [
  { end: 'DATE_START', name: '开始日期' },
  { end: 'DATE_END', name: '结束日期' },
];

/** Stays open while the user picks both ends of a range. */
const DatePanel = ({ filter, onChange, close }: Props & { close: () => void }) => (
  <>
    <Choices
      choices={lastDays.map(({ choice, name }) => ({ value: choice, name: t(name) }))}
      chosen={filter.choice}
      onChoose={(choice) => {
        // A preset completes the choice, so the panel closes. The two dates stay in the filter,
        // though `rangeOf` ignores them while a preset is chosen.
        close();
        onChange({ ...filter, choice });
      }}
    />
    <View style={styles.ends}>
      {ends.map(({ end, name }) => (
        <Pressable
          key={end}
          role="button"
          aria-label={`${t(name)} ${shortDay(filter[end])}`}
          style={({ pressed }) => [styles.end, pressed && styles.pressed]}
          onPress={() => openDatePicker({ onPick: (date) => onChange({ ...filter, choice: end, [end]: date }) })}
        >
          <AppText style={styles.day}>{shortDay(filter[end])}</AppText>
          <Image source={loadIcon('icon_date')} style={styles.icon} />
        </Pressable>
      ))}
    </View>
  </>
);

/** The days that the charts cover. */
export const DateDropDown = ({ filter, onChange }: Props) => (
  <DropDown
    label={labelOf(filter)}
    renderPanel={(close) => <DatePanel filter={filter} onChange={onChange} close={close} />}
  />
);

/**
 * The two date buttons have equal flex and share the row evenly, with the icon pushed to the far
 * side.
 */
const styles = StyleSheet.create({
  ends: { flexDirection: 'row', gap: 8, paddingHorizontal: 12, paddingBottom: 12 },
  end: {
    flex: 1,
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: color.control,
    borderRadius: radius.card,
  },
  pressed: { opacity: 0.6 },
  day: { color: color.text, fontSize: font.body },
  icon: { width: size.iconSmall, height: size.iconSmall },
});
