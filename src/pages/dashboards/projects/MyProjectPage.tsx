/*
 * Shows the projects in one state as a tree of projects, stages and site sections. The module's
 * extData names the state, whose code is the query for the stages; projects are derived from the
 * stages' project names. Sections are requested when a stage is first opened and kept by stage id,
 * and the tree's entries are rebuilt from both sources. From a section the user goes on to its
 * buildings or its plan.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { mapLimited } from '#/core/mapLimited';
import type { PageName } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { CardAction, perform } from '#/records';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getProjectsSimple, type Stage } from '#/services/dashboards/buildingPlans';
import { getProjectInfo } from '#/services/projects';
import type { StageSegment } from '#/services/projects/api';
import { AppText } from '#/widgets/AppText';
import { FailedView } from '#/widgets/lists/FailedView';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { useRecords } from '#/widgets/lists/useRecords';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import { FoldingTree, type TreeEntry } from '../tree/FoldingTree';

/** The server's codes for the states that a module can name. */
const stateCodes: Record<string, string> = {
  UnderConstruction: 'Tellan_Project_State_Building',
  ConstructionComplete: 'Tellan_Project_State_Completion',
  Joining: 'Tellan_Project_State_Join',
};

interface Section {
  segment: StageSegment;
  stage: Stage;
}

/** A site section with its contractor, and links to its buildings and its plan. */
function SectionRow({ segment, stage }: Section) {
  // Both target pages get the same parameters. The row has no navigator of its own and passes
  // null.
  const open = (page: PageName) => storage.pushNext(null, page, { data: { segmentData: segment, projectData: stage } });
  return (
    <View style={styles.section}>
      <AppText style={styles.name}>{segment.name}</AppText>
      {!!segment.contractorName && (
        <AppText style={styles.firm}>{`${t('施工单位')}  ${segment.contractorName}`}</AppText>
      )}
      <View style={styles.buttons}>
        <CardAction
          record={segment.name}
          action={{ text: t('楼栋信息'), tone: 'main', onPress: () => open('BuildingSelectPage') }}
        />
        <CardAction record={segment.name} action={{ text: t('内控信息'), onPress: () => open('InternalNodePage') }} />
      </View>
    </View>
  );
}

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string; moduleCode?: string } };
}

/** The projects in one state, with their stages and site sections. */
export default function MyProjectPage({ navigation, route }: Props) {
  const { title = '', moduleCode } = route.params ?? {};
  const { state = '' } = AuthorityUtil.getModuleInfoByCode(moduleCode, storage.enterprise)?.extData ?? {};
  // A state that is missing or not in the table gives an empty query instead of undefined.
  const list = useRecords({ load: (_page, code) => getProjectsSimple(code), query: stateCodes[String(state)] ?? '' });
  /** The sections of the stages that were opened, by stage. */
  const [segments, setSegments] = useState<Record<string, StageSegment[]>>({});
  const stages = list.records;

  // The prefixes keep the ids of the three levels apart, as a stage and a section could have the
  // same number. A stage 7 of project A becomes "stage 7" below "project A", and its section 3201
  // becomes "segment 3201" below "stage 7" once it is loaded.
  const entries = useMemo(() => {
    // Several stages share a project, so the names are reduced to one entry each, in the order of
    // their first stage. Stages without a project name meet under one entry with an empty title.
    const names = [...new Set(stages.map(({ projectName = '' }) => projectName))];
    return [
      ...names.map((name): TreeEntry<Section> => ({ id: `project ${name}`, title: name })),
      ...stages.flatMap((stage): TreeEntry<Section>[] => [
        { id: `stage ${stage.id}`, parentId: `project ${stage.projectName ?? ''}`, title: stage.name ?? '' },
        ...(segments[stage.id] ?? []).map((segment) => ({
          id: `segment ${segment.id}`,
          parentId: `stage ${stage.id}`,
          title: segment.name,
          leaf: { segment, stage },
        })),
      ]),
    ];
  }, [stages, segments]);

  const loadSegments = (stageIds: Id[]) => {
    const load = async (id: Id) => {
      const project = await getProjectInfo(id);
      // Without this check, a missing reply would be stored as a stage without sections, and the
      // stage would not be asked for again.
      if (!project || !sameId(project.id, id)) throw new Error('The stage has not arrived.');
      // Several stages can finish loading in any order, so each adds its sections to the newest
      // state instead of replacing what another has just stored. An empty list is stored too and
      // marks the stage as loaded.
      setSegments((before) => ({ ...before, [id]: project.segments ?? [] }));
    };
    return perform(() => mapLimited(stageIds, load), { busy: t('加载中...'), failed: t('加载失败') });
  };
  const onOpen = (id: string) => {
    const stage = stages.find((one) => id === `stage ${one.id}`);
    // Project entries match no stage and load nothing. A stage whose load failed has no list yet,
    // so opening it again repeats the request.
    return stage && !segments[stage.id] ? loadSegments([stage.id]) : undefined;
  };
  const refresh = () => {
    list.reload();
    // Only stages that were loaded before are requested again. Their old sections stay in the tree
    // until the new ones replace them.
    const opened = Object.keys(segments);
    if (opened.length) void loadSegments(opened);
  };

  const content = () => {
    if (!stages.length && list.loading !== undefined) return <LoadingView />;
    if (!stages.length && list.error) return <FailedView error={list.error} onRetry={list.retry} />;
    // Once there are stages, an error of a reload appears above the tree and doesn't replace it.
    return (
      <>
        <ListEnd error={list.error} onRetry={list.retry} />
        <FoldingTree
          entries={entries}
          onOpen={onOpen}
          onRefresh={refresh}
          renderLeaf={(section) => <SectionRow {...section} />}
        />
      </>
    );
  };
  return (
    <Page navigation={navigation} title={title}>
      {content()}
    </Page>
  );
}

const styles = StyleSheet.create({
  section: {
    gap: 6,
    paddingLeft: space.settings + 32,
    paddingRight: space.settings,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.row,
  },
  name: { color: color.text, fontSize: font.value },
  firm: { color: color.textSecond, fontSize: font.body },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 12, marginTop: 4 },
});
