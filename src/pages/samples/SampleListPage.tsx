/*
 * Shows the samples of the current project under tabs for all, for those to be dealt with and for
 * a chosen filter. The tab or the filter becomes an object of request fields, which the list sends
 * along with each page it loads. Every card carries the state and the user's next step, and a
 * press opens the details. Evaluations and followed bills reload the list through their topics.
 */
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import { choice, filterOf, group, stateTabs } from '#/records/lists/listFilter';
import { FOLLOWED } from '#/services/bills/notices';
import { getSampleProjectList, type Sample } from '#/services/samples';
import { RecordList } from '#/widgets/lists/RecordList';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { sampleActions } from './sampleActions';
import {
  SAMPLES_CHANGED,
  SAMPlE_PROJECT_EVALUATION_RESPONSIBLE,
  SAMPlE_PROJECT_EVALUATION_REVIEWER,
  SAMPlE_PROJECT_EVALUATION_SELF,
  stateOf,
  states,
} from './states';

const tabs = [
  { name: '全部', state: '' },
  { name: '待处理', state: 'TODO' },
  { name: '筛选', state: 'filter' },
];

/**
 * The keys `states` and `sources` must match the fields of `filter` in `ListProps`, because the
 * chosen values go into the request under these names. The choices for the state come from
 * `states`, so a new state there appears here too.
 */
const filterInfo = () =>
  filterOf(
    group('样板状态', 'states', ...Object.entries(states).map(([code, { name }]) => choice(name, code))),
    group(
      '与我有关',
      'sources',
      choice('我自评的', SAMPlE_PROJECT_EVALUATION_SELF),
      choice('我点评的', SAMPlE_PROJECT_EVALUATION_REVIEWER),
      choice('我验收的', SAMPlE_PROJECT_EVALUATION_RESPONSIBLE),
    ),
  );

interface ListProps {
  navigation: Navigator;
  filter: { states?: string[]; sources?: string[] };
}

function SampleList({ navigation, filter }: ListProps) {
  const projectId = storage.loadProject();
  // The filter is spread after `page` and `size`, so a filter field with one of these names would
  // override it.
  const list = useRecords({
    load: (page) => getSampleProjectList({ projectId, page, size: 20, ...filter }),
    query: filter,
    reloadOn: [SAMPLES_CHANGED, FOLLOWED],
  });
  // The defaults keep the word "undefined" out of the lines: a sample without a position shows the
  // label 位置： alone.
  const renderCard = (sample: Sample) => {
    const { id, name = '', sampleTypeName = '', position = '', constructionCompanyName = '' } = sample;
    // A state that is not in the table has an empty name, and the card then gets no tag.
    const state = stateOf(sample.state);
    return (
      <RecordCard
        title={name}
        isName
        icon="icon_facility_material"
        label={name}
        state={!!state.name && <StateTag text={t(state.name)} colours={state.colours} />}
        lines={[
          `${t('类型：')}${sampleTypeName}`,
          `${t('位置：')}${position}`,
          `${t('实施单位：')}${constructionCompanyName}`,
        ]}
        actions={sampleActions(navigation, sample, projectId)}
        onPress={() =>
          storage.pushNext(navigation, 'SampleProjectDetailPage', { params: { projectId, id }, state: sample.state })
        }
      />
    );
  };
  return (
    <RecordList list={list} cardWidth={380} renderRow={({ item }) => renderCard(item)} contentStyle={styles.list} />
  );
}

interface Props {
  navigation: Navigator;
  /**
   * The title can arrive at either level. The outer name comes first, then the inner one, then
   * 样板管理.
   */
  route: { params?: { name?: string; params?: { name?: string } } };
}

/** The samples of the project, with their next steps. */
export default function SampleListPage({ navigation, route: { params } }: Props) {
  // Built once for each mounted page, so the tabs and their filter stay the same objects from one
  // render to the next.
  const ownTabs = useMemo(() => stateTabs(tabs, filterInfo()), []);
  return (
    <Page navigation={navigation} title={params?.name ?? params?.params?.name ?? t('样板管理')} column="full">
      <StateTabs
        tabs={ownTabs}
        renderList={({ state, filterInfo: chosen }) => (
          <SampleList
            navigation={navigation}
            filter={chosen ? { ...chosen.values } : state === 'TODO' ? { states: [state] } : {}}
          />
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
