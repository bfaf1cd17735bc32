import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { stateTag } from '#/core/tokens';
import {
  type FormType,
  getInspectionFormDetail,
  getInspectionFormTypes,
  type InspectionForm,
} from '#/services/inspectionForms';

/** Loads a form together with the name of its type, which is the title of its pages. */
export const loadForm = async (id: Id): Promise<InspectionForm & { name: string }> => {
  const [form, types] = await Promise.all([
    getInspectionFormDetail(storage.loadProject(), id),
    getInspectionFormTypes().catch((error) => logError('types of inspection forms', error)),
  ]);
  return { ...form, name: types?.find((type) => sameId(type.id, form.typeId))?.name ?? t('停止点见证点') };
};

const states = {
  todo: { text: '未开始', colours: stateTag.draft },
  doing: { text: '检查中', colours: stateTag.waiting },
  done: { text: '已关闭', colours: stateTag.done },
} as const;
const waiting = { text: '待同步', colours: stateTag.waiting } as const;
const refused = { text: '同步失败', colours: stateTag.act } as const;

export const stateOf = ({ state = 'todo', unsent }: Pick<InspectionForm, 'state' | 'unsent'>) => {
  const own = unsent && (unsent.problem ? refused : waiting);
  const { text, colours } = own ?? states[state] ?? states.todo;
  return { text: t(text), colours };
};

/** The name of a procedure with its number in the form. */
export const numbered = (place: number | string, name = ''): string => `${t('工序{{place}}', { place })} ${name}`;

export const placeOf = ({ building = '', position = '' }: InspectionForm): string => `${building}_${position}`;

/** The parameters of the pages for a form. */
export interface FormParams {
  item: { id: Id };
}

export const gotoInspectionFormListPage = (navigation: MaybeNavigator, params: { item?: FormType }): void =>
  storage.pushNext(navigation, 'InspectionFormPage', params);

export const gotoInspectionFormDetailPage = (navigation: MaybeNavigator, { item }: FormParams): void =>
  storage.pushNext(navigation, 'InspectionFormDetailPage', { item });

export const gotoInspectionFormRecordPage = (navigation: MaybeNavigator, { item }: FormParams): void =>
  storage.pushNext(navigation, 'InspectionFormRecordPage', { item });

export const gotoInspectionFormRecordHistoryPage = (navigation: MaybeNavigator, { item }: FormParams): void =>
  storage.pushNext(navigation, 'InspectionFormRecordHistoryPage', { item });
