import { useEffect } from 'react';
import { handedPhotos } from '#/bills/handedPhotos';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { Values } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { publish } from '#/platform/events';
import { FormView, type StepPageProps, submission, useRecordForm } from '#/records';
import { createSeasonQuestion } from '#/services/periodicInspections';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { usualPhotos } from '../fields';
import { inspectionsChanged } from '../kinds';
import { loadOwnMember } from '../people/members';
import { type ProblemParams, problemFields } from './problemFields';

interface Params extends ProblemParams {
  /** What a web module has already, and how it hears of the new problem. */
  extra?: {
    description?: string;
    rectificationMeasurement?: string;
    files?: readonly MediaFile[];
    videos?: readonly MediaFile[];
    successCallback?: (created: unknown) => void;
    failCallback?: (error: unknown) => void;
  };
}

/** Records a problem that a monthly or quarterly inspection has found. */
export default function ProblemAddPage({ navigation, route }: StepPageProps<Params>) {
  const { params } = route;
  const { traceId, isMonth = false, extra = {} } = params;
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params,
    makeFields: (made) => problemFields(made, params, isMonth, extra),
    send: async (values, { submitKey }) => {
      Toast.loading(t('提交中...'), 0);
      const projectId = storage.loadProject();
      try {
        const [files, videos] = await Promise.all(
          [values.files, values.videos].map((list) => sendFiles(list as MediaFile[])),
        );
        const props = { questionCategory: '', ...values, files, videos };
        const created = await createSeasonQuestion({ projectId, traceId, props }, isMonth, submitKey);
        extra.successCallback?.(created);
      } catch (error) {
        extra.failCallback?.(error);
        throw error;
      }
      Toast.hide();
      inspectionsChanged();
      publish('webViewUpdate', {});
      return true;
    },
  });
  const { files, videos } = extra;
  useEffect(() => {
    if (!isReady) return;
    const begin = (defaults: Promise<Values>) =>
      defaults.then(form.fill).catch((error) => logError('what a new problem begins with', error));
    void begin(loadOwnMember().then((confirmUserId) => ({ confirmUserId })));
    void begin(handedPhotos(files?.slice(0, usualPhotos())).then((taken) => ({ files: taken })));
    void begin(handedPhotos(videos?.slice(0, 1)).then((taken) => ({ videos: taken })));
  }, [isReady, form, files, videos]);
  return (
    <Page navigation={navigation} title={t('新增检查问题')}>
      {isReady ? (
        <FormView
          form={form}
          actions={[
            submission(form, {
              text: t('提交'),
              tone: 'main',
              question: {
                title: t('是否确认提交？'),
                text: t('问题一旦提交将无法修改！'),
                confirm: t('确定'),
              },
            }),
          ]}
        />
      ) : (
        <LoadingView />
      )}
    </Page>
  );
}
