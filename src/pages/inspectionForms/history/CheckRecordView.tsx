import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { isLocalId } from '#/core/ids';
import { isVideo } from '#/media/files/mediaFile';
import {
  CardAction,
  CardFoot,
  type InfoRow,
  InfoRows,
  InspectionProgressItemView,
  Notice,
  waitingActions,
} from '#/records';
import type { CheckRecord } from '#/services/inspectionForms';
import { InspectionFormCheckContentView } from './InspectionFormCheckContentView';

const isVideoFile = ({ name, extension }: { name?: string; extension?: string }) => isVideo(name) || isVideo(extension);

const rowsOf = ({ checkDate, checkUsers = [], checkedProcedureItems = [], description }: CheckRecord): InfoRow[] => [
  { leftTitle: t('检查日期'), content: formatUnixtimestampSimple(checkDate) },
  { leftTitle: t('检查人'), content: checkUsers.map(({ userName }) => userName).join(' ') },
  { leftTitle: t('检查内容'), content: <InspectionFormCheckContentView dataArray={checkedProcedureItems} /> },
  { leftTitle: t('检查记录'), content: description },
];

/** A recorded check. While it is queued on the device, it can be corrected or discarded. */
export function CheckRecordView({ record }: { record: CheckRecord }) {
  // Only for local ids, since the server's id of a check may equal the id of another form.
  const actions = isLocalId(record.id) && waitingActions('inspectionForm', record.id);
  return (
    <>
      <Notice text={record.problem} />
      <InfoRows rows={rowsOf(record)} />
      <InspectionProgressItemView
        showType="images"
        urls={(record.files ?? []).map((file) => (isVideoFile(file) ? { ...file, type: 'video' } : file))}
      />
      {actions && (
        <CardFoot>
          {actions.map((action) => (
            <CardAction key={action.text} action={action} />
          ))}
        </CardFoot>
      )}
    </>
  );
}
