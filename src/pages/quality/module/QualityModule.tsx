/*
 * Builds three quality pages from one component that differs only by bill type. The type picks the
 * entry of `qualityModules` and goes on to the checkpoint tab, where it decides the building menu,
 * the title of the list and the kind of bill to create.
 */
import { createBill } from '#/bills';
import { BillModulePage } from '#/bills/pages';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { quality } from '../settings/quality';
import { CheckpointTab } from './CheckpointTab';
import { type QualityModuleType, qualityModules } from './modules';

interface Props {
  navigation: Navigator;
}

const QualityModule = ({ navigation, type }: Props & { type: QualityModuleType }) => (
  <BillModulePage
    feature={quality}
    module={qualityModules[type]}
    navigation={navigation}
    renderItems={() => (
      <CheckpointTab
        {...{ navigation, type }}
        hasBuildingMenu={type !== 'acceptance' && EditionConfig.hasBusinessTypes()}
        onShowList={(checkpoint) => {
          const title = t(quality.types[type]?.list ?? '');
          // The checkpoint is spread last, so a `type` or `title` of its own would replace the
          // values set here.
          storage.pushNext(navigation, quality.pages.itemBills, { type, title, ...checkpoint });
        }}
        onCreate={(checkpoint) => createBill(quality, navigation, type, checkpoint)}
      />
    )}
  />
);

export const QualityModulePage = (props: Props) => <QualityModule {...props} type="inspection" />;
export const QualityModuleAcceptancePage = (props: Props) => <QualityModule {...props} type="acceptance" />;
export const QualityModulePracticePage = (props: Props) => <QualityModule {...props} type="practice" />;
