import type { Field, Form, Values } from '#/pages/common/forms/engine';
import {
  FormView,
  type RecordAction,
  type RecordFormOptions,
  type StepPageProps,
  submission,
  useRecordForm,
} from '#/pages/common/records';
import { LoadingView } from '#/widgets/LoadingView';
import { Page } from '#/widgets/Page';

interface Opened<Params> extends Pick<StepPageProps<Params>, 'navigation' | 'route'> {
  params: Params;
}

/** One form of site records: its page is this record and nothing else. */
interface RecordForm<Params> extends Pick<RecordFormOptions, 'question'> {
  title: (params: Params) => string;
  fields: (form: Form, params: Params) => Field[];
  button: (params: Params) => Omit<RecordAction, 'onPress'>;
  /** As in `useRecordForm`. */
  send: (values: Values, form: Form, opened: Opened<Params>) => ReturnType<RecordFormOptions['send']>;
}

/** Makes the page of a form. */
export const formPage = <Params extends object>({ title, fields, button, send, question }: RecordForm<Params>) =>
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each form, when its file is read
  function RecordFormPage({ navigation, route }: StepPageProps<Params>) {
    const params = route.params ?? {};
    const { form, isReady } = useRecordForm({
      navigation,
      page: route,
      params,
      question,
      makeFields: (made) => fields(made, params),
      send: (values, made) => send(values, made, { navigation, route, params }),
    });
    return (
      <Page navigation={navigation} title={title(params)}>
        {isReady ? (
          <FormView form={form} actions={[submission(form, { tone: 'main', ...button(params) })]} />
        ) : (
          <LoadingView />
        )}
      </Page>
    );
  };
