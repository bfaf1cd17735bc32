/*
 * Defines what each step of a delivery asks, which buttons it offers and how it is sent.
 * FacilityStepPage looks up a step in facilitySteps, draws its fields and buttons, and lays the
 * form's values over those from body before it calls send. Both inspections share the verdict
 * buttons and their questions, while sampling and report derive the number of the sample from the
 * state of the record. The tenant's settings decide which optional fields appear.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Field, Values } from '#/forms/engine';
import { dayLine, needed, switchLine, textLine } from '#/forms/plainFields';
import { InfoHeading, InfoRows, type StepButton } from '#/records';
import {
  type FacilityAcceptance,
  type FacilityInfo,
  facilityExitConfirm,
  facilityOwnerConfirm,
  facilityReport,
  facilitySupervisorConfirm,
  facilityTest,
} from '#/services/materials';
import { useHeaderAction } from '#/widgets/header/headerAction';
import { deliveryRows } from '../deliveryRows';
import { SupervisorVerdict, sampleRows } from '../FacilityHistoryView';
import { attachments, description, formTitle, photos, video } from '../fields';
import { checklistFields, checklistResult } from './checklistFields';
import { sampleField } from './sampleField';

interface FacilityStep {
  title: string;
  fields: (record: FacilityAcceptance) => Field[];
  buttons: (record: FacilityAcceptance, values: Values) => StepButton[];
  /** Values that are sent in addition to the fields. */
  body?: (record: FacilityAcceptance) => Values;
  /**
   * The body already combines the values from the step and from the form, and its file lists have
   * been through sendFiles.
   */
  send: (projectId: Id, id: Id, body: object, submitKey: string) => Promise<unknown>;
}

/**
 * A function rather than a constant, so that the tenant's settings are read at each use and not
 * once when the module loads.
 */
const form = () => TenantCustomConfig.facilityCustomConfig().form;

/**
 * A field that only displays something. It has no value and no conversion, and takes part in the
 * form just to hold its place among the inputs.
 */
const drawn = (dataKey: string, render: Field['render']): Field => ({ dataKey, render });

const basics = ({ acceptanceInfo: info }: FacilityAcceptance): Field =>
  drawn('basics', () => (
    <>
      <InfoHeading text={t('基本信息')} />
      <InfoRows rows={deliveryRows(info).toJudge} />
    </>
  ));

/** Adds a header button for the tenant's web module that shows how to seal samples of this material. */
function SealingGuide({ info }: { info: FacilityInfo }) {
  const { enable } = form().guidelines;
  const name = formTitle('guidelines');
  const { facilityId: id, facilityName } = info;
  // Hooks must run on every render, so a disabled guide passes undefined as the name instead of
  // skipping the call.
  useHeaderAction(enable ? name : undefined, () =>
    storage.pushNext(null, 'ThirdPage', {
      title: name,
      moduleCode: 'HOME_SEALED_SAMPLES_TO_GUIDE',
      params: { item: { value: { id, projectId: storage.loadProject(), facilityName } } },
    }),
  );
  // Nothing is drawn. The component exists because the hook needs one to run in, while a step only
  // supplies a list of fields.
  return null;
}

const guide = ({ acceptanceInfo }: FacilityAcceptance): Field =>
  drawn('guide', () => <SealingGuide info={acceptanceInfo} />);

/** The buttons for the result. It can't be changed later, so the user has to confirm it. */
const verdicts = (record: FacilityAcceptance, values: Values): StepButton[] => {
  const { needExitConfirm } = form();
  // Puts the material, the checklist result and the consequence on separate lines. A form without
  // a checklist gives '' for the result, and the filter drops that line.
  const about = (consequence: string) =>
    [record.acceptanceInfo.name, checklistResult(record, values), consequence].filter(Boolean).join('\n');
  return [
    {
      text: t('验收不合格'),
      tone: 'return',
      sets: { qualified: false },
      question: {
        title: t('验收不合格确认'),
        text: about(t('确认后将导致材设退场，且结果不可更改。')),
        confirm: needExitConfirm.enable ? t('确认，材设退场') : t('确认不合格'),
      },
    },
    {
      text: t('验收合格', { context: 'button' }),
      tone: 'main',
      sets: { qualified: true },
      question: {
        title: t('验收合格确认'),
        text: about(t('确认后结果不可更改。')),
        confirm: t('确认合格'),
        isGood: true,
      },
    },
  ];
};

/**
 * Goes out with either verdict, because the body is built without knowing which button was
 * pressed. The verdict itself travels as qualified.
 */
const verdictBody = () => (form().needExitConfirm.enable ? { qcState: 'unExitConfirm' } : {});

/**
 * The key differs between the inspections: the supervisor's photos are sent as sceneFiles and the
 * owner's as files.
 */
const scenePhotos = (dataKey: string) =>
  photos(dataKey, {
    title: t('现场验收情况（必填项）'),
    missing: t('请上传现场验收情况照片'),
    placards: form().placards.enable ? 'facility' : undefined,
  });

const verdictText = () => description(t('验收描述'), t('验收描述...'));

