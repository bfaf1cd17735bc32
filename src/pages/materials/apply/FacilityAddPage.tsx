/*
 * Shows the form for a new dictionary entry and creates the entry when the form is submitted. The
 * category comes from a separate page, whose result is kept whole as the field's value, while only
 * its converted part is submitted. After the server returns the new id, the entry goes to the
 * opener's callback in the shape of a picked one, and then `DICTIONARY_CHANGED` is emitted for the
 * lists that show the dictionary.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { needed, pageLine, textLine } from '#/forms/plainFields';
import { emit, ownTopic } from '#/platform/events';
import { FormView, type StepPageProps, useRecordForm } from '#/records';
import { type FacilityProps, newFacility } from '#/services/materials';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import type { PickedFacility } from './application';

/** Emitted when an entry was added to the dictionary. */
export const DICTIONARY_CHANGED = ownTopic('FACILITY_DICTIONARY_CHANGED');

/** A category, with the name of its top-level category. */
export interface PickedCategory {
  id: Id;
  name?: string;
  grandParent?: string;
}

const category = (): Field =>
  needed(
    pageLine<PickedCategory>('categoryId', {
      title: t('材设类型'),
      required: true,
      nameOf: ({ name }) => name,
      open: (picked, callback) => storage.pushNext(null, 'FacilityTypePage', { chosenId: picked?.id, callback }),
      // Submits the id and the top-level name, not the category's own name. For example, `{ id: 7,
      // name: 'A', grandParent: '设备类型' }` gives `categoryId` 7 and `category` '设备类型'.
      convert: ({ id, grandParent }) => ({ categoryId: id, category: grandParent }),
    }),
    t('请选择材设类型'),
  );

const makeFields = (): Field[] => [
  category(),
  needed(textLine('code', { title: t('材设编码'), required: true }), t('请填写材设编码')),
  needed(textLine('name', { title: t('材设名称'), required: true }), t('请填写材设名称')),
  textLine('specification', { title: t('规格') }),
  textLine('modelNum', { title: t('型号') }),
  needed(textLine('unit', { title: t('计量单位'), required: true }), t('请填写计量单位')),
];

/** Adds a material or device to the dictionary and selects it for the delivery. */
export default function FacilityAddPage({
  navigation,
  route,
}: StepPageProps<{ callback?: (entry: PickedFacility) => void }>) {
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    makeFields,
    send: async (values, { submitKey, find }) => {
      const props = values as FacilityProps;
      const { id } = await newFacility({ props }, submitKey);
      // The category's own name is missing from `values`, so it is read from the field itself.
      // `Object` turns a missing value into an empty object, which can be destructured.
      const { id: facilityTypeId, name: typeName, grandParent } = Object(find('categoryId')?.value) as PickedCategory;
      // The order matters: the blanks give way to what the form holds, and the new id comes after
      // the form's properties.
      const entry = { specification: '', modelNum: '', ...props, id, typeName, grandParent };
      route.params.callback?.({ ...entry, facilityTypeId, facilityTypeName: typeName });
      emit(DICTIONARY_CHANGED);
      return true;
    },
  });
  return (
    <Page navigation={navigation} title={t('新建材设名称')}>
      {isReady ? (
        <FormView form={form} actions={[{ text: t('保存并使用'), tone: 'main', onPress: () => void form.submit() }]} />
      ) : (
        <LoadingView />
      )}
    </Page>
  );
}
