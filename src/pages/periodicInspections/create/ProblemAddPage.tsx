import { useEffect } from 'react';
import { photosToSend } from '#/bills/photosToSend';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { Form } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import { attachFiles } from '#/media/files/sendFiles';
import { publish } from '#/platform/events';
import { useReconnects } from '#/platform/useReconnects';
import { FormView, type StepPageProps, submitAction, useRecordForm } from '#/records';
import { createSeasonQuestion } from '#/services/periodicInspections';
import { presentUser } from '#/services/tenant/place';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { usualPhotos } from '../fields';
import { inspectionsChanged } from '../kinds';
import { loadOwnMember, ownName } from '../people/members';
import { confirmedBy, type ProblemParams, problemFields } from './problemFields';

interface Params extends ProblemParams {
  /** Values that a web module provides, and its callbacks for the new problem. */
  extra?: {
    description?: string;
    rectificationMeasurement?: string;
    files?: readonly MediaFile[];
    videos?: readonly MediaFile[];
    successCallback?: (created: unknown) => void;
    failCallback?: (error: unknown) => void;
  };
}

/** Fills a field as soon as its default value is loaded. */
const begin = (form: Form, dataKey: string, value: Promise<unknown>): void => {
  value.then(
    (known) => form.fill({ [dataKey]: known }),
    (error) => logError(`${dataKey} of a new problem`, error),
  );
};

/** The form for a problem that was found in a monthly or quarterly inspection. */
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
      const user = presentUser();
      try {
        // Without a person who confirms it, the problem could never be closed. The organisation does not list everyone.
        const loadUsual = () => loadOwnMember().then((own) => own ?? ownName(), ownName);
        const usual = values.confirmUserId ? undefined : await loadUsual();
        const [files, videos] = await Promise.all(
          [values.files, values.videos].map((list) => attachFiles(list as MediaFile[])),
        );
        const props = { questionCategory: '', ...values, ...(usual && confirmedBy(usual)), files, videos };
        user.check();
        const created = await createSeasonQuestion({ projectId, traceId, props }, isMonth, submitKey);
        extra.successCallback?.(created);
      } catch (error) {
        extra.failCallback?.(error);
        throw error;
      } finally {
        // Also after a refusal, because another user may have submitted the inspection.
        inspectionsChanged();
      }
      Toast.hide();
      publish('webViewUpdate', {});
      return true;
    },
  });
  const { files, videos } = extra;
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads the user again when the network is back
  useEffect(() => {
    if (isReady) begin(form, 'confirmUserId', loadOwnMember());
  }, [isReady, form, reconnects]);
  useEffect(() => {
    if (!isReady) return;
    begin(form, 'files', photosToSend(files?.slice(0, usualPhotos())));
    begin(form, 'videos', photosToSend(videos?.slice(0, 1)));
  }, [isReady, form, files, videos]);
  return (
    <Page navigation={navigation} title={t('新增检查问题')}>
      {isReady ? (
        <FormView
          form={form}
          actions={[
            submitAction(form, {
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
