/*
 * Builds the tabs with project files for the bills of one type. The tenant's configuration drops
 * disabled kinds from a fixed list, and each remaining entry becomes a tab around one view that is
 * looked up by key.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import type { Navigator } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { fileLists } from '#/preview/places';
import type { ModuleTab } from '#/records';
import type { BillTypeCode } from '#/services/bills';
import { type BillFeature, newBill } from '..';

/**
 * `name` is both the key in the tenant's configuration and the end of the icon name, so `model`
 * needs `config.model` and `icon_tab_model`.
 */
const files = [
  { name: 'model', title: '模型', ...fileLists.model },
  { name: 'drawing', title: '图纸', ...fileLists.drawing },
] as const;

/** The project's models and drawings, which show the bills and are used to create new ones. */
export const fileTabs = (feature: BillFeature, type: BillTypeCode, navigation: Navigator): ModuleTab[] => {
  // Without a view under this key there are no file tabs at all.
  const Files = findViewByKey(EditionConfig.useNewBimModulePage() ? 'FileFolderBrowserView' : 'RelevantFileListView');
  const config = TenantCustomConfig.commonCustomConfig();
  if (!Files) return [];
  return files
    .filter(({ name }) => config[name].enable)
    .map(({ name, title, ...file }) => ({
      title: t(title),
      icon: `icon_tab_${name}`,
      renderContent: () => (
        <Files
          {...file}
          navigation={navigation}
          relevantData={{ pageType: feature.modelPageType }}
          createExtra={newBill(feature, type)}
        />
      ),
    }));
};
