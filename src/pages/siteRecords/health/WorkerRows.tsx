/*
 * Form field that identifies a worker by name and ID card number and fills in the rest from the
 * labour register. Leaving either input starts a search, whose result replaces the whole worker in
 * the form. A userId marks a worker as found: it stops further searches, and editing name or
 * number removes it again. Validation relies on the same mark, so a worker who was only typed in
 * is refused.
 */
import { useRef } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { useIsOpen } from '#/platform/useIsOpen';
import { useLatest } from '#/platform/useLatest';
import { type AntiUser, getAntiUserInfo } from '#/services/siteRecords/healthRecords';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { isOverlayOpen } from '#/widgets/overlay';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { InputListRow } from '#/widgets/rows/InputListRow';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { idNumber } from '../base/fields';
import { idProblem } from './fields';

/** The worker on a record: as typed, or as found in the labour register. */
interface Worker extends AntiUser {
  /** The worker's card was scanned, so the data cannot be changed. */
  isScanned?: boolean;
}

interface Props {
  worker: Worker;
  /**
   * Gets the complete worker, not a change to it; whatever is left out is gone.
   */
  onChange: (worker: Worker) => void;
}

/** Finds the worker by name, and takes the other data from the register. */
function WorkerRows({ worker, onChange }: Props) {
  const { userId, userName = '', idCardNum = '', sex, isScanned } = worker;
  const isOpen = useIsOpen();
  // look keeps the values of the render in which it started. This gives it the present ones after
  // the wait.
  const latest = useLatest(worker);
  // Remembers the sheet shown last, so that a second search can tell whether it is still open.
  const sheet = useRef('');
  const look = async () => {
    // Without a name there is nothing to search for, and a worker with a userId has already been
    // found.
    if (!userName || userId) return;
    Keyboard.dismiss();
    try {
      const found = await getAntiUserInfo(storage.loadProject(), { keyword: userName });
      // The user may have typed another name, or the form may be about another worker.
      if (!isOpen() || latest.current.userName !== userName || latest.current.userId) return;
      // The worker keeps no userId here, so validation reports that this person does not exist.
      if (!found.length) return onChange({ userName });
      const { idCardNum: typed } = latest.current;
      // A typed number decides between namesakes without asking. The test for an empty value
      // matters: otherwise a missing number would equal that of a register entry without one.
      const named = typed && found.find((one) => one.idCardNum === typed);
      if (named) return onChange(named);
      // The sheet takes the focus from the next field, which then starts a search, too.
      if (isOverlayOpen(sheet.current)) return;
      // Even a single match is offered here if no typed number confirmed it, so a name alone never
      // selects a worker.
      sheet.current = SelectActionSheet.show(t('请选择'), found, -1, (chosen) => onChange(chosen), {
        getItemText: (one) => [one.userName, one.idCardNum, one.sex].join('   '),
      });
    } catch (error) {
      logError('looking a worker up', error);
      showFailure(reasonOf(error, t('查询失败')));
    }
  };
  return (
    <>
      <RequiredStarView showStar>
        <InputListRow
          title={t('姓名')}
          placeholder={t('必填项')}
          content={userName}
          editable={!isScanned}
          bottomSeparator="indent"
          // Another name or another number means another worker.
          onChangeText={(text) => onChange(userId ? { userName: text } : { ...worker, userName: text })}
          onEndEditing={() => void look()}
        />
      </RequiredStarView>
      <RequiredStarView showStar>
        <InputListRow
          title={t('身份证号')}
          placeholder={t('必填项')}
          content={idCardNum}
          editable={!isScanned}
          maxLength={18}
          asTyped
          bottomSeparator="indent"
          onChangeText={(typed) => {
            // The converted text is stored, and this is what look later compares with the
            // register.
            const text = idNumber(typed);
            // Changing the number of a found worker keeps only name and number. The old userId,
            // sex and project would belong to somebody else, and without a userId the next search
            // can run.
            onChange(userId ? { userName, idCardNum: text } : { ...worker, idCardNum: text });
          }}
          onEndEditing={() => void look()}
        />
      </RequiredStarView>
      <DetailLinkRow title={t('性别')} content={sex} hideArrow bottomSeparator="indent" />
    </>
  );
}

/**
 * The userId is tested first, so a worker who was typed but not found gets this message even if
 * both inputs are filled.
 */
const problemOf = ({ userId, userName, idCardNum }: AntiUser): string | undefined => {
  if (!userId) return t('不存在此人');
  return userName ? idProblem(idCardNum) : t('请填写姓名');
};

export const workerField = (): Field => ({
  dataKey: 'worker',
  value: {},
  // The field's value is the whole worker, so both inputs and the search result go through this
  // one change.
  render: (field, change) => <WorkerRows worker={field.value as Worker} onChange={(worker) => change(worker, true)} />,
  // Missing parts become empty strings, and isScanned is left out because it only controls
  // editing. The project id is sent under two keys.
  convert: (value) => {
    const { userId = '', userName = '', idCardNum = '', sex = '', biProjectId = '' } = value as Worker;
    return { userId, userName, idCardNum, sex, biProjectId, segmentId: biProjectId };
  },
  // Checks the converted values. An empty userId is falsy like a missing one, so the replacement
  // above hides no problem.
  valid: (converted) => problemOf(converted as AntiUser),
});
