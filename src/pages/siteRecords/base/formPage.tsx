import type { ComponentType } from 'react';
import type { Navigator } from '#/core/session';
import type { Field, Form, Values } from '#/forms/engine';
import {
  FormView,
  type RecordAction,
  type RecordFormOptions,
  type StepPageProps,
  submission,
  useRecordForm,
} from '#/records';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';

interface Opened<Params> extends Pick<StepPageProps<Params>, 'navigation' | 'route'> {
  params: Params;
}

/** One form of site records: its page is this record and nothing else. */
interface RecordForm<Params> extends Pick<RecordFormOptions, 'question' | 'refuse'> {
  title: (params: Params) => string;
  fields: (form: Form, params: Params) => Field[];
  button: (params: Params) => Omit<RecordAction, 'onPress'>;
  /** At the right of the header. */
  Aside?: ComponentType<{ navigation: Navigator }>;
  /** As in `useRecordForm`. */
  send: (values: Values, form: Form, opened: Opened<Params>) => ReturnType<RecordFormOptions['send']>;
}

/** Makes the page of a form. */
export const formPage = <Params extends object>({ title, fields, button, send, Aside, ...asked }: RecordForm<Params>) =>
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each form, when its file is read
  function RecordFormPage({ navigation, route }: StepPageProps<Params>) {
    const params = route.params ?? {};
    const { form, isReady } = useRecordForm({
      navigation,
      page: route,
      params,
      ...asked,
      makeFields: (made) => fields(made, params),
      send: (values, made) => send(values, made, { navigation, route, params }),
    });
    return (
      <Page navigation={navigation} title={title(params)} right={Aside && <Aside navigation={navigation} />}>
        {isReady ? (
          <FormView form={form} actions={[submission(form, { tone: 'main', ...button(params) })]} />
        ) : (
          <LoadingView />
        )}
      </Page>
    );
  };
