import { useState } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { BillStateTabs, ModulePage } from '#/pages/common/inspectionList';
import { quality } from '../settings/quality';
import { CheckpointTab, type ChosenCheckpoint } from './CheckpointTab';
import { createParams, type QualityModuleType, qualityModules } from './modules';
import { SearchButton } from './SearchButton';

interface Props {
  navigation: Navigator;
}

function QualityModule({ navigation, type }: Props & { type: QualityModuleType }) {
  const module = qualityModules[type];
  const [filterInfo] = useState(module.filterInfo);
  const title = t(quality.types[type]?.list ?? '');
  const create = (more: object) =>
    storage.pushNext(navigation, quality.pages.create, { ...createParams(type), ...more });
  const showBills = (checkpoint: ChosenCheckpoint) =>
    storage.pushNext(navigation, quality.pages.itemBills, { type, title, ...checkpoint });

  return (
    <ModulePage
      navigation={navigation}
      tabs={[
        {
          title: t(module.tab),
          header: title,
          icon: 'icon_tab_quality_list',
          renderRight: () => <SearchButton navigation={navigation} />,
          renderContent: () => (
            <BillStateTabs feature={quality} tabs={module.tabs} filterInfo={filterInfo} inspectionType={type} />
          ),
        },
        {
          title: t('质检项目'),
          icon: 'icon_tab_check_point',
          renderContent: () => (
            <CheckpointTab
              {...{ navigation, type }}
              hasBuildingMenu={module.hasBuildingMenu()}
              onShowList={showBills}
              onCreate={create}
            />
          ),
        },
      ]}
      onCreate={module.mayCreate() ? () => create({ hasCreateNext: type === 'inspection' }) : undefined}
    />
  );
}

export const QualityModulePage = (props: Props) => <QualityModule {...props} type="inspection" />;
export const QualityModuleAcceptancePage = (props: Props) => <QualityModule {...props} type="acceptance" />;
export const QualityModulePracticePage = (props: Props) => <QualityModule {...props} type="practice" />;
