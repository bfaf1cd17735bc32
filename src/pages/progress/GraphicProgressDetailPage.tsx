/*
 * Loads one progress report by the id in its route and shows its state, facts and history entry.
 * The route name and the creator decide the button at the foot: a link to further reports, a
 * deletion, or nothing. The deletion tells the store about the change before it leaves the page.
 * Until the report has arrived, the frame gets neither actions nor content.
 */
import { useDispatch } from 'react-redux';
import { formatUnixtimestampSimple, toQcStateShow, toQcStateShowColor } from '#/core/constants';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { DetailFrame, deleteAction, HistoryEntry, InfoHeading, InfoRows, perform, StateBand } from '#/records';
import { isMe } from '#/rights/persons';
import { moduleDataChanged } from '#/services/moduleData';
import { deleteGraphicProgress, getGraphicProgress } from '#/services/progress';
import { useRecord } from '#/widgets/lists/useRecord';

interface Props {
  navigation: Navigator;
  route: { key: string; name: string; params: { item?: { id: Id }; params?: { id: Id } } };
}

/** A progress report on a floor. Under its `Simple` name, the page links to the floor's other reports. */
export default function GraphicProgressDetailPage({ navigation, route }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  // The id can come under `item` or under `params`, where the list card puts the whole report;
  // `item` wins if both are there. Without either, the id is an empty text.
  const { id = '' } = route.params.item ?? route.params.params ?? {};
  const projectId = storage.loadProject();
  const { record, error, retry } = useRecord({ load: () => getGraphicProgress(projectId, id), query: id });
  const tint = toQcStateShowColor(record?.state);
  // Names the place in the rows and in the question before a deletion. Building A and floor 3F
  // give "A_3F"; if one is missing, the other stands alone without the underscore.
  const place = [record?.buildingName, record?.floorName].filter(Boolean).join('_');
  const remove = async () => {
    const isGone = await perform(() => deleteGraphicProgress(projectId, id), {
      busy: t('删除中...'),
      done: t('删除成功'),
      failed: t('删除失败！'),
    });
    // Without a successful deletion the page stays open and the store is not told of a change.
    if (!isGone) return;
    dispatch(moduleDataChanged(true));
    storage.goBack(navigation, route.key);
  };
  const more = {
    text: t('更多记录'),
    // The list page takes the floor and the type of inspection from this report as its filters.
    onPress: () => storage.pushNext(navigation, 'GraphicProgressMoreListPage', { params: record }),
  };
  const deletion = deleteAction(() => void remove());
  // Replaces only the text of the standard question and keeps its other settings. If the deletion
  // has no question, none is added.
  const question = deletion.question && {
    ...deletion.question,
    text: `“${place}”\n${t('删除后，数据不可恢复，请谨慎操作！')}`,
  };
  const isSimple = route.name === 'GraphicProgressDetailSimplePage';
  // The simple page never offers the deletion, not even to the creator. On the other page, only
  // the creator gets it.
  const actions = isSimple ? [more] : isMe(record?.creatorId) ? [{ ...deletion, question }] : [];
  return (
    <DetailFrame
      title={t('形象进度详情')}
      headerColor={tint}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      actions={record && actions}
      band={record && <StateBand text={t(toQcStateShow(record.state))} tint={tint} />}
    >
      {record && (
        <>
          <InfoHeading text={t('基本信息')} />
          <InfoRows
            rows={[
              { leftTitle: t('照片日期'), content: formatUnixtimestampSimple(record.photoDate) },
              { leftTitle: t('检查项'), content: record.inspectionTypeName },
              { leftTitle: t('楼栋楼层'), content: place },
              { leftTitle: t('完成时间:'), content: formatDate(record.finishDate, 'yyyy-MM-dd') },
              { leftTitle: t('抄送通知'), showType: 'userItems', data: record.notificationUsers },
            ]}
          />
          <HistoryEntry
            step={{
              id: record.id,
              handlerName: [record.creatorName, record.inspectionUserTitle].filter(Boolean).join('-'),
              commitTime: record.createTime,
              billType: '进度填报',
              description: record.description,
              files: record.files,
            }}
          />
        </>
      )}
    </DetailFrame>
  );
}
