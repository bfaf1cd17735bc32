/*
 * Two form rows for choosing a unit, both built on `ChoiceRow` and differing in where their list
 * comes from and how it is opened. The first hands its loaded list to a tree page and takes the
 * answer through a callback; the second picks its request by a tenant setting.
 */
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { loadInspectionCompanies, loadUnits, type Unit } from '../requests';
import { ChoiceRow, type ChoiceRowProps } from './ChoiceRow';

interface OrgsProps extends ChoiceRowProps<Unit> {
  navigation?: MaybeNavigator;
}

/** A department or firm for which the user works, chosen on a page of its own. */
export const SelectOrgsView = ({ navigation, ...props }: OrgsProps) => (
  <ChoiceRow
    {...props}
    load={loadUnits}
    auto="single"
    open={({ list }, chosen, choose) => {
      const { title, options } = props;
      // With nothing to choose from, a press opens no page.
      if (!list.length) return;
      storage.pushNext(navigation, 'TreeDataSelectPage', {
        title: title?.trim() || t('请选择'),
        config: {
          moduleDataKey: 'openTreeDataSelectPage',
          dataList: list,
          selectedItems: chosen ? [chosen] : [],
          multiple: options?.single === false,
          canSelectRoot: true,
          onlyLeafCheck: false,
          idKey: 'id',
          parentIdKey: 'parentId',
          title,
          search: true,
        },
        callback: (entries: Unit[] | undefined, confirmed: boolean) => {
          // Leaving the page unconfirmed keeps the earlier choice, as `choose` isn't called.
          if (!confirmed || !entries) return;
          const [entry] = entries;
          // Prefers the loaded entry with the same id, compared as text so that 7 matches "7". A
          // confirmed but empty selection reaches `choose` as undefined.
          choose(entry && (list.find(({ id }) => String(id) === String(entry.id)) ?? entry));
        },
      });
    }}
  />
);

interface InspectionUnitProps extends ChoiceRowProps<Unit> {
  isSafety?: boolean;
}

/** The unit that inspects: one of the user's, or one of those to which the tenant limits inspections. */
export const InspectionUnitSelectRow = ({ isSafety, ...props }: InspectionUnitProps) => {
  // `isSafety` matters only where `limitUser` is set.
  const { limitUser } = TenantCustomConfig.qualityCustomConfig().form;
  return (
    <ChoiceRow {...props} load={() => (limitUser ? loadInspectionCompanies(isSafety) : loadUnits())} auto="first" />
  );
};
