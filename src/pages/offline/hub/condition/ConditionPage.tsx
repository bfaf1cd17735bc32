/*
 * Lets the user choose types, a time range, states and sources for one bill kind, then starts the
 * matching download. The choices live in a single condition object, which the toggle functions of
 * the condition module update and jobOf turns into a job. Pressing the button checks refuseToCache
 * and the range first, then passes the job with the current project to beginJob. The page closes
 * when there is something to download and stays open otherwise. Which sections appear depends on
 * the lists and the hasTime flag in the kind settings.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, radius, size, space } from '#/core/tokens';
import { OpenChoices } from '#/forms/choices/OpenChoiceRow';
import { beginJob, isDone, jobsOf } from '#/offline/bills';
import { FootBar } from '#/records';
import { predicates } from '#/rights/predicates';
import { toastServerMessage } from '#/transport/showFailure';
import { AppText } from '#/widgets/AppText';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { useRecord } from '#/widgets/lists/useRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { type Choice, type KindSettings, kindSettings } from '../kinds';
import { refuseToCache } from '../refuseToCache';
import { type Condition, dayText, jobOf, presets, toggleSource, toggleState, toggleType } from './condition';

interface Props {
  navigation: Navigator;
  /**
   * Passed to storage.goBack along with the navigator once a download has started.
   */
  route: { key: string };
}

interface DayBoxProps {
  hint: string;
  day?: Date;
  isChosen: boolean;
  onPick: (day: Date) => void;
}

/**
 * Shows the hint until a day is set. The highlight follows isChosen and not the day, so a day
 * picked earlier stays readable but plain while a preset is in use.
 */
function DayBox({ hint, day, isChosen, onPick }: DayBoxProps) {
  return (
    <Pressable
      role="button"
      aria-label={day ? `${hint} ${dayText(day)}` : hint}
      style={[styles.day, isChosen && { borderColor: AppTheme.primaryColor, backgroundColor: AppTheme.primaryColor10 }]}
      onPress={() => openDatePicker({ title: hint, value: day, onPick })}
    >
      <AppText style={[styles.dayText, isChosen && { color: AppTheme.primaryColor }]}>
        {day ? dayText(day) : hint}
      </AppText>
    </Pressable>
  );
}

/** The initial condition. No type is selected for users who may not create safety inspections. */
const firstOf = ({ type, types = [] }: KindSettings): Condition => ({
  types: types.slice(0, type !== 'security' || predicates.isSafetyCheckCreate() ? 1 : 0).map(({ value }) => value),
  preset: Object.keys(presets)[0],
  states: [''],
  sources: [],
});

/**
 * Leaves out 'acceptance' for security when the user lacks the right to it. A kind without types
 * yields undefined, which hides the whole section.
 */
const offered = ({ type, types }: KindSettings) =>
  type === 'security' && !predicates.hasAcceptInspectionType()
    ? types?.filter(({ value }) => value !== 'acceptance')
    : types;

/**
 * The preset name doubles as the value, because the range is later looked up in presets by this
 * name. Translate it for display only: a translated value would no longer be found there.
 */
const ranges: Choice[] = Object.keys(presets).map((name) => ({ name, value: name }));

