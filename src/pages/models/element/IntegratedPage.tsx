import { useState } from 'react';
import { BuildingUnitPopupView } from '#/choosers/checkpoints/BuildingUnitPopupView';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import type { Navigator } from '#/core/session';
import type { FileOption } from '#/preview';
import { ElementPage } from './ElementPage';
import { integratedKind } from './kinds/integratedKind';
import type { ElementParams } from './params';

interface Props {
  navigation: Navigator;
  route: { params?: ElementParams & { fileOptions?: FileOption } };
}

/** Initial values of a new problem. Its form reads the document's fields to learn where the problem was found. */
const beginOf = (fileOptions: FileOption) => ({
  qualityType: { name: '问题整改', code: 'inspection' },
  qualityTitle: t('新建质检问题'),
  showIssueNote: true,
  ...fileOptions,
  fileOptions,
  name: t('视点'),
});

/** The models of a building as one, with the problems on them. */
export default function RelevantIntegrateModelPage({ navigation, route: { params = {} } }: Props) {
  const { fileOptions = {}, relevantFile = {}, relevantData = {} } = params;
  const { integrationMapping: buildings = [] } = fileOptions;
  const [integrateId, setIntegrateId] = useState(relevantFile.integrateId);
  const index = buildings.findLastIndex((one) => sameId(one.integrateId, integrateId));
  const shown = buildings[index];
  const isDetail = relevantData.pageType === 'PAGE_TYPE_DETAIL';
  return (
    <ElementPage
      // A new key discards the selection, which belongs to the previous building.
      key={integrateId}
      navigation={navigation}
      file="integration"
      opened={isDetail ? { purpose: 'show' } : { kind: integratedKind, purpose: 'view' }}
      params={{
        ...params,
        relevantFile: { ...relevantFile, integrateId, buildingName: shown?.name ?? relevantFile.buildingName },
        createExtra: { ...beginOf(fileOptions), ...(shown && { buildingName: shown.name, integrateId }) },
      }}
      title={
        buildings.length ? (
          <BuildingUnitPopupView
            menuList={buildings.map((one) => ({ ...one, text: one.name }))}
            selectedIndex={Math.max(0, index)}
            onSelected={(one) => setIntegrateId(one.integrateId)}
          />
        ) : (
          t('集成模型')
        )
      }
    />
  );
}
