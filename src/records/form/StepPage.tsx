import { type ComponentType, type ReactNode, useEffect, useReducer, useRef, useState } from 'react';
import { Image, Keyboard, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { color, font, size, space } from '#/core/tokens';
import {
  type Field,
  type Form,
  FormFields,
  type FormNavigation,
  FormScrollView,
  type Problems,
  type Values,
} from '#/forms/engine';
import { type AnyTopic, emit, type OwnTopic } from '#/platform/events';
import { reachesServer } from '#/transport/network/connection';
import { PendingView } from '#/transport/network/PendingView';
import { isDeleted, isUndecided, RequestError } from '#/transport/RequestError';
import { partMayHaveArrived } from '#/transport/tries';
import { AppText } from '#/widgets/AppText';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { RecordAction } from '#/widgets/buttons/recordActions';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { useRecord } from '#/widgets/lists/useRecord';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { type HeadEntry, RecordHead } from '../RecordHead';
import { useReloadIfOutdated } from '../useReloadIfOutdated';
import { interruptedRecord, loadFormRecord } from './loadFormRecord';
import { ObsoleteForm } from './ObsoleteForm';
import { submitAction } from './submitAction';
import { type FormRest, type RecordFormOptions, type RecordFormParams, useRecordForm } from './useRecordForm';

/**
 * A button that submits the form together with the values that it `sets`, or only calls its own `onPress`. The question
 * of a submit button is asked once the form is complete.
 */
export interface StepButton extends Omit<RecordAction, 'onPress'> {
  sets?: Values;
  onPress?: () => void;
}

interface Step<Detail> {
  detail: Detail;
  /** The current values of the form. */
  values: Values;
  /** Closes the page. For buttons whose `onPress` ends the step. */
  close: () => void;
}

/** A step that a user takes with an existing record, such as rectifying, reviewing or returning it. */
export interface StepSettings<Detail> extends Pick<RecordFormOptions, 'question' | 'refuse'> {
  title: string;
  /** Loads the record. */
  load: () => Promise<Detail | undefined>;
  /** Other users may edit the same fields at the same time. Their changes are kept. */
  isShared?: boolean;
  /** Events after which the record may have changed. */
  reloadOn?: readonly AnyTopic[];
  /** Returns the record's state if it no longer needs this step. */
  obsoleteState?: (detail: Detail) => string | undefined;
  /**
   * Names the round of a record that can need the same step again, for example after it was sent back. An interrupted
   * form is not continued in another round: the server would take it for a retry of the earlier one. Undefined if the
   * round is not known.
   */
  roundOf?: (detail: Detail) => Id | undefined;
  fields: (form: Form, detail: Detail) => Field[];
  /**
   * Checks the pressed button or several fields together. Returns messages by field name, or one message for the whole
   * page.
   */
  check?: (values: Values, detail: Detail) => Problems | string | undefined;
  /**
   * Returns true if the step was taken, or a function to call instead of closing the page. Returns false if it failed
   * and the user was told why. A retry uses the same key.
   */
  send: (values: Values, detail: Detail, submitKey: string) => Promise<boolean | (() => void)>;
  buttons: (step: Step<Detail>) => readonly StepButton[];
  /** The part of the record that is shown above the fields. */
  head?: (detail: Detail) => readonly HeadEntry[];
  /** Draws the whole record. It is collapsed below the fields. */
  Details?: ComponentType<{ detail: Detail }>;
  /** Draws the record once it no longer needs the step. Only needed if `fields` show the whole record until then. */
  ObsoleteDetails?: ComponentType<{ detail: Detail }>;
  /** Title of the collapsed record. */
  detailsTitle?: string;
}

export interface StepPageProps<Params = object> {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: Params & RecordFormParams };
}

/** A collapsed record below the form. */
export function Folded({ title = t('单据详情'), children }: { title?: string; children: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false);
  const toggle = () => {
    Keyboard.dismiss();
    setIsOpen(!isOpen);
  };
  return (
    <View style={styles.details}>
      <Pressable role="button" aria-expanded={isOpen} style={styles.fold} onPress={toggle}>
        <AppText style={styles.foldText}>{title}</AppText>
        <Image
          source={loadIcon('icon_arrow_right_gray')}
          style={[styles.arrow, { transform: [{ rotate: isOpen ? '-90deg' : '90deg' }] }]}
        />
      </Pressable>
      {isOpen && children}
    </View>
  );
}

/** The buttons may depend on the form's values, so they are redrawn with every change. */
function StepButtons({ form, buttonsOf }: { form: Form; buttonsOf: () => readonly RecordAction[] }) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => form.subscribe(redraw), [form]);
  return <FootBar actions={buttonsOf()} />;
}

interface FormProps<Detail> extends StepPageProps {
  settings: Omit<StepSettings<Detail>, 'title'>;
  detail: Detail;
  /** Called with true when the step is being sent or was taken, and with false if it failed. */
  onTaken: (isTaken: boolean) => void;
  /** The server has rejected the step, or may have stored it without a reply. */
  onNotTaken: () => void;
  /** The server has rejected the step, and the page does not handle that itself. */
  onRefused: () => void;
  /** Called with the rest of the form when it has closed. */
  onClosed: (rest: FormRest) => void;
}

