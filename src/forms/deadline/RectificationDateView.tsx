import { type ComponentProps, useEffect, useRef } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { type Time, toDate } from '#/core/date';
import { dayFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { color, font, radius, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { type DateScope, QRNDatePicker } from '#/widgets/dates/QRNDatePicker';
import { loadIcon } from '#/widgets/icons/icons';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';
import { SeparatorItem } from '#/widgets/rows/SeparatorItem';
import { useEditableValue } from '#/widgets/useEditableValue';
import { ChoiceRow } from '../choices/ChoiceRow';
import { useChoices } from '../choices/useChoices';
import { type FieldViewProps, useHighlight, useTopic, useUserSetParts } from '../engine';
import { loadDictionary } from '../requests';
import { defaultLevels, type FlawLevel, findLevel, toDays, toLevels } from './levels';
import { type StandardDeadline, StandardDeadlineRow } from './StandardDeadlineRow';

/** The part that a form stores: only the key of the level, not its record. */
interface RectificationData {
  needRectification?: boolean;
  date?: Time;
  flawLevel?: string | null;
}

export interface RectificationValue extends RectificationData {
  level?: FlawLevel;
}

interface Props extends FieldViewProps<RectificationValue> {
  rectificationData?: RectificationData;
  FLAW_LEVEL?: readonly FlawLevel[];
  /** The dictionary that contains the levels. */
  dicKey?: string;
  /** Hides the switch "需要整改". The other rows are then shown only if the initial value needs rectification. */
  hideSwitch?: boolean;
  disableFlawLevel?: boolean;
  showStar?: boolean;
  stepperModel?: boolean;
  combinationStepModel?: boolean;
  configDateScope?: DateScope;
  dtProps?: Partial<ComponentProps<typeof QRNDatePicker>>;
  /** Topics on which a standard publishes its level and its number of days. */
  subKeyLevel?: string | null;
  subKeyDate?: string | null;
  /** Lets a standard without a level or a number of days clear these fields. */
  allowClear?: boolean;
  isV2?: boolean;
  /** Hides the hint on how the days are counted. */
  hideTip?: boolean;
  actionSheetProps?: { title?: string; getItemText?: (level: FlawLevel) => string };
  /** Shown instead of the deadline that the user chooses. */
  standard?: StandardDeadline;
  /** If false, the level and the deadline are read-only. */
  editable?: boolean;
}

const Tip = ({ isV2 }: { isV2: boolean }) => {
  const { tip } = TenantCustomConfig.commonCustomConfig().dateConfig;
  if (!tip) return null;
  return (
    <View style={[styles.tip, isV2 && styles.tipBox]}>
      <Image source={loadIcon('icon_nav_notice')} style={styles.tipIcon} tintColor={color.hint} />
      <AppText style={styles.tipText}>{tip}</AppText>
    </View>
  );
};

/** Whether something must be rectified, how serious it is, and the deadline. */
export function RectificationDateView(props: Props) {
  const { rectificationData = {}, FLAW_LEVEL = defaultLevels, dicKey, hideSwitch = true, editable = true } = props;
  const { showStar = true, configDateScope, allowClear, isV2 = true } = props;
  const loaded = useChoices(FLAW_LEVEL, dicKey ? async () => toLevels(await loadDictionary(dicKey)) : undefined);
  const isReady = loaded.state !== 'loading';
  // Use the form's own levels only after the dictionary could not be loaded, because it may contain others.
  const levels = loaded.list.length || !isReady ? loaded.list : FLAW_LEVEL;

  const [shown, setShown, latest] = useEditableValue<RectificationValue>({ ...rectificationData, ...props.value });
  const needRectification = Boolean(shown.needRectification);
  const date = toDate(shown.date);
  /** The name of a level is missing until the levels are loaded. */
  const levelOf = ({ level: held, flawLevel }: RectificationValue) =>
    held?.name ? held : findLevel(levels, flawLevel);
  const level = levelOf(shown);

  const highlight = useHighlight();
  const userSet = useUserSetParts([...(shown.flawLevel ? ['level'] : []), ...(date ? ['date'] : [])]);
  const report = (change: RectificationValue, isAutomatic = false) => {
    if (!isAutomatic) userSet.add(Object.keys(change));
    const held = latest.current;
    const next = { level: levelOf(held), ...change };
    const value = {
      needRectification: Boolean(held.needRectification),
      date: toDate(held.date) ?? undefined,
      ...next,
      flawLevel: next.level?.key,
    };
    setShown(value);
    props.selectCallback?.(value, isAutomatic ? false : props.forceUpdate, isAutomatic);
  };

  /** Applies the value of a standard unless the user has set that part. */
  const follow = (key: 'level' | 'date', standard: unknown, change: RectificationValue) => {
    if (userSet.has(key) || (!standard && !allowClear)) return;
    report(change, true);
    if (standard) highlight();
  };
  useTopic<string | null>(props.subKeyLevel, (key) => follow('level', key, { level: findLevel(levels, key) }));
  useTopic<string | number | null>(props.subKeyDate, (value) => {
    const days = toDays(value);
    follow('date', days, { date: days && dayFromToday(days - (configDateScope?.dayOffset ?? 0)) });
  });

  // The form needs the level that is shown, with its name, even if the user hasn't changed it.
  const isReported = Boolean(props.value?.level?.name);
  /** The default level, if it comes from the form's own levels because the dictionary could not be loaded. */
  const standIn = useRef<FlawLevel>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only runs when the levels are loaded
  useEffect(() => {
    if (!isReady) return;
    const { level: held, flawLevel } = latest.current;
    if (!isReported) {
      if (loaded.state === 'failed' && !flawLevel) standIn.current = levels[0];
      report({}, true);
    } else if (loaded.state === 'loaded' && held === standIn.current) {
      follow('level', levels[0], { level: levels[0] });
    }
  }, [loaded.state, isReported]);

  const { title = t('选择隐患程度'), getItemText } = props.actionSheetProps ?? {};
  return (
    <>
      {!hideSwitch && (
        <ListRowSwitchItem
          title={t('需要整改')}
          switchValue={needRectification}
          bottomSeparator={needRectification ? 'indent' : 'none'}
          onValueChange={(needed) => report({ needRectification: needed })}
        />
      )}
      {needRectification && (
        <View style={styles.block}>
          {!props.disableFlawLevel && (
            <ChoiceRow
              title={t('隐患程度')}
              sheetTitle={title}
              value={level?.name ? level : undefined}
              choices={{ list: levels, state: isReady ? 'given' : 'loading' }}
              keyOf={({ key }) => key}
              listNameOf={getItemText}
              editable={editable}
              selectCallback={(chosen) => report({ level: chosen })}
            />
          )}
          {props.standard ? (
            <StandardDeadlineRow {...props.standard} />
          ) : (
            <RequiredStarView showStar={showStar}>
              <QRNDatePicker
                title={t('整改期限')}
                dateTitle={props.dtProps?.title ?? t('整改期限')}
                date={date}
                showDefaultDate={false}
                placeHolder={t('请选择日期')}
                disabled={!editable}
                stepperModel={editable && props.stepperModel}
                combinationStepModel={editable && props.combinationStepModel}
                configDateScope={configDateScope}
                bottomSeparator="none"
                {...props.dtProps}
                onDateChange={(picked) => report({ date: picked ?? undefined })}
              />
            </RequiredStarView>
          )}
          {!props.hideTip && <Tip isV2={isV2} />}
          <SeparatorItem type={hideSwitch ? 'indent' : 'none'} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  block: { backgroundColor: color.row },
  tip: { flexDirection: 'row', gap: 8, paddingHorizontal: space.row, paddingVertical: 10 },
  tipBox: {
    marginHorizontal: space.row,
    marginBottom: 12,
    padding: 10,
    borderRadius: radius.card,
    backgroundColor: color.page,
  },
  tipIcon: { width: 16, height: 16, marginTop: 1 },
  tipText: { flex: 1, color: color.hint, fontSize: font.note },
});
