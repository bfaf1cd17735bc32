/*
 * Lists the checks made in the current project and shows a single one in detail. Both tabs of the
 * list use the same listing, and the second merely adds a filter for mismatches to its query. A
 * pressed row passes on only its id, and the detail page loads the record itself. Text and colour
 * of a result come from one function, so the list and the detail page agree.
 */
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { stateTag } from '#/core/tokens';
import { DetailFrame, InfoRows, StateBand } from '#/records';
import { getStaffCheckRecords, getStaffRecordDetail, type StaffCheckRecord } from '#/services/siteRecords/workerPapers';
import { useRecord } from '#/widgets/lists/useRecord';
import { ListingPage, listing } from '../base/listing';
import { SitePhotos } from '../base/SitePhotos';
import { CHECK_SAVED, MATCHED, NOT_MATCHED } from './check';

/**
 * Only the exact matched value counts as a match. Every other value, a missing one included, is
 * shown as a mismatch.
 */
const verdictOf = ({ qualified }: Pick<StaffCheckRecord, 'qualified'>) =>
  qualified === MATCHED
    ? { text: t('人证合一', { context: 'result' }), colours: stateTag.done }
    : { text: t('人证不合'), colours: stateTag.act };

const checks = listing<StaffCheckRecord>({
  // The query is spread last, so the mismatch tab sends its qualified value along with project and
  // page. The tab for all checks adds no such value.
  load: (page, query) => getStaffCheckRecords({ projectId: storage.loadProject(), page, ...query }),
  columns: () => [
    { title: t('姓名'), text: ({ name }) => name },
    { title: t('日期'), text: ({ createTime }) => formatDate(createTime, 'yyyy-MM-dd') },
    { title: t('结果'), text: (check) => verdictOf(check).text, color: (check) => verdictOf(check).colours.text },
  ],
  // The detail page fetches the record anew by this id, so the row's own data is not handed over.
  onPress: ({ id }, navigation) => storage.pushNext(navigation, 'CredentialDetailPage', { id }),
  reloadOn: CHECK_SAVED,
});

/** The workers who were checked in this project. */
export const CredentialListPage = ({ navigation }: { navigation: Navigator }) => (
  <ListingPage
    navigation={navigation}
    title={t('检查记录')}
    records={[
      { title: t('全部'), state: 'all', records: checks },
      { title: t('人证不合'), state: 'not', records: checks, query: { qualified: NOT_MATCHED } },
    ]}
  />
);

interface DetailProps {
  navigation: Navigator;
  route: { key: string; params: { id: Id } };
}

export function CredentialDetailPage({ navigation, route }: DetailProps) {
  const { id } = route.params;
  // The request needs the current project as well as the id, and the project is read from storage
  // when the load runs.
  const {
    record: check,
    error,
    retry,
  } = useRecord({ load: () => getStaffRecordDetail({ projectId: storage.loadProject(), id }), query: id });
  // Undefined until the record has arrived. Header colour and band stay unset until then, so no
  // result is shown too early.
  const verdict = check && verdictOf(check);
  return (
    <DetailFrame
      title={t('检查详情')}
      headerColor={verdict?.colours.text}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      band={verdict && <StateBand text={verdict.text} tint={verdict.colours.text} />}
    >
      {check && (
        <>
          <InfoRows
            rows={[
              { leftTitle: t('姓名:'), content: check.name },
              { leftTitle: t('身份证号:'), content: check.identification },
              { leftTitle: t('检查日期:'), content: formatDate(check.createTime, 'yyyy-MM-dd') },
              { leftTitle: t('问题描述:'), content: check.description },
            ]}
          />
          <SitePhotos files={check.files} />
        </>
      )}
    </DetailFrame>
  );
}
