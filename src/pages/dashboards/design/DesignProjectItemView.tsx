/*
 * Draws one project as a foldable row with three tabs: its plans, its costs and the firms of each
 * discipline. The costs and plans arrive as lists for all projects, possibly still loading, so the
 * tabs wrap them in Rows and pick out the project's own rows once they are there. The firms are
 * part of the project itself and need no waiting. A plan is drawn as a row of equally wide phase
 * columns joined by dashed lines, and the styles at the end depend on that equal width.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { color, font, size, space } from '#/core/tokens';
import type {
  DesignCost,
  DesignPhase,
  DesignPlan,
  DesignState,
  DesignUnits,
} from '#/services/dashboards/designStatistics';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { FoldingTitle } from '#/widgets/lists/FoldingTitle';
import { AllRows } from '../AllRows';
import { type LoadedRows, Rows } from './Rows';

const CHOSEN = '#BF0008';

/**
 * Keyed by DesignState, so a new state doesn't compile until it has a colour here.
 */
const phaseColours: Record<DesignState, string> = {
  NORMAL: '#969CAD',
  EXPECTED_DELAYED: '#FF8F12',
  DELAYED: '#F30100',
};

/** The icons of the phases, in the order of the plan. */
const phaseIcons = [
  'icon_pellov_gai_nian_she_ji',
  'icon_pellov_fang_an_she_ji',
  'icon_pellov_chu_bu_she_ji',
  'icon_pellov_fang_an_she_ji',
];

/**
 * A missing date becomes a space rather than an empty text, which keeps the line's height and so
 * keeps the icons and names of neighbouring phases level.
 */
const day = (time?: number) => formatUnixtimestampSimple(time, '/', '/') || ' ';

/**
 * Puts the actual end date above the icon and the planned one below the name. The state's colour
 * marks both the dot and the line to the previous phase.
 */
function Phase({ phase, index }: { phase: DesignPhase; index: number }) {
  // A phase without a state is coloured as NORMAL.
  const tint = phaseColours[phase.state ?? 'NORMAL'];
  // The icon goes by position and not by the phase's name, so reordering phases changes their
  // icons. A fifth phase has no entry in phaseIcons.
  const icon = loadIcon(phaseIcons[index]);
  return (
    <View style={styles.phase}>
      <AppText style={styles.day}>{day(phase.actualEndDate)}</AppText>
      <View style={styles.mark}>
        {/* The line to the previous phase, which is half a column to the left. */}
        {index > 0 && <View style={[styles.connector, { borderColor: tint }]} />}
        {icon && <Image source={icon} style={styles.icon} />}
        <View style={[styles.state, { backgroundColor: tint }]} />
      </View>
      <AppText style={styles.name}>{phase.phaseName ?? ''}</AppText>
      <AppText style={[styles.day, styles.planned]}>{day(phase.planEndDate)}</AppText>
    </View>
  );
}

/**
 * The default covers a plan that has no phases, which then shows just its name. Phases are keyed
 * by name, so names must differ within a plan.
 */
const Plans = ({ plans }: { plans: readonly DesignPlan[] }) =>
  plans.length ? (
    plans.map(({ planName, planPhaseProgressInfos = [] }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: plans have neither ids nor state
      <View key={index} style={styles.plan}>
        <AppText style={styles.planName}>{planName}</AppText>
        <View style={styles.phases}>
          {planPhaseProgressInfos.map((phase, place) => (
            <Phase key={phase.phaseName} phase={phase} index={place} />
          ))}
        </View>
      </View>
    ))
  ) : (
    <AppText style={styles.none}>{t('当前项目没有正在进行的计划')}</AppText>
  );

/**
 * Tests for undefined and not for falsy values, so a cost of 0 is shown as '0' with its unit while
 * an unknown cost stays blank.
 */
const withUnit = (value: number | undefined, unit: string) => (value === undefined ? '' : `${value} ${unit}`);

/**
 * A project without a cost row gets the empty default, so the four titles still appear, with blank
 * values.
 */
const Costs = ({ cost = {} }: { cost?: Partial<DesignCost> }) => (
  <AllRows
    rows={[
      { leftTitle: t('设计筹划费用'), content: withUnit(cost.planTenderCost, t('千万元')) },
      { leftTitle: t('已签订'), content: withUnit(cost.tenderedCost, t('千万元')) },
      { leftTitle: t('已支付'), content: withUnit(cost.paidCost, t('千万元')) },
      { leftTitle: t('单方设计费'), content: withUnit(cost.unitDesignCost, t('元/㎡')) },
    ]}
  />
);

