/*
 * Builds the fields of the form for a new problem. The first choices form a chain: category, type
 * of unit, unit and checked item, where a change clears the values chosen further down that depend
 * on it. Loaders and page openers read the form's current values when they run, so they follow the
 * latest choices. The convert functions turn a chosen object into the entries of the record that
 * is sent. The category is asked for just in inspections that have category states.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { storage } from '#/core/session';
import type { Field, Form, Values } from '#/forms/engine';
import { gap, needed, pageLine } from '#/forms/plainFields';
import { getInstituteCodeAndTypes, type QuestionCategory } from '#/services/periodicInspections';
import { getCoperationCorpsList } from '#/services/projects';
import { Toast } from '#/widgets/overlay/Toast';
import { type CategoryStates, hasCategories, loadOpenCategories } from '../categories';
import { deadline, description, longText, photos, video } from '../fields';
import { isUnit } from '../problemSteps';
import { choiceField } from './choiceField';

/**
 * The inherited category states decide whether the form has a category field and which categories
 * it offers.
 */
export interface ProblemParams extends CategoryStates {
  traceId: Id;
  isMonth?: boolean;
}

/** The person who finally confirms that a problem is solved. */
interface Confirmer {
  userId?: Id;
  name?: string;
  deptId?: Id;
}

/** The checked item, with its group. */
export interface ChosenType {
  /**
   * The parent is missing for items of a category and for items directly below the type of unit.
   */
  leaf: QuestionCategory;
  parent?: QuestionCategory;
}

/**
 * The types of unit offered and the checked items both depend on the category, so a new category
 * clears everything chosen after it.
 */
const category = (form: Form, params: ProblemParams, isMonth: boolean): Field =>
  choiceField<QuestionCategory>(form, {
    dataKey: 'questionCategory',
    title: t('问题类别'),
    // Offers the categories whose state is still UNCOMMITTED. If quality has been submitted and
    // safety has not, safety is offered and quality is not.
    load: () => loadOpenCategories(params, { traceId: params.traceId, isMonth }),
    auto: 'single',
    clears: ['instituteCode', 'responsibleCompanyId', 'leafQuestionType'],
    convert: ({ code }) => ({ questionCategory: code }),
    message: t('请选择问题类型!'),
  });

/**
 * Without categories this is the first choice and needs no earlier value. A new type clears the
 * unit and the checked item, since both are looked up by its code.
 */
const institute = (form: Form, params: ProblemParams, isMonth: boolean): Field =>
  choiceField<QuestionCategory>(form, {
    dataKey: 'instituteCode',
    title: t('责任单位类型'),
    after: hasCategories(params) ? { dataKey: 'questionCategory', missing: t('请先选择问题类别') } : undefined,
    // Types without a parentCode are the types of unit; the others are items below them. For
    // SAFETY the list is reduced to construction units unless the edition allows all, whereas
    // OTHER or no category keeps the whole list.
    load: async () => {
      const types = await getInstituteCodeAndTypes({ traceId: params.traceId }, isMonth);
      const all = types.filter(({ parentCode }) => !parentCode);
      const { questionCategory } = form.loadData().values;
      const isForAll = !questionCategory || questionCategory === 'OTHER' || EditionConfig.allowAllInstitutes();
      return isForAll ? all : all.filter(({ code }) => isUnit('construction', code));
    },
    clears: ['responsibleCompanyId', 'leafQuestionType'],
    convert: ({ code, name }) => ({ instituteCode: code, instituteName: name }),
    message: t('请选择责任单位类型!'),
  });

/**
 * The row stays hidden until a type of unit is chosen, and also for the project company. A hidden
 * choice passes validation without a value, and the change of type has already cleared any earlier
 * unit, so none from another type is sent.
 */
const company = (form: Form): Field =>
  choiceField<CooperationCorp>(form, {
    dataKey: 'responsibleCompanyId',
    title: t('责任单位'),
    after: { dataKey: 'instituteCode', missing: t('请先选择责任单位') },
    // There is only one project company, so there is nothing to choose.
    checkVisible: ({ instituteCode }) => !!instituteCode && !isUnit('projectCompany', String(instituteCode)),
    load: async () => {
      const code = String(form.loadData().values.instituteCode);
      // A type that is neither supervision nor construction has no code for the request, so the
      // list is empty and the service is not called.
      const type = isUnit('supervision', code) ? 'JLDW' : isUnit('construction', code) ? 'SGDW' : undefined;
      return type ? await getCoperationCorpsList(storage.loadProject(), [type], false) : [];
    },
    nameOf: ({ coperationName }) => coperationName,
    clears: [],
    convert: ({ id, coperationName }) => ({ responsibleCompanyId: id, responsibleCompanyName: coperationName }),
    message: t('请选择责任单位!'),
  });

/**
 * Opens a separate page instead of a sheet, because the items form a tree.
 */
const checked = (form: Form, { traceId }: ProblemParams, isMonth: boolean): Field =>
  needed(
    pageLine<ChosenType>('leafQuestionType', {
      title: t('检查项'),
      required: true,
      nameOf: ({ leaf }) => leaf.name,
      open: (chosen, callback) => {
        const { instituteCode, questionCategory } = form.loadData().values as Record<string, string | undefined>;
        // The type of unit becomes the parentCode of the list, so the page cannot be opened
        // without it.
        if (!instituteCode) return Toast.info(t('请先选择责任单位'));
        // Both names lead to the same page component, which decides by questionCategory what to
        // load.
        storage.pushNext(null, questionCategory ? 'ProblemQuestionTypeListPage' : 'ProblemTypeListPage', {
          traceId,
          isMonth,
          questionCategory,
          parentCode: instituteCode,
          selectedCode: chosen?.leaf.code,
          callback,
        });
      },
      // The default turns a missing group into null, so the record has a parentQuestionType entry
      // in either case.
      convert: ({ leaf, parent = null }) => ({ leafQuestionType: leaf, parentQuestionType: parent }),
    }),
    t('请选择检查项!'),
  );

/** The fields of the record that name the confirmer. */
export const confirmedBy = ({ userId, name, deptId }: Confirmer): Values => ({
  confirmUserId: userId,
  confirmUserName: name,
  confirmUserDeptId: deptId,
});

/**
 * Not wrapped in needed, so the form can be submitted while this is empty. ProblemAddPage then
 * puts in the present user through confirmedBy, which gives the same three entries as a choice
 * made here.
 */
const confirmer = (): Field =>
  pageLine<Confirmer>('confirmUserId', {
    title: t('确认人'),
    nameOf: ({ name }) => name,
    // The page marks people by userId, so that is the id passed along.
    open: (chosen, callback) => storage.pushNext(null, 'ChooseSystemDeptPage', { chosenId: chosen?.userId, callback }),
    convert: confirmedBy,
  });

interface Texts {
  description?: string;
  rectificationMeasurement?: string;
}

/** The fields of a new problem, from its category to the person who confirms its solution. */
export const problemFields = (form: Form, params: ProblemParams, isMonth: boolean, texts: Texts): Field[] => [
  ...(hasCategories(params) ? [category(form, params, isMonth)] : []),
  institute(form, params, isMonth),
  company(form),
  checked(form, params, isMonth),
  gap,
  needed(description(texts.description), t('请填写现场情况描述!')),
  photos(isMonth),
  video(),
  gap,
  longText('rectificationMeasurement', t('整改措施描述', { context: 'wanted' }), texts.rectificationMeasurement),
  gap,
  confirmer(),
  deadline(),
];
