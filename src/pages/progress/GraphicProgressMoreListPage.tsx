/*
 * Lists the progress reports that share the floor and type of inspection of the report given in
 * the route, within the current project. The records load in pages of ten, appear under the day of
 * their last update or creation, and use the same card as other lists.
 */
import { useSelector } from 'react-redux';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { AppState } from '#/core/state';
import { moduleUpdateKey } from '#/services/moduleData';
import { type GraphicProgressRecord, getGraphicProgressList } from '#/services/progress';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import GraphicProgressCellView from './GraphicProgressCellView';

interface Props {
  navigation: Navigator;
  route: { params: { params?: Partial<GraphicProgressRecord>; title?: string } };
}

/** All reports on one floor and stage, newest first. */
export default function GraphicProgressMoreListPage({ navigation, route }: Props) {
  const { params = {}, title } = route.params;
  // Selecting this entry renders the page again when it changes, and hands the new value to the
  // list as its marker.
  const marker = useSelector((state: AppState) => state.moduleDataReducer.data[moduleUpdateKey]);
  const list = useRecords({
    // The query is spread last, so a `page` or `size` added to it would replace the values given
    // here.
    load: (page, query) => getGraphicProgressList(query.deptId, { page, size: 10, ...query }),
    query: {
      floorIds: params.floorId,
      sort: 'createTime,desc',
      inspectionTypeIds: params.inspectionTypeId,
      deptId: storage.loadProject(),
    },
    marker,
  });
  return (
    <Page navigation={navigation} title={title ?? t('更多进度')}>
      <RecordList
        list={list}
        titleOf={({ updateTime, createTime }) => formatDate(updateTime ?? createTime, 'yyyy-MM-dd')}
        renderRow={({ item }) => <GraphicProgressCellView item={{ value: item }} navigation={navigation} />}
      />
    </Page>
  );
}
