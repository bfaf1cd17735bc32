/*
 * Searches the labour register by name or identity number and passes the chosen worker to the
 * check page. A single match is opened at once and several are offered in a sheet, but both ways
 * end in the same function, which fills the fields and pushes the page. The two fields watch each
 * other, so that a value filled in by the client does not outlive the worker it belonged to. Once
 * a check is saved, the published topic starts the form again for the next worker.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { type Field, useForm } from '#/forms/engine';
import { textLine } from '#/forms/plainFields';
import { useReload } from '#/platform/events';
import { useIsOpen } from '#/platform/useIsOpen';
import { FormView, InfoHeading, loadNow } from '#/records';
import { getStaffInfo, type StaffInfoRecord } from '#/services/siteRecords/workerPapers';
import { BarItems } from '#/widgets/header/BarItems';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { idNumberLine } from '../base/fields';
import { CHECK_SAVED } from './check';

const MAX_LENGTH = 18;
/**
 * Created once outside the component, so useReload gets the same array on every render.
 */
const savedOnly = [CHECK_SAVED];

/** Finds a worker in the labour register, to check their documents. */
export default function CredentialAddPage({ navigation }: { navigation: Navigator }) {
  const isOpen = useIsOpen();
  const open = (worker: StaffInfoRecord) => {
    // Set the field that the user typed first, because its change clears the other one.
    const isNumberTyped = form.find('identification')?.touched;
    // If the number was typed, setting it first clears an untouched old name, and the new name is
    // then written. In the opposite order the new name would be set first and wiped by the change
    // of the number.
    const inOrder = isNumberTyped ? (['identification', 'name'] as const) : (['name', 'identification'] as const);
    for (const key of inOrder) form.setValue(key, worker[key]);
    storage.pushNext(navigation, 'CredentialCheckInfoPage', { ...worker });
  };
  const form = useForm(
    (made) => {
      /** Clears the other field if the client had filled it in, because that value belongs to the previous worker. */
      const clears = (other: string): Pick<Field, 'onValueChanged'> => ({
        // Needs a touched field here and an untouched, filled one beside it. If the user typed
        // both, neither is cleared and the search uses both.
        onValueChanged: (field) => {
          const beside = made.find(other);
          if (field.touched && beside?.value && !beside.touched) made.setValue(other, '');
        },
      });
      return [
        { ...textLine('name', { title: t('姓名'), maxLength: MAX_LENGTH }), ...clears('identification') },
        { ...idNumberLine('identification', { title: t('身份证') }), ...clears('name') },
      ];
    },
    {
      doSubmit: async ({ values }) => {
        const { name, identification } = values as StaffInfoRecord;
        if (!name && !identification) return Toast.info(t('请输入姓名或身份证号！'));
        // A missing reply becomes an empty list. That is truthy, so it passes the test for a
        // failed search below and leads to the "no match" message.
        const look = async () => (await getStaffInfo({ projectId: storage.loadProject(), identification, name })) ?? [];
        const found = await loadNow(look, { busy: t('查询中...'), failed: t('查询失败') });
        // The user may have left during the search, and then no page or sheet may open.
        if (!found || !isOpen()) return;
        // One match gives an empty rest and is opened directly. Two matches leave one in the rest,
        // so the sheet offers the full list.
        const [only, ...others] = found;
        if (!only) return Toast.info(t('身份证号不匹配'));
        if (!others.length) return open(only);
        SelectActionSheet.show(t('请选择'), found, -1, open, {
          getItemText: (worker) => `${worker.name}   ${worker.identification}`,
        });
      },
    },
  );
  useReload(savedOnly, () => form.startNext([]));
  return (
    <Page
      navigation={navigation}
      title={t('人证合一')}
      right={
        <BarItems.RightBarItem
          text={t('检查记录')}
          onPress={() => storage.pushNext(navigation, 'CredentialListPage')}
        />
      }
    >
      <FormView form={form} actions={[{ text: t('确定'), tone: 'main', onPress: () => void form.submit() }]}>
        <InfoHeading text={t('信息录入')} />
      </FormView>
    </Page>
  );
}
