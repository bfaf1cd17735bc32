/*
 * Draws the stages of a delivery as expanded bars, from the last laboratory report down to the
 * application. `FacilityHistoryView` takes the record apart and draws a stage only if its data is
 * present; the application is always drawn. Each stage combines rows of labels and values with
 * `Media` blocks, which vanish when they have no files. The tenant configuration decides whether
 * the checklist, the certificates and some of the rows appear.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { color, font, space } from '#/core/tokens';
import { AttachmentsView } from '#/forms/media/AttachmentsView';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import { InfoRows } from '#/records';
import type {
  FacilityAcceptance,
  FacilityInfo,
  FacilityReport,
  FacilitySample,
  FacilityVerdict,
} from '#/services/materials';
import { AppText } from '#/widgets/AppText';
import { ExpandableBar } from '#/widgets/ExpandableBar';
import { loadIcon } from '#/widgets/icons/icons';
import { type ChecklistItem, convertAcceptanceContent, filesIn } from './checklist';
import { configured, deliveryRows, specificationOf } from './deliveryRows';
import { plainDay } from './states';

type Files = FacilityVerdict['files'];

/** URLs in a record may have expired, so stored files are loaded by id. Files on this device have only their URL. */
const withFreshUrl = <File extends { objectId?: string }>(file: File) =>
  file.objectId ? { ...file, url: undefined } : file;

/** Photos, videos and attachments under a title. */
export function Media({ title, files = [], videos = [], attachments }: MediaProps) {
  // The attachments arrive as one string. They are converted before anything is drawn, because
  // their number helps to decide whether the block appears at all.
  const papers = filesIn(attachments);
  // Callers can pass whatever the record holds without checking it first. If there are only
  // attachments, the block appears without `title`, because they are shown under their own
  // heading.
  if (!files.length && !videos.length && !papers.length) return null;
  return (
    <View style={styles.media}>
      {!!title && (files.length > 0 || videos.length > 0) && <AppText style={styles.title}>{title}</AppText>}
      <SimpleNetImagesView files={files.map(withFreshUrl)} videos={videos.map(withFreshUrl)} />
      <AttachmentsView title={t('附件')} files={papers} />
    </View>
  );
}

/**
 * All fields are optional, so a whole record can be spread into `Media`, which reads just these
 * four.
 */
interface MediaProps {
  title?: string;
  files?: Files;
  videos?: Files;
  attachments?: string;
}

/** The checked items with their results. */
const FacilityChecklistResultView = ({ dataList }: { dataList: readonly ChecklistItem[] }) =>
  dataList.map(({ id, name, checked, imageFiles = [] }) => (
    <View key={id} style={styles.item}>
      <Image
        source={loadIcon(checked ? 'icon_choose_list_selected' : 'icon_doc_close')}
        accessibilityLabel={checked ? t('合格') : t('不合格')}
        style={styles.mark}
        tintColor={checked ? color.good : color.bad}
      />
      <View style={styles.itemText}>
        <AppText style={styles.text}>{name}</AppText>
        <SimpleNetImagesView files={imageFiles.map(withFreshUrl)} allowSingle={false} />
      </View>
    </View>
  ));

/**
 * The photos belong between two groups of rows, which is why `deliveryRows` returns the rows in
 * two parts. In the `Media` element, `title` must follow the spread: a later prop wins over a
 * field of the same name in the record.
 */
const Application = ({ info }: { info: FacilityInfo }) => {
  const { above, below } = deliveryRows(info);
  return (
    <>
      <InfoRows rows={above} />
      <Media {...info} title={t('进场材料及运输车辆照片信息')} />
      <InfoRows rows={below} />
    </>
  );
};

/** The result of a check, if the record contains one. */
const resultRow = ({ qualified }: { qualified?: boolean }) => ({
  leftTitle: `${t('结果')}:`,
  content: typeof qualified === 'boolean' ? (qualified ? t('合格') : t('不合格')) : '',
});

/**
 * `info` accompanies the verdict because the criteria of the checklist and the names of the owners
 * are stored with the delivery.
 */
interface VerdictProps {
  verdict: FacilityVerdict;
  info: FacilityInfo;
}

const Checklist = ({ verdict, info }: VerdictProps) => {
  const { enable, title } = TenantCustomConfig.facilityCustomConfig().detail.acceptanceContent;
  // A checklist that is switched off is treated like an empty one. The next line then returns
  // null, so no title is left standing without items.
  const items = enable ? convertAcceptanceContent(info.acceptanceContent, verdict) : [];
  if (!items.length) return null;
  return (
    <View style={styles.media}>
      <AppText style={styles.title}>{t(title || '检查内容')}</AppText>
      <FacilityChecklistResultView dataList={items} />
    </View>
  );
};

/** The supervisor's result, which the owner sees before confirming the delivery. */
export const SupervisorVerdict = ({ verdict, info }: VerdictProps) => {
  // Certificates are shown only if the tenant has enabled them, even when the verdict contains
  // such files.
  const { certification, needTest } = TenantCustomConfig.facilityCustomConfig().detail;
  // `sendUserId` doubles as the answer to whether a test is needed: the row says yes if it is set
  // and no otherwise. The name of the sender also requires `needTest.enable`; without it, the
  // content is empty.
  const { sceneFiles, videos, attachments, sendUserId, sendUserName } = verdict;
  return (
    <>
      <Checklist {...{ verdict, info }} />
      {certification.enable && <Media title={t('材料出厂证明')} files={verdict.certificationFiles} />}
      <Media title={t('现场验收情况')} files={sceneFiles} {...{ videos, attachments }} />
      <InfoRows
        rows={[
          resultRow(verdict),
          configured('firstBatch', verdict.firstBatch ? t('是') : t('否')),
          { leftTitle: t('验收描述：'), content: verdict.description },
          configured('needTest', sendUserId ? t('是') : t('否')),
          { leftTitle: t('送检人：'), content: needTest.enable && sendUserId ? sendUserName : '' },
        ]}
      />
    </>
  );
};