function StepForm<Detail>({ navigation, route, settings, detail, ...callbacks }: FormProps<Detail>) {
  const { onTaken, onNotTaken, onRefused, onClosed } = callbacks;
  const { head, fields, check, send, buttons, Details, detailsTitle, question = 'editing', refuse } = settings;
  /** A shared record as it was loaded right before the submit. */
  const latest = useRef<Detail>(undefined);
  const showStepProblems = (values: Values): boolean => {
    const problem = check?.(values, detail);
    if (typeof problem !== 'string') return form.showProblemsAt(problem ?? {});
    Toast.info(problem);
    return true;
  };
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    about: detail,
    question,
    refuse,
    makeFields: (made) => fields(made, detail),
    onClosed,
    latest: settings.isShared
      ? async () => {
          const now = await settings.load();
          if (!now) return undefined;
          latest.current = now;
          return (made) => fields(made, now);
        }
      : undefined,
    onFailed: (error) => {
      if (error instanceof RequestError && !isUndecided(error)) onRefused();
    },
    send: async (values, { submitKey }) => {
      if (showStepProblems(values)) return false;
      let isTaken: Awaited<ReturnType<typeof send>> = false;
      onTaken(true);
      try {
        isTaken = await send(values, latest.current ?? detail, submitKey);
      } finally {
        onTaken(isTaken === true);
        if (!isTaken && (reachesServer() || partMayHaveArrived(submitKey))) onNotTaken();
      }
      return isTaken;
    },
  });
  if (!isReady) return <LoadingView />;

  const close = () => {
    onTaken(true);
    form.markFinished();
    storage.goBack(navigation, route.key);
  };
  /** A reply without text and photos may be a mistake, so the user is asked first. */
  const answersRecord = head && !settings.isShared && question !== 'creating';
  const hasTextField = form.fields.some(({ type }) => type === 'TextareaView');
  const blankStep = (confirm: string) => ({
    title: hasTextField ? t('没有填写说明，也没有照片') : t('没有照片'),
    text: head?.(detail)[0]?.text ?? '',
    confirm,
  });
  const submitted = (button: StepButton): RecordAction => {
    const question =
      button.question ?? (answersRecord && button.tone && form.isBlank() ? blankStep(button.text) : undefined);
    return submitAction(form, { ...button, question }, () =>
      showStepProblems({ ...form.loadData().values, ...button.sets }),
    );
  };
  const buttonsOf = () =>
    buttons({ detail, values: form.loadData().values, close }).map(({ onPress, ...button }) =>
      onPress ? { ...button, onPress } : submitted(button),
    );
  return (
    <>
      <FormScrollView form={form}>
        {head && <RecordHead entries={head(detail)} />}
        <FormFields form={form} />
        {Details && (
          <Folded title={detailsTitle}>
            <Details detail={detail} />
          </Folded>
        )}
      </FormScrollView>
      <StepButtons form={form} buttonsOf={buttonsOf} />
    </>
  );
}

/** The step without a header, for pages that have their own. */
export function StepView<Detail>({
  navigation,
  route,
  ...settings
}: StepPageProps & Omit<StepSettings<Detail>, 'title'>) {
  const { reloadOn, obsoleteState, roundOf, Details, ObsoleteDetails = Details } = settings;
  /** The record may load again in its new state while the user's own step is still being sent. */
  const [isTaken, setIsTaken] = useState(false);
  const [rest, setRest] = useState<FormRest>(route.params);
  const [interrupted] = useState(() =>
    interruptedRecord<Detail>(route.params).catch((error) => logError('the record of an unfinished form', error)),
  );
  const [begunRound, setBegunRound] = useState<Id>();
  const load = async () => {
    const before = await interrupted;
    if (before) setBegunRound(roundOf?.(before));
    const now = await loadFormRecord(settings.load, route.params);
    // A shared form continues with the record as it was opened, so that changes made since are found at the submit.
    return settings.isShared && now ? (before ?? now) : now;
  };
  const { record: detail, error, retry, reload } = useRecord({ load, query: null, reloadOn });

  // If the user has no unfinished form, the error of the deleted record is shown instead.
  const isGone = isDeleted(error) && (!!detail || !!route.params.isRecover);
  const stateNow = isGone ? t('已删除') : detail && obsoleteState?.(detail);
  const round = detail && roundOf?.(detail);
  const isOtherRound = begunRound !== undefined && round !== undefined && !sameId(begunRound, round);
  const isObsolete = (stateNow !== undefined || isOtherRound) && !isTaken;
  // The pages below may still offer the step.
  useReloadIfOutdated(false, isObsolete, error, () => {
    for (const topic of reloadOn ?? []) emit(topic as OwnTopic);
  });
  if (isObsolete) {
    return (
      <ObsoleteForm state={stateNow} rest={rest}>
        {ObsoleteDetails && detail && <ObsoleteDetails detail={detail} />}
      </ObsoleteForm>
    );
  }
  // An open form stays, even if reloading its record fails.
  if (!detail) return <PendingView error={error} onRetry={retry} />;
  return (
    <StepForm
      {...{ navigation, route, settings, detail }}
      onTaken={setIsTaken}
      // A retry belongs to the same round, like an interrupted form. The user has not seen the next one.
      onNotTaken={() => setBegunRound(roundOf?.(detail))}
      // Another user may have taken the step already. After a reload, the page says so.
      onRefused={reload}
      onClosed={setRest}
    />
  );
}

/** The page of a step: the fields, the record and the buttons. */
export const StepPage = <Detail,>({ title, ...step }: StepPageProps & StepSettings<Detail>) => (
  <Page
    navigation={step.navigation}
    title={title}
    left={<BarItems.LeftBarItem text={t('取消')} onPress={() => storage.goBack(step.navigation)} />}
  >
    <StepView {...step} />
  </Page>
);

const styles = StyleSheet.create({
  details: { marginTop: 10, backgroundColor: color.row },
  fold: { minHeight: size.row, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.row },
  foldText: { flex: 1, color: color.text, fontSize: font.title },
  arrow: { width: 16, height: 16 },
});
