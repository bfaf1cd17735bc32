import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { loadUnits, type Unit } from '../requests';
import { ChoiceRow, type ChoiceRowProps } from './ChoiceRow';

interface OrgsProps extends ChoiceRowProps<Unit> {
  navigation?: MaybeNavigator;
}

/** A department or firm for which the user works. The list opens on a separate page. */
export const SelectOrgsView = ({ navigation, ...props }: OrgsProps) => (
  <ChoiceRow
    {...props}
    load={loadUnits}
    auto="single"
    open={({ list }, chosen, choose) => {
      const { title, options } = props;
      storage.pushNext(navigation, 'TreeDataSelectPage', {
        title: title?.trim() || t('请选择'),
        endsWithTap: options?.single !== false,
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
        callback: (entries: readonly Unit[], confirmed) => {
          if (!confirmed) return;
          const [entry] = entries;
          choose(entry && (list.find(({ id }) => String(id) === String(entry.id)) ?? entry));
        },
      });
    }}
  />
);

interface InspectionUnitProps extends ChoiceRowProps<Unit> {
  /** Loads the units to which the tenant may limit inspections. */
  load: () => Promise<Unit[]>;
}

/** The inspecting unit. It is one of the user's own units, unless the tenant limits inspections to certain units. */
export const InspectionUnitSelectRow = ({ load, ...props }: InspectionUnitProps) => {
  const { limitUser } = TenantCustomConfig.qualityCustomConfig().form;
  return <ChoiceRow {...props} load={limitUser ? load : loadUnits} auto="first" />;
};
