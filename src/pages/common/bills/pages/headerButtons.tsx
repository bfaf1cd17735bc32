import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { BillTypeCode } from '#/services/bills';
import { OfflineStateUtil } from '#/services/network';
import { BarItems } from '#/widgets/BarItems';
import { loadIcon } from '#/widgets/icons';
import { type BillFeature, createBill } from '..';

interface Props {
  feature: BillFeature;
  navigation: Navigator;
}

/** Only the server can search. */
export const SearchButton = ({ feature, navigation }: Props) =>
  OfflineStateUtil.isOnLine() ? (
    <BarItems.RightBarItem
      imageSource={loadIcon('icon_main_search')}
      label={t('搜索')}
      onPress={() => storage.pushNext(navigation, feature.pages.search)}
    />
  ) : null;

interface CreateProps extends Props {
  type: BillTypeCode;
  /** What the new bill begins with. */
  begin?: object;
}

/** The way from a list to a new bill, for whoever may raise one. */
export const CreateButton = ({ feature, navigation, type, begin }: CreateProps) =>
  feature.rights.create(type) ? (
    <BarItems.LeftBarItem
      imageSource={loadIcon('icon_module_create_white')}
      label={t('新建')}
      onPress={() => createBill(feature, navigation, type, begin)}
    />
  ) : null;