const supervisor: FacilityStep = {
  title: '进场验收',
  fields: (record) => {
    // A disabled setting removes its field altogether. For the certificates there is a second
    // level: if they are enabled but not required, the field appears without a message for missing
    // photos.
    const { certification, firstBatch, needTest } = form();
    return [
      guide(record),
      basics(record),
      ...checklistFields(record),
      ...(certification.enable
        ? [
            photos('certificationFiles', {
              title: t('材料出厂证明（必填项）'),
              missing: certification.require ? t('请上传材料出厂证明') : undefined,
            }),
          ]
        : []),
      scenePhotos('sceneFiles'),
      video(),
      ...(firstBatch.enable ? [switchLine('firstBatch', { title: t(firstBatch.title || '是否首批') })] : []),
      verdictText(),
      ...(needTest.enable ? [sampleField()] : []),
    ];
  },
  buttons: verdicts,
  // Defaults for fields that may be hidden or switched off. The form's values are laid over them,
  // so a chosen sender turns needTest into true and fills in the id and name.
  body: () => ({ certificationFiles: [], needTest: false, sendUserId: '', sendUserName: '', ...verdictBody() }),
  send: facilitySupervisorConfirm,
};

const owner: FacilityStep = {
  title: '验收确认',
  // The supervisor's verdict is shown above the owner's own inputs, and left out if the record has
  // none. Certificates, first batch and sampling are asked only at the supervisor's inspection.
  fields: (record) => [
    guide(record),
    basics(record),
    drawn(
      'supervisor',
      () =>
        record.supervisorConfirmInfo && (
          <>
            <InfoHeading text={t('进场验收')} />
            <SupervisorVerdict verdict={record.supervisorConfirmInfo} info={record.acceptanceInfo} />
          </>
        ),
    ),
    ...checklistFields(record),
    scenePhotos('files'),
    video(),
    verdictText(),
  ],
  buttons: verdicts,
  body: verdictBody,
  send: facilityOwnerConfirm,
};

/** A second sample is taken if the first one has failed. */
const orders: Record<string, number> = { untest: 1, testing: 1, unretest: 2, retesting: 2 };
/**
 * The state untest gives 1 and retesting gives 2. A missing or unlisted state gives 0.
 */
const order = ({ acceptanceInfo: { qcState = '' } }: FacilityAcceptance) => ({ sendOrder: orders[qcState] ?? 0 });

const sample: FacilityStep = {
  title: '取样送检',
  // The same form serves both samples, and only the order in the body tells them apart. The date
  // starts as the moment at which the fields are built.
  fields: (record) => [
    basics(record),
    needed(
      textLine('quantity', { title: t('送检数量'), required: true, keyboardType: 'decimal-pad', extraText: t('组') }),
      t('请填写送检数量'),
    ),
    photos('files', { title: t('送检照片（必填项）'), missing: t('请添加送检照片') }),
    needed(dayLine('sendDate', { title: t('送检时间'), value: Date.now() }), t('请填写送检时间')),
  ],
  buttons: () => [{ text: t('提交送检记录'), tone: 'main' }],
  body: order,
  // The form holds the date as milliseconds, but the request carries ISO text in UTC, so 0 would
  // become 1970-01-01T00:00:00.000Z. The converted date has to follow the spread, or the number
  // would overwrite it.
  send: (projectId, id, body, submitKey) => {
    const { sendDate } = body as { sendDate: number };
    return facilityTest(projectId, id, { ...body, sendDate: new Date(sendDate).toISOString() }, submitKey);
  },
};

const report: FacilityStep = {
  title: '送检报告',
  fields: (record) => {
    const { acceptanceInfo: info, testInfo, retestInfo } = record;
    // Picks the sample that this report is about. If its details are missing, the rows are built
    // from an empty object.
    const sent = info.qcState === 'retesting' ? retestInfo : testInfo;
    return [
      drawn('sample', () => (
        <>
          <InfoHeading text={t('基本信息')} />
          <InfoRows rows={sampleRows(info, sent ?? {})} />
        </>
      )),
      photos('files', { title: t('送检报告（必填项）'), missing: t('请添加送检报告照片') }),
      ...attachments(1),
    ];
  },
  // For a first sample the condition in the question is false and is filtered out, which leaves
  // only the name of the material.
  buttons: ({ acceptanceInfo: { name = '', qcState } }) => [
    {
      text: t('送检不合格'),
      tone: 'return',
      sets: { qualified: false },
      question: {
        title: t('送检不合格'),
        // There is no third sample, so this result is final.
        text: [name, qcState === 'retesting' && t('确认后将导致材设退场，且结果不可更改。')].filter(Boolean).join('\n'),
        confirm: t('确认不合格'),
      },
    },
    {
      text: t('送检合格'),
      tone: 'main',
      sets: { qualified: true },
      question: { title: t('送检合格'), text: name, confirm: t('确认合格'), isGood: true },
    },
  ],
  body: order,
  send: facilityReport,
};

const exit: FacilityStep = {
  title: '材设退场',
  // Removal has no verdict, so one plain button is enough. The placards don't depend on the
  // tenant's setting here, unlike those of the inspections.
  fields: () => [
    description(t('处理描述'), t('处理描述...')),
    photos('sceneFiles', {
      title: t('退场照片（必填项）'),
      missing: t('请添加现场照片'),
      placards: 'facilityConfirm',
    }),
    video(),
  ],
  buttons: () => [{ text: t('提交'), tone: 'main' }],
  send: facilityExitConfirm,
};

/** The steps by the name of their page. Inspections are listed by the type of unit that makes them. */
export const facilitySteps: Record<string, FacilityStep> = {
  JLDW: supervisor,
  JSDW: owner,
  FacilityTestPage: sample,
  FacilityReportPage: report,
  FacilityExitConfirmPage: exit,
};
