import type { ReactNode } from 'react';
import {
  type GestureResponderEvent,
  Keyboard,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { DateUtil, type Time, toDate } from '#/core/date';
import { type DayBounds, dayFromToday, daysFromToday, withinDays } from '#/core/days';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { ListRowItem } from '../rows/ListRowItem';
import { NumberStepperRow } from '../rows/NumberStepperRow';
import type { SeparatorKind } from '../rows/SeparatorItem';
import { closeDatePicker, type DatePickerMode, openDatePicker } from './DatePickerSheet';
import { DayStepperRow } from './DayStepperRow';
import { countWithToday, dateOfCount, isDeadline } from './dayCounts';
import { type QuickDate, QuickDates } from './QuickDates';

export interface DateScope {
  /** 1 counts today as the first day of a deadline, 0 starts with tomorrow. */
  dayOffset?: number;
  minDate?: Time;
  maxDate?: Time;
}

interface Props {
  /** Called with the chosen date, or with null if it was cleared. */
  onDateChange?: (date: Date | null) => void;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  /** Style of the date. */
  contentStyle?: StyleProp<TextStyle>;
  /** Style of the box around the date. */
  textStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  placeHolder?: string;
  /** Shows today if there is no date, without calling `onDateChange`. */
  showDefaultDate?: boolean;
  date?: Time;
  /** Format of the date. */
  timeType?: string;
  dateType?: DatePickerMode;
  quickDates?: QuickDate[];
  dateTitle?: ReactNode;
  /** Shows the number of days from today instead of a date. */
  stepperModel?: boolean;
  /** Shows the number of days and the date side by side. */
  combinationStepModel?: boolean;
  configDateScope?: DateScope;
  disabled?: boolean;
  /** Lets the user clear the date. */
  canClear?: boolean;
  /** Line below a row that shows only the date. */
  bottomSeparator?: SeparatorKind;
}

/** The initial date and the allowed range of the picker. A deadline with `dayOffset` 0 starts tomorrow. */
export function pickerRange(date: Time, { dayOffset, minDate, maxDate }: DateScope = {}): DayBounds & { value: Date } {
  const bounds = { min: dayOffset === 0 ? dayFromToday(1) : minDate, max: maxDate };
  return { ...bounds, value: withinDays(toDate(date) ?? new Date(), bounds) };
}

/** The date field of forms. */
export function QRNDatePicker(props: Props) {
  const { title = '', date, onDateChange, configDateScope: scope, quickDates = [], showDefaultDate = true } = props;
  const { placeHolder = '', dateTitle = title, disabled = false } = props;

  const open = (event: GestureResponderEvent) => {
    event.preventDefault();
    Keyboard.dismiss();
    const pickQuick = (picked: Date) => {
      closeDatePicker();
      onDateChange?.(picked);
    };
    openDatePicker({
      mode: props.dateType,
      ...pickerRange(date, scope),
      title: quickDates.length > 0 ? <QuickDates items={quickDates} onPick={pickQuick} /> : dateTitle,
      onPick: (picked) => onDateChange?.(picked),
      onClear: props.canClear && date ? () => onDateChange?.(null) : undefined,
    });
  };
  const shownDate = (time: Time) => DateUtil.formatDate(time, props.timeType ?? 'yyyy-MM-dd');

  if (props.combinationStepModel) {
    const current = !!date && daysFromToday(date) >= 0;
    const besideCount = `/ ${current ? shownDate(date) : t('请选择日期')}`;
    return (
      <DayStepperRow
        title={title}
        date={date}
        dayOffset={scope?.dayOffset}
        bottomSeparator="none"
        contentStyle={styles.wide}
        selectCallback={(picked, days) => onDateChange?.(isDeadline(days, scope?.dayOffset) ? picked : null)}
        extendsContent={
          <Pressable role="button" style={styles.beside} onPress={open}>
            <AppText style={[styles.text, !current && styles.hint]}>{besideCount}</AppText>
          </Pressable>
        }
      />
    );
  }

  if (props.stepperModel) {
    const count = date ? countWithToday(date) : Number(showDefaultDate);
    return (
      <NumberStepperRow
        title={title}
        value={count}
        min={Math.min(1, count)}
        extTitle={t('天')}
        onItemUpdate={(value) => onDateChange?.(dateOfCount(value))}
      />
    );
  }

  const text = date || showDefaultDate ? shownDate(date || new Date()) : placeHolder;
  return (
    <ListRowItem
      title={title}
      titleStyle={[styles.title, props.titleStyle]}
      containerStyle={props.style}
      disabled={disabled}
      hideArrow={disabled}
      bottomSeparator={props.bottomSeparator ?? 'indent'}
      onPress={open}
      detail={
        <View style={[styles.box, props.textStyle]}>
          <AppText style={[styles.text, text === placeHolder && styles.hint, props.contentStyle]}>{text}</AppText>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  title: { minWidth: 85 },
  box: { flex: 1, alignItems: 'flex-end' },
  text: { color: color.text, fontSize: font.value },
  hint: { color: color.hint },
  wide: { width: '100%', backgroundColor: color.white },
  beside: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', marginLeft: 6 },
});
