/*
 * Form page for recording that a worker and their documents do not match, with a required
 * description and up to three photos. The worker's name and number come from the route params and
 * are shown as a heading. Sending attaches the files, saves the check, and then informs the page
 * that opened this one as well as the listeners of the shared topic.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { needed } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { attachFiles } from '#/media/files/sendFiles';
import { emit } from '#/platform/events';
import { InfoHeading } from '#/records';
import { addStaffCheckRecord } from '#/services/siteRecords/workerPapers';
import { Toast } from '#/widgets/overlay/Toast';
import { photos } from '../base/fields';
import { formPage } from '../base/formPage';
import { CHECK_SAVED, finalQuestion, NOT_MATCHED } from './check';

/** The reason why a worker and their documents do not match. */
export default formPage<{ identification?: string; name?: string; callback?: () => void }>({
  title: () => t('认证问题填报'),
  fields: (_form, { identification, name }) => [
    { dataKey: '', render: () => <InfoHeading text={[name, identification].filter(Boolean).join(' ')} /> },
    needed(
      viewField('TextareaView', {
        dataKey: 'description',
        props: { placeholder: t('认证问题描述（必填项)'), maxLength: 255 },
        // Puts the text under the key that send reads.
        convert: (description) => ({ description }),
      }),
      t('认证问题描述不能为空'),
    ),
    photos({ title: t('照片'), max: 3, isAddWaterMark: true }),
  ],
  button: () => ({ text: t('提交'), question: finalQuestion() }),
  send: async ({ description, files }, { submitKey }, { params: { identification, callback } }) => {
    // The files are awaited while the argument is built, so the record is sent only once they are
    // attached. If either step throws, nothing below runs and the worker does not count as judged.
    await addStaffCheckRecord({
      projectId: storage.loadProject(),
      props: {
        qualified: NOT_MATCHED,
        description: String(description),
        files: await attachFiles(files as MediaFile[]),
        identification,
      },
      submitKey,
    });
    Toast.success(t('提交成功'), 1.5);
    // Hides the buttons on the check page that lies beneath this one.
    callback?.();
    // Clears the search form and reloads the list of checks.
    emit(CHECK_SAVED);
    return true;
  },
});