/** The page on which the user chooses the bills to download before going offline. */
function ConditionPage({ kind, navigation, route }: Props & { kind: KindSettings }) {
  // The initializer function runs on the first render only, so redrawing the page does not reset
  // what the user has chosen.
  const [condition, setCondition] = useState(() => firstOf(kind));
  const [guard] = useState({ isStarting: false });
  // Merges into the latest condition, so fields that are not named keep their values. Picking a
  // day passes preset as undefined on purpose, which switches from the preset to the chosen days.
  // Choosing a preset leaves both days stored, though the range then ignores them.
  const change = (next: Partial<Condition>) => setCondition((before) => ({ ...before, ...next }));
  // The stand-by record with an empty downloadTime separates "nothing downloaded yet" from "still
  // loading", where last is not set and no line is shown. The text appears for kinds without a
  // time range.
  const { record: last } = useRecord({
    load: async () => (await jobsOf(kind.type)).find(isDone) ?? { downloadTime: '' },
    query: kind.type,
  });

  const start = async () => {
    if (guard.isStarting || refuseToCache()) return;
    // Undefined means that no preset is active and a day is missing. With just a start day of 3
    // May, for example, the user gets the hint and nothing is requested.
    const job = jobOf(kind, condition, Date.now());
    if (!job) {
      Toast.info(t('请先设置完整时间范围'), 2);
      return;
    }
    // Set after the checks, so their early returns cannot leave the button blocked. No await lies
    // between the test of the flag and this line, so two quick presses cannot both get through.
    guard.isStarting = true;
    Toast.loading(t('加载中...'), 30);
    try {
      // jobOf leaves out the project, so it is added at the moment of starting. A count of zero
      // means that nothing matches, and the page stays open for other conditions.
      const count = await beginJob({ ...job, projectId: storage.loadProject() });
      if (count) {
        storage.goBack(navigation, route.key);
        // The download continues in the background.
        Toast.success(t('已开始缓存'), 1.5);
      } else Toast.info(t('您选择的条件范围内无数据'), 2);
    } catch (error) {
      logError('a download of bills', error);
      // The loading toast is taken down before the failure is reported, because it was opened with
      // a duration of 30.
      Toast.hide();
      toastServerMessage(error, t('加载失败'));
    } finally {
      guard.isStarting = false;
    }
  };

  // Builds one section with multiple selection. Title and names are translated for display, while
  // chosen and press work with the untranslated values that end up in the job.
  const choices = (
    title: string,
    list: readonly Choice[],
    chosen: readonly string[],
    press: (value: string) => void,
  ) => (
    <OpenChoices
      title={t(title)}
      multiple
      dataList={list.map(({ name, value }) => ({ name: t(name), value }))}
      isChosen={({ value }) => chosen.includes(value)}
      onPress={({ value }) => press(value)}
    />
  );
  const { types, states, sources, preset, from, until } = condition;
  return (
    <Page navigation={navigation} title={t(kind.title)}>
      <ScrollView contentContainerStyle={styles.content}>
        {offered(kind) &&
          choices('单据类型', offered(kind) ?? [], types, (value) => change({ types: toggleType(types, value) }))}
        {kind.hasTime && (
          <>
            <OpenChoices
              title={t('时间范围')}
              dataList={ranges.map(({ name, value }) => ({ name: t(name), value }))}
              isChosen={({ value }) => value === preset}
              onPress={({ value }) => change({ preset: value })}
            />
            <View style={styles.days}>
              <DayBox
                hint={t('起始日期')}
                day={from}
                isChosen={!preset}
                onPick={(day) => change({ preset: undefined, from: day })}
              />
              <AppText style={styles.dash}>—</AppText>
              <DayBox
                hint={t('终止日期')}
                day={until}
                isChosen={!preset}
                onPick={(day) => change({ preset: undefined, until: day })}
              />
            </View>
          </>
        )}
        {kind.states &&
          choices('单据状态', kind.states, states, (value) => change({ states: toggleState(states, value) }))}
        {kind.sources &&
          choices('单据来源', kind.sources, sources, (value) => change({ sources: toggleSource(sources, value) }))}
        {!kind.hasTime && !!last && (
          <AppText style={styles.last}>
            {last.downloadTime ? t('上次缓存时间：{{time}}', { time: last.downloadTime }) : t('尚未缓存')}
          </AppText>
        )}
      </ScrollView>
      <FootBar actions={[{ text: t('缓存'), tone: 'main', onPress: () => void start() }]} />
    </Page>
  );
}

/**
 * Each page fixes its kind after spreading the props, so a caller cannot replace it.
 */
export const QualityConditionPage = (props: Props) => <ConditionPage {...props} kind={kindSettings.quality} />;
export const SecurityConditionPage = (props: Props) => <ConditionPage {...props} kind={kindSettings.security} />;
export const MeasurementConditionPage = (props: Props) => <ConditionPage {...props} kind={kindSettings.measurement} />;
export const InspectionFormsConditionPage = (props: Props) => (
  <ConditionPage {...props} kind={kindSettings.inspectionForms} />
);

const styles = StyleSheet.create({
  content: { ...inColumn.form, paddingVertical: space.card },
  days: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.target,
    paddingHorizontal: space.row,
    paddingVertical: 6,
    backgroundColor: color.row,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  day: {
    flex: 1,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: color.buttonDisabled,
    borderRadius: radius.button,
  },
  dayText: { color: color.text, fontSize: font.body },
  dash: { color: color.textSecond },
  last: { padding: space.row, color: color.textSecond, fontSize: font.value },
});
