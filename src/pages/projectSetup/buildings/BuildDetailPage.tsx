/*
 * Shows a building with its floors and offers to edit, delete or extend it. One load joins the
 * building with its floors, and a change to the project setup triggers it again, so edits made on
 * the pages opened from here show up. The item from the route supplies the id throughout, and its
 * name stands in until the record is there. Actions appear only once there is a record.
 */
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, InfoHeading, InfoRows, perform, type RecordAction } from '#/records';
import {
  deleteBuild,
  getBuildingList,
  getFloorList,
  PROJECT_SETUP_CHANGED,
  type SetupBuilding,
} from '#/services/projectSetup';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { EntryRow } from '../EntryRow';
import type { SetupParams } from '../params';
import { floorsText } from './floorsText';

interface Props {
  navigation: Navigator;
  route: { key: string; params: SetupParams & { item: SetupBuilding } };
}

/** A building and its floors. */
export default function BuildDetailPage({ navigation, route }: Props) {
  const { projectId, tenantId, item } = route.params;
  const load = async () => {
    // Both requests run at the same time, and if one fails the whole load fails.
    const [buildings, floors] = await Promise.all([
      getBuildingList(tenantId, projectId),
      getFloorList(tenantId, projectId, item.id),
    ]);
    // A building that is no longer in the list makes the load return undefined, so the page shows
    // neither content nor actions.
    const building = buildings.find(({ id }) => sameId(id, item.id));
    // The list of buildings may not contain their floors.
    return building && { ...building, floors };
  };
  const { record, error, retry } = useRecord({ load, query: item.id, reloadOn: [PROJECT_SETUP_CHANGED] });
  const own = { projectId, tenantId };
  // This is also empty before the first load, but the actions and the text for no floors wait for
  // the record, so neither shows too early.
  const floors = record?.floors ?? [];

  // The page is left only after a successful deletion. After a failure it stays open with its
  // record.
  const remove = async () => {
    if (await perform(() => deleteBuild(tenantId, projectId, item.id), { busy: t('...'), failed: t('删除失败') }))
      storage.goBack(navigation, route.key);
  };
  // The question is part of the action, so the handler itself does not ask again.
  const removal: RecordAction = {
    text: t('删除'),
    tone: 'danger',
    question: {
      title: t('单体及其楼层信息将被删除'),
      text: `“${(record ?? item).name}”\n${t('信息删除后将不可恢复，确定删除吗？')}`,
      confirm: t('删除'),
    },
    onPress: () => void remove(),
  };
  // A building with floors leads to their list, and one without leads to the page that creates
  // them in one go.
  const toFloors: RecordAction = floors.length
    ? {
        text: t('编辑楼层'),
        tone: 'second',
        onPress: () => storage.pushNext(navigation, 'FloorListPage', { ...own, buildId: item.id }),
      }
    : {
        text: t('快速创建楼层'),
        tone: 'main',
        // This page needs the whole building, as it shows the name and reads the id, whereas the
        // list of floors gets by with the id.
        onPress: () => storage.pushNext(navigation, 'FloorNumPage', { ...own, buildItem: record ?? item }),
      };
  return (
    <DetailFrame
      title={t('楼栋详情')}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      actions={record ? [removal, toFloors] : []}
    >
      {record && (
        <>
          <EntryRow
            icon="icon_main_building"
            title={record.name}
            note={floorsText(record)}
            onPress={() => storage.pushNext(navigation, 'BuildCreatePage', { ...own, item: record })}
          />
          <InfoHeading text={t('楼层信息')} />
          {floors.length ? (
            <InfoRows rows={floors.map(({ code = '', name }) => ({ leftTitle: code, content: name }))} />
          ) : (
            <NoDataView text={t('暂无楼层信息')} />
          )}
        </>
      )}
    </DetailFrame>
  );
}
