/*
 * Shows the progress of each site section in two lists, the nodes of the internal plan and the
 * construction work with its photo. Both load the site sections first and then the details for
 * each, and hand the joined records to ReportSection. The construction list can also replace a
 * photo: replace opens the photo choice, uploads the picture, stores it for the section and
 * period, and reloads that list.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { mapLimited } from '#/core/mapLimited';
import { color, font, lineHeight, space } from '#/core/tokens';
import { showActions } from '#/media/actionSheet';
import type { MediaFile } from '#/media/files/mediaFile';
import { photoActions } from '#/media/photoActions';
import { CardAction, perform } from '#/records';
import type { BillFileRecord } from '#/services/bills';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';
import {
  getDeptNodesList,
  getDeptSegmentPicture,
  getDeptSegmentsList,
  getInternalNodesList,
  getInternalSegmentsList,
  type ReportPeriod,
  updateDeptSegmentPicture,
} from '#/services/dashboards/weeklyReports';
import { WaterMarkManager } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';
import { useRecords } from '#/widgets/lists/useRecords';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { buildingStates } from '../building/BuildNodeItemView';
import { InternalNodeCard } from '../internal/InternalNodeListView';
import { dayOf } from '../nodes/NodeFace';
import { uploadPhotos } from '../nodes/PicturePage';
import { INTERNAL_NODES } from '../toDo';
import { REPORTED } from './ReportPage';
import { ReportGroupView, ReportSection, segmentTitle } from './ReportSection';

interface Props {
  period: ReportPeriod;
}

/** What the departments have done for each site section. */
export function InternalProgressSectionView({ period }: Props) {
  const list = useRecords({
    // For 5 segments this makes 1 + 5 = 6 service calls. The details are loaded with the list and
    // not when a group is opened, so opening one needs no waiting.
    load: async (_page, query) =>
      mapLimited(await getInternalSegmentsList(query), async (segment) => ({
        ...segment,
        nodes: await getInternalNodesList({ ...query, segmentId: segment.id }),
      })),
    query: period,
    reloadOn: [INTERNAL_NODES, REPORTED],
  });
  // The groups get no onReport, so they have no report button.
  return (
    <ReportSection icon="icon_anysis_week_plan" title={t('内控计划进展情况')} list={list}>
      {(segment) => (
        <ReportGroupView title={segmentTitle(segment)}>
          {segment.nodes.map((node) => (
            <InternalNodeCard key={node.id} node={node} />
          ))}
        </ReportGroupView>
      )}
    </ReportSection>
  );
}

/** Nodes that changed during the week or were due in it may not be finished, so show their state too. */
const standingOf = ({ state = '', plannedEndDate, actualEndDate }: BuildingNode): string => {
  // IN_PROGRESS is decided before the lookup and so overrides whatever buildingStates holds for
  // it. The word is still untranslated here; t is applied in the return.
  const word = state === 'IN_PROGRESS' ? '进行中' : buildingStates[state];
  // An actual end date is shown bare, while a planned one gets a label, so the two can't be
  // confused. A node in progress that is due on 10 May reads as the state, two spaces, the label
  // and that day.
  const day = actualEndDate ? dayOf(actualEndDate) : `${t('计划完成日期：')}${dayOf(plannedEndDate)}`;
  // A state without a word is filtered out, which leaves the day alone without leading spaces.
  return [word && t(word), day].filter(Boolean).join('  ');
};

/** What was built in each site section, with a photo. Photos can be replaced only in reports on whole weeks. */
export function ConstructionProgressSectionView({ period, isWeek }: Props & { isWeek: boolean }) {
  const list = useRecords({
    // For 5 segments this makes 1 + 2 * 5 = 11 service calls, as nodes and picture are requested
    // separately.
    load: async (_page, query) =>
      mapLimited(await getDeptSegmentsList(query), async (segment) => {
        // The period and the segment together identify the picture; the update in replace sends
        // the same combination.
        const place = { ...query, segmentId: segment.id };
        // Both requests run side by side, and if either fails, the segment fails as a whole. The
        // default covers a segment without a picture, so files[0] below is simply undefined.
        const [nodes, { files = [] }] = await Promise.all([getDeptNodesList(place), getDeptSegmentPicture(place)]);
        return { ...segment, nodes, files };
      }),
    query: period,
    reloadOn: [REPORTED],
  });
  // Serves both adding and changing the photo. The update sends the new file as the complete list,
  // so there is no separate step for removing the old one.
  const replace = (segmentId: string | number) => {
    const save = async (photos: MediaFile[]) => {
      const work = async () => {
        // The upload comes first because the update needs the resulting file records. If it fails,
        // the update isn't sent and the stored picture stays as it was.
        const files: BillFileRecord[] = await uploadPhotos(photos, period.projectId);
        await updateDeptSegmentPicture({ ...period, segmentId, files });
      };
      // Reloads this list directly instead of emitting REPORTED, so the other sections aren't
      // loaded again. After a failure the list is left alone.
      if (await perform(work, { busy: t('提交中'), failed: t('上传图片失败') })) list.reload();
    };
    const watermarkSetting = WaterMarkManager.getProgressWatermarkSetting();
    // At most one photo can be chosen. An empty choice is ignored, so cancelling doesn't clear the
    // stored picture.
    showActions(photoActions(1, (photos) => photos.length > 0 && void save(photos), { watermarkSetting }));
  };
  // The same test on files[0] decides whether a thumbnail is shown and whether the button offers
  // to change or to add a photo. In a free range the button is absent, but an existing photo is
  // still shown.
  return (
    <ReportSection icon="icon_plan_analysis_report_leading" title={t('工程施工进展情况')} list={list}>
      {(segment) => (
        <ReportGroupView title={segmentTitle(segment)}>
          <View style={styles.progress}>
            <AppText style={styles.heading}>{t('施工进展')}</AppText>
            {segment.nodes.map((node) => (
              <AppText key={node.id} style={styles.line}>
                {`${node.buildingName ?? ''}  ${node.name ?? ''}\n${standingOf(node)}`}
              </AppText>
            ))}
            <AppText style={styles.heading}>{t('现场照片')}</AppText>
            <View style={styles.photo}>
              {segment.files[0] && (
                <ThumbnailImage objectId={segment.files[0].objectId} resizeMode="cover" style={styles.picture} />
              )}
              {isWeek && (
                <CardAction
                  record={segment.name}
                  action={{
                    text: segment.files[0] ? t('更换照片') : t('添加照片'),
                    onPress: () => replace(segment.id),
                  }}
                />
              )}
            </View>
          </View>
        </ReportGroupView>
      )}
    </ReportSection>
  );
}

const styles = StyleSheet.create({
  progress: { gap: 6, paddingHorizontal: space.row, paddingBottom: space.card },
  heading: { marginTop: 6, color: color.text, fontSize: font.body, fontWeight: 'bold' },
  line: { color: color.textSecond, fontSize: font.body, lineHeight: lineHeight(font.body) },
  photo: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: 120, height: 90, borderRadius: 4 },
});
