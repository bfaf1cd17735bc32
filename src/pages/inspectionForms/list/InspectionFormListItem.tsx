import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { type RecordAction, RecordCard, StateTag } from '#/records';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { InspectionForm } from '#/services/inspectionForms';
import { gotoInspectionFormDetailPage, gotoInspectionFormRecordPage, placeOf, stateOf } from '../forms';

interface Props {
  form: InspectionForm;
  navigation?: MaybeNavigator;
}

/** The card of a form: its place, the current procedure and the user's actions. */
export function InspectionFormListItem({ form, navigation }: Props) {
  const { state, nextCheckingProcedureName: next, completionDate } = form;
  const place = placeOf(form);
  const isOpen = state !== 'done';
  const mayChange = predicates.isInspectionFormCheckSubmit(null, isMe(form.creatorId));
  const edit: RecordAction = {
    text: t('编辑'),
    onPress: () => storage.pushNext(navigation, 'InspectionFormNewPage', { item: form }),
  };
  const check: RecordAction = {
    text: t('检查'),
    tone: 'main',
    onPress: () => gotoInspectionFormRecordPage(navigation, { item: form }),
  };
  return (
    <RecordCard
      label={place}
      title={place}
      isName
      icon="icon_main_drawer_project"
      state={<StateTag {...stateOf(form)} />}
      lines={[
        form.unsent?.problem,
        isOpen && next && `${t('待检查工序')} ${next}`,
        !isOpen && `${t('完成日期')} ${formatUnixtimestampSimple(completionDate)}`,
      ]}
      actions={mayChange ? [edit, ...(isOpen ? [check] : [])] : []}
      onPress={() => gotoInspectionFormDetailPage(navigation, { item: form })}
    />
  );
}
