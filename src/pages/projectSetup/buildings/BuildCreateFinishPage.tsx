/*
 * Confirms that a building was created and leads on to its floors. The building arrives in the
 * route parameters, so nothing is loaded here. The user either goes back and leaves the floors for
 * later, or moves on to the page that creates them from two numbers.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { FootBar } from '#/records';
import type { SetupBuilding } from '#/services/projectSetup';
import { loadIcon } from '#/widgets/icons/icons';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import type { SetupParams } from '../params';

interface Props {
  navigation: Navigator;
  route: { params: SetupParams & { buildItem: SetupBuilding } };
}

/** Shown after a building was created. It offers to add the floors, because there are none yet. */
export default function BuildCreateFinishPage({ navigation, route }: Props) {
  // All parameters are handed on, because the next page needs the project, the tenant and the
  // building. The isNew flag makes it continue to the list of floors after saving.
  const makeFloors = () => storage.replaceNext(navigation, 'FloorNumPage', { ...route.params, isNew: true });
  return (
    <Page navigation={navigation} title={t('创建楼栋')} isWhite>
      <NoDataView
        image={loadIcon('icon_inspection_form_checked')}
        text={`${t('楼栋创建成功')}\n${t('最后请为当前楼栋完善楼层信息')}`}
      />
      <FootBar
        actions={[
          { text: t('稍后再创建'), onPress: () => storage.goBack(navigation) },
          { text: t('快速创建楼层'), tone: 'main', onPress: makeFloors },
        ]}
      />
    </Page>
  );
}
