/*
 * Collects the data of a new partner firm and sends it to the tenant's partners. Before the form
 * is built, the page loads the categories to choose from and the project. The categories feed a
 * field of the form, and the project supplies the department that `send` adds to the user's input.
 * The code line starts with a generated text, the other lines start empty.
 */
import { getDay } from '#/core/date';
import { t } from '#/core/i18n';
import { OpenChoices } from '#/forms/choices/OpenChoiceRow';
import type { Field } from '#/forms/engine';
import { needed, textLine } from '#/forms/plainFields';
import { perform, StepPage, type StepPageProps } from '#/records';
import type { DictEntry } from '#/services/dictionaries';
import { createPartner, loadPartnerCategoryDict } from '#/services/projectSetup';
import { getProjectInfo } from '#/services/projects';
import type { SetupParams } from '../params';

/** A code that is unlikely to repeat: the date, and some digits of the current time. */
const getBillCode = (prefix: string): string =>
  `${prefix}${getDay().slice(2).replaceAll('-', '')}${String(Date.now()).slice(5, 9)}`;

/** Any number of categories, in the order in which the user chose them. */
const categories = (all: readonly DictEntry[]): Field => ({
  dataKey: 'partnerCategoryInfos',
  value: [],
  // The value holds whole dictionary entries, which are compared by `code`. With A and B chosen, a
  // tap on A leaves [B], and a tap on C gives [A, B, C]. An entry that is removed and chosen again
  // moves to the end.
  render: (field, change) => {
    const chosen = field.value as DictEntry[];
    const others = (item: DictEntry) => chosen.filter(({ code }) => code !== item.code);
    const isChosen = (item: DictEntry) => others(item).length < chosen.length;
    return (
      <OpenChoices
        title={t('单位类别')}
        dataList={all}
        isChosen={isChosen}
        multiple
        required
        onPress={(item) => change(isChosen(item) ? others(item) : [...chosen, item], true)}
      />
    );
  },
  convert: (partnerCategoryInfos) => ({ partnerCategoryInfos }),
});

/**
 * The title and the message are translated here, so callers pass the untranslated texts.
 */
const line = (dataKey: string, title: string, message: string, value?: string) =>
  needed(textLine(dataKey, { title: t(title), value, required: true }), t(message));

/** The form that adds a firm to the tenant's partners. */
export default function PartnerCreatePage({ navigation, route }: StepPageProps<SetupParams>) {
  const { projectId, tenantId } = route.params;
  return (
    <StepPage
      navigation={navigation}
      route={route}
      title={t('创建合作单位')}
      question="creating"
      load={async () => {
        // Both requests run at the same time, and if one of them fails, the whole load fails.
        const [all, project] = await Promise.all([
          loadPartnerCategoryDict(tenantId),
          getProjectInfo(projectId, false, tenantId),
        ]);
        return { all, project };
      }}
      fields={(_form, { all }) => [
        line('code', '单位编码', '请填写单位编码', getBillCode('HZDW')),
        line('name', '单位名称', '请填写单位名称'),
        line('alias', '单位简称', '请填写单位简称'),
        needed(categories(all), t('请选择单位类别')),
      ]}
      send={(values, { project }, submitKey) => {
        // The department is the one above the project, `parentDeptId`. Without a project the
        // fallback to an empty object keeps this line from throwing, and the department fields
        // stay undefined.
        const { deptName, parentDeptId: deptId } = project ?? {};
        const body = { ...values, deptName, deptFullName: deptName, deptId, createDate: getDay() };
        return perform(() => createPartner(body, tenantId, submitKey), {
          busy: t('...'),
          failed: t('创建合作单位失败'),
        });
      }}
      buttons={() => [{ text: t('保存'), tone: 'main' }]}
    />
  );
}
