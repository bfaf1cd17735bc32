/*
 * Builds the attachment field of the bill form, or an empty list if the settings switch
 * attachments off or do not list the bill's type. A missing list of types allows none.
 */
import type { Field } from '#/forms/engine';
import { AttachmentChooserView } from '#/forms/media/AttachmentChooserView';
import type { AttachmentFileEntry } from '#/forms/media/AttachmentsView';
import type { FieldSource } from './source';

/** Files of any type, for the types of bills that allow them. */
export const attachmentField = ({ feature, info: { bill } }: FieldSource): Field[] => {
  const { enable, allowTypes, title, maxLength } = feature.config().form.attachments;
  if (!enable || !allowTypes?.includes(bill.inspectionType)) return [];
  return [
    {
      dataKey: 'attachmentFiles',
      value: bill.attachmentFiles ?? [],
      render: (field, change) => (
        <AttachmentChooserView
          title={title}
          maxLength={maxLength}
          files={field.value as AttachmentFileEntry[]}
          onChange={(files) => change(files)}
        />
      ),
      // Uses the bill's own key, so an emptied list replaces the stored files.
      convert: (attachmentFiles) => ({ attachmentFiles }),
    },
  ];
};