/** The name of the owner who has confirmed the delivery. There may be several owners. */
const ownerOf = ({ creatorId }: FacilityVerdict, { ownerUserIds = [], ownerUserNames = [] }: FacilityInfo) =>
  ownerUserNames[ownerUserIds.findIndex((id) => sameId(id, creatorId))];

/**
 * Unlike the supervisor's result, this one takes its photos from `files`, not `sceneFiles`. The
 * name is found by position: with owner ids 4 and 9, a verdict created by 9 gets the second name.
 * If the creator isn't among the owners, `findIndex` gives -1 and the name is undefined.
 */
const OwnerVerdict = ({ verdict, info }: VerdictProps) => (
  <>
    <Checklist {...{ verdict, info }} />
    <Media title={t('现场验收情况')} files={verdict.files} videos={verdict.videos} attachments={verdict.attachments} />
    <InfoRows
      rows={[
        configured('owner', ownerOf(verdict, info)),
        resultRow(verdict),
        { leftTitle: t('验收描述：'), content: verdict.description },
      ]}
    />
  </>
);

/** The sample that was sent to the laboratory. */
export const sampleRows = (info: FacilityInfo, sample: FacilitySample, title = t('材设名称：')) => [
  { leftTitle: title, content: info.facilityName },
  { leftTitle: t('规格型号：'), content: specificationOf(info) },
  { leftTitle: t('送检数量：'), content: `${sample.quantity ?? ''}${t('组')}` },
  { leftTitle: t('送检时间：'), content: plainDay(sample.sendDate) },
];

/**
 * The whole record is needed, because the delivery and the person who sent the sample come from
 * different parts of it.
 */
interface SampleProps {
  sample: FacilitySample;
  record: FacilityAcceptance;
}

/**
 * Serves the first test and the retest. In both cases the sender is the one named in the
 * supervisor's result, and is left undefined if the record has no such result.
 */
const Sample = ({ sample, record }: SampleProps) => (
  <>
    <InfoRows
      rows={[
        ...sampleRows(record.acceptanceInfo, sample, t('材料名称：')),
        { leftTitle: t('送检人：'), content: record.supervisorConfirmInfo?.sendUserName },
      ]}
    />
    <Media title={t('送检照片')} files={sample.files} />
  </>
);

/**
 * Serves both reports. False and undefined differ here: false is shown as failed, while a report
 * without `qualified` gets an empty result.
 */
const Report = ({ files, attachments, qualified }: FacilityReport) => (
  <>
    <InfoRows rows={[resultRow({ qualified })]} />
    <Media title={t('送检报告')} {...{ files, attachments }} />
  </>
);

/**
 * Callers pass the untranslated title, which is translated here. The key can't be derived from the
 * title, because both reports have the same one and every owner's stage does too.
 */
const stage = (key: string, title: string, content: ReactNode) => (
  <ExpandableBar key={key} title={t(title)} expand>
    {content}
  </ExpandableBar>
);

/** The history of a delivery, newest entry first. */
export function FacilityHistoryView({ detail }: { detail: FacilityAcceptance }) {
  // `info` is used without a check, so every record must contain `acceptanceInfo`. The other parts
  // are optional and appear as the delivery progresses.
  const { acceptanceInfo: info, supervisorConfirmInfo, ownerConfirmInfo, exitConfirmInfo } = detail;
  // The single confirmation stands in only if the list is undefined. One confirmation and no list
  // gives one owner stage, an empty list gives none, and a list of two gives two, whatever the
  // single field contains.
  const { ownerConfirmInfos = ownerConfirmInfo ? [ownerConfirmInfo] : [] } = detail;
  // These parts follow one another as test, report, retest and second report. The markup below
  // draws them in reverse, so a new kind of stage has to be inserted by its time and not appended
  // at the end.
  const { testInfo, testReportInfo, retestInfo, retestReportInfo } = detail;
  return (
    <>
      {retestReportInfo && stage('retestReport', '报告结果', <Report {...retestReportInfo} />)}
      {retestInfo && stage('retest', '取样复检', <Sample sample={retestInfo} record={detail} />)}
      {testReportInfo && stage('testReport', '报告结果', <Report {...testReportInfo} />)}
      {testInfo && stage('test', '取样送检', <Sample sample={testInfo} record={detail} />)}
      {exitConfirmInfo &&
        stage(
          'exit',
          '材设退场',
          <>
            <InfoRows rows={[{ leftTitle: t('处理描述:'), content: exitConfirmInfo.description }]} />
            <Media title={t('现场情况')} files={exitConfirmInfo.sceneFiles} videos={exitConfirmInfo.videos} />
          </>,
        )}
      {ownerConfirmInfos.map((verdict) =>
        stage(`owner${verdict.creatorId}`, '进场验收确认', <OwnerVerdict {...{ verdict, info }} />),
      )}
      {supervisorConfirmInfo &&
        stage('supervisor', '进场验收', <SupervisorVerdict verdict={supervisorConfirmInfo} info={info} />)}
      {stage('application', '材设申请', <Application info={info} />)}
    </>
  );
}

const styles = StyleSheet.create({
  media: { paddingHorizontal: space.row, paddingVertical: 6, gap: 8 },
  title: { color: color.textSecond, fontSize: font.body },
  item: { flexDirection: 'row', gap: 8 },
  itemText: { flex: 1, gap: 6 },
  mark: { width: 18, height: 18 },
  text: { color: color.text, fontSize: font.value },
});
