/*
 * Builds the form fields that the pages on plan nodes share: texts, photos, deliverables, notified
 * people, delay reasons and progress. Each function returns a field whose `convert` turns the form
 * value into a piece of the request under a fixed or given key. Where a field can be mandatory,
 * the `missing` text both marks it for the user and is the message of its check. Fields that
 * corrections reuse take an initial value from the earlier report.
 */
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { OpenChoices } from '#/forms/choices/OpenChoiceRow';
import type { Field } from '#/forms/engine';
import { AttachmentChooserView } from '#/forms/media/AttachmentChooserView';
import type { AttachmentFileEntry } from '#/forms/media/AttachmentsView';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { WaterMarkManager } from '#/services/photoWatermark';
import { getProcessFeedbackReasons } from '#/services/plans';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { InputListRow } from '#/widgets/rows/InputListRow';

/**
 * Titles, placeholders and messages are given in Chinese, since `text` translates them itself.
 */
interface TextOptions {
  title: string;
  placeholder?: string;
  value?: string;
  /** Shown if the text is missing. */
  missing?: string;
  maxLength?: number;
}

export const text = (
  dataKey: string,
  { title, placeholder = title, value, missing, maxLength = 500 }: TextOptions,
): Field =>
  viewField('TextareaView', {
    dataKey,
    value,
    props: { title: t(title), placeholder: t(placeholder), maxLength, showStar: !!missing },
    convert: (typed) => ({ [dataKey]: typed }),
    // An empty string counts as missing, but a text of spaces does not, as nothing is trimmed
    // here. Without a `missing` text the field is optional and shows no star.
    valid: (converted) => (missing && !converted?.[dataKey] ? t(missing) : undefined),
  });

/**
 * Takes at most four pictures. `value` holds the pictures of an earlier report when it is being
 * corrected.
 */
export const photos = (value?: readonly MediaFile[]): Field =>
  viewField('ImagesSelectView', {
    dataKey: 'images',
    value,
    props: {
      title: t('现场照片'),
      maxSelectedCount: 4,
      watermarkSetting: WaterMarkManager.getProgressWatermarkSetting(),
    },
    convert: (images) => ({ images }),
  });

/** The files of the deliverables. */
export const deliverables = (value: readonly AttachmentFileEntry[] = []): Field => ({
  dataKey: 'attachments',
  value,
  // The limit is three files, but it grows with the initial list. A correction that starts with
  // five files allows five, so none of them exceeds the limit.
  render: (field, change) => (
    <AttachmentChooserView
      files={field.value as readonly AttachmentFileEntry[]}
      title={TenantCustomConfig.titleOf('planConfig', 'action', 'attachments')}
      maxLength={Math.max(3, value.length)}
      onChange={(files) => change(files)}
    />
  ),
  convert: (attachments) => ({ attachments }),
});

/** The people who are notified. */
export const notifiedField = (): Field =>
  viewField('SelectOrgUsersView', {
    dataKey: 'notificationUsers',
    props: { title: t('抄送人') },
    // Replaces `name` by `userName` where there is one and keeps the other properties of the
    // person.
    convert: (people) => ({ notificationUsers: people.map((one) => ({ ...one, name: one.userName ?? one.name })) }),
  });

interface ReasonProps {
  title: string;
  delayReason?: string[];
  required?: boolean;
  /**
   * Receives the whole new list after each press, not the pressed code. A code already in the list
   * is removed, and a new one goes to the end.
   */
  onChange: (codes: string[]) => void;
}

/** Lets the user choose any number of reasons for a delay. */
function DelayReasonPicker({ title, delayReason = [], required, onChange }: ReasonProps) {
  // A failed load replaces the choices just when there are no records at all. If some are there,
  // they stay usable in spite of the error.
  const { records, error, retry } = useRecords({ load: getProcessFeedbackReasons, query: null });
  if (error && !records.length) return <FailedView error={error} onRetry={retry} />;
  return (
    <OpenChoices
      title={title}
      multiple
      required={required}
      dataList={records}
      isChosen={({ code = '' }) => delayReason.includes(code)}
      onPress={({ code = '' }) =>
        onChange(delayReason.includes(code) ? delayReason.filter((one) => one !== code) : [...delayReason, code])
      }
    />
  );
}

/**
 * `missing` decides about the title, the mark and the check together, so callers switch the field
 * between optional and mandatory with this one argument.
 */
export const reasons = (value: string[] = [], missing?: string): Field => {
  const title = missing ? t('未完成原因(必选项)') : t('未完成原因');
  return {
    dataKey: 'delayReason',
    value,
    props: { title },
    render: (field, change) => (
      <DelayReasonPicker
        title={title}
        required={!!missing}
        delayReason={field.value as string[]}
        onChange={(codes) => change(codes, true)}
      />
    ),
    convert: (delayReason) => ({ delayReason }),
    // The length is tested because an empty list would pass as a value.
    valid: (converted) => (missing && !(converted?.delayReason as string[])?.length ? t(missing) : undefined),
  };
};

/** Converts any input to a whole number from 0 to 100. */
const toPercent = (typed: string): number => Math.min(100, Math.max(0, Number.parseInt(typed, 10) || 0));

/**
 * The value is a number throughout, while the row shows text. Typing "250" stores 100, "7a" stores
 * 7, and clearing the input stores 0. A stored 0 is shown as an empty input with the placeholder
 * "0", so the next digit does not follow a zero.
 */
export const percent = (value = 0): Field => ({
  dataKey: 'percent',
  value,
  render: (field, change) => (
    <InputListRow
      title={t('进度完成百分比(必填项)')}
      content={field.value ? String(field.value) : ''}
      placeholder="0"
      selectTextOnFocus
      keyboardType="number-pad"
      maxLength={3}
      extraText="%"
      bottomSeparator="indent"
      onChangeText={(typed) => change(toPercent(typed), true)}
    />
  ),
  convert: (done) => ({ percent: done }),
});