/**
 * Each entry serves as a title and, without its last character, as a key of the content: '规划：'
 * looks up '规划'. An entry without the colon would lose a character of its key.
 */
const disciplines = ['规划：', '建筑：', '结构：', '机电：', '室内：', '景观：', '幕墙：'];

/**
 * The key is cut from the untranslated title, so the lookup works in every language.
 */
const Units = ({ content = {} }: Pick<DesignUnits, 'content'>) => (
  <AllRows rows={disciplines.map((title) => ({ leftTitle: t(title), content: content[title.slice(0, -1)] }))} />
);

interface Props {
  project: DesignUnits;
  /** The costs and plans of all projects. */
  costs: LoadedRows<DesignCost>;
  plans: LoadedRows<DesignPlan>;
}

/** The design of one project: its progress, its costs and the firms involved. */
export function DesignProjectItemView({ project, costs, plans }: Props) {
  const [isOpen, setOpen] = useState(false);
  // Kept outside the folded part, so a project that is closed and reopened shows the tab chosen
  // last.
  const [tab, setTab] = useState(0);
  // Serves both lists: filter keeps all plans of the project, while find takes its first cost row.
  const isOwn = ({ projectId }: { projectId: Id }) => sameId(projectId, project.projectId);
  // These are elements, not yet drawn views. The chosen one alone is placed in the tree below.
  const tabs = [
    { title: t('设计进度'), content: <Rows of={plans}>{(rows) => <Plans plans={rows.filter(isOwn)} />}</Rows> },
    { title: t('设计费用'), content: <Rows of={costs}>{(rows) => <Costs cost={rows.find(isOwn)} />}</Rows> },
    { title: t('设计单位'), content: <Units content={project.content} /> },
  ];
  return (
    <View style={styles.project}>
      <FoldingTitle title={project.projectName} open={isOpen} onPress={() => setOpen(!isOpen)} />
      {isOpen && (
        <>
          <View role="tablist" style={styles.tabs}>
            {tabs.map(({ title }, index) => (
              <Pressable
                key={title}
                role="tab"
                aria-selected={index === tab}
                style={[styles.tab, index === tab && styles.chosen]}
                onPress={() => setTab(index)}
              >
                <AppText style={[styles.tabText, index === tab && styles.chosenText]}>{title}</AppText>
              </Pressable>
            ))}
          </View>
          {tabs[tab]?.content}
        </>
      )}
    </View>
  );
}

/**
 * The connector sits at ICON / 2 = 18, the middle of the icon. The mark is 36 + 10 = 46 high,
 * which leaves room for the 8 high dot below the icon.
 */
const ICON = 36;

/**
 * The negative margin of `project` cancels the horizontal padding of the surrounding card, so the
 * dividing line reaches its edges. The connector starts half a column to the left and is one
 * column wide, so it runs from the centre of the previous phase to the centre of this one.
 */
const styles = StyleSheet.create({
  project: { marginHorizontal: -space.card, borderTopWidth: 1, borderColor: color.line },
  tabs: { flexDirection: 'row' },
  tab: {
    flex: 1,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderColor: 'transparent',
  },
  chosen: { borderColor: CHOSEN },
  tabText: { color: color.textSecond, fontSize: font.body },
  chosenText: { color: CHOSEN, fontWeight: 'bold' },
  plan: { paddingHorizontal: space.card, paddingVertical: 12 },
  planName: { marginBottom: 8, color: color.text, fontSize: font.body, fontWeight: 'bold' },
  phases: { flexDirection: 'row' },
  phase: { flex: 1, alignItems: 'center', gap: 4 },
  day: { color: color.text, fontSize: font.note },
  planned: { color: color.hint },
  mark: { width: '100%', height: ICON + 10, alignItems: 'center' },
  connector: {
    position: 'absolute',
    top: ICON / 2,
    left: '-50%',
    width: '100%',
    borderTopWidth: 1,
    borderStyle: 'dashed',
  },
  icon: { width: ICON, height: ICON },
  state: { position: 'absolute', bottom: 0, width: 8, height: 8, borderRadius: 4 },
  name: { color: color.text, fontSize: font.note, textAlign: 'center' },
  none: { padding: space.row, color: color.hint, fontSize: font.body, textAlign: 'center' },
});
