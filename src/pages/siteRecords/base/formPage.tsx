import { type ComponentType, useState } from 'react';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { Field, Form, Values } from '#/forms/engine';
import { emit, type OwnTopic } from '#/platform/events';
import {
  FormView,
  ObsoleteForm,
  type RecordAction,
  type RecordFormOptions,
  type StepPageProps,
  submitAction,
  useRecordForm,
} from '#/records';
import type { FormRest } from '#/records/form/useRecordForm';
import { isDeleted } from '#/transport/RequestError';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';

interface Opened<Params> extends Pick<StepPageProps<Params>, 'navigation' | 'route'> {
  params: Params;
}

/** The settings of a form for site records. Its page contains nothing else. */
interface RecordForm<Params> extends Pick<RecordFormOptions, 'refuse' | 'remember'> {
  title: (params: Params) => string;
  fields: (form: Form, params: Params) => Field[];
  button: (params: Params) => Omit<RecordAction, 'onPress'>;
  /** The question before the user leaves a changed form. */
  question?: (params: Params) => RecordFormOptions['question'];
  /** Loads the current parameters of the page, if other users can change the same record. */
  latest?: (params: Params) => Promise<Params | undefined>;
  /** The record that the form changes or adds to. Once it has been deleted, the form cannot be sent. */
  about?: (params: Params) => unknown;
  /** Published after each try to send the form, so that the lists of its records reload. */
  topic?: OwnTopic;
  /** Shown at the right of the header. */
  Aside?: ComponentType<{ navigation: Navigator }>;
  /** As in `useRecordForm`. At the end, it shows the result or hides the loading notice. */
  send: (values: Values, form: Form, opened: Opened<Params>) => ReturnType<RecordFormOptions['send']>;
}

/** Creates the page of a form. */
export const formPage = <Params extends object>({
  title,
  fields,
  button,
  question,
  latest,
  about,
  topic,
  send,
  Aside,
  refuse,
  remember,
}: RecordForm<Params>) =>
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each form, when its file is loaded
  function RecordFormPage({ navigation, route }: StepPageProps<Params>) {
    const params = route.params ?? {};
    const [rest, setRest] = useState<FormRest>();
    const { form, isReady } = useRecordForm({
      navigation,
      page: route,
      params,
      refuse,
      remember,
      question: question?.(params),
      makeFields: (made) => fields(made, params),
      latest:
        latest &&
        (async () => {
          const now = await latest(params);
          return now && ((made) => fields(made, now));
        }),
      onFailed: (error, made) => {
        if (!about?.(params) || !isDeleted(error)) return;
        setRest({ values: made.toRecord() });
        made.markFinished();
      },
      send: async (values, made) => {
        Toast.loading(t('请耐心等待'), 0);
        try {
          return await send(values, made, { navigation, route, params });
        } finally {
          // Also after a failure: the server may have saved the record without a reply, or another user has changed it.
          if (topic) emit(topic);
        }
      },
    });
    return (
      <Page navigation={navigation} title={title(params)} right={Aside && <Aside navigation={navigation} />}>
        {rest && <ObsoleteForm state={t('已删除')} rest={rest} />}
        {!rest && !isReady && <LoadingView />}
        {!rest && isReady && (
          <FormView form={form} actions={[submitAction(form, { tone: 'main', ...button(params) })]} />
        )}
      </Page>
    );
  };
